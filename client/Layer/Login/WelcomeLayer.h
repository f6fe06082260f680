#pragma once

#include <functional>
#include <string>

#include "client/Com/Engine.h"
#include "client/Layer/Login/LoginServices.h"
#include "engine/Render/ColorLayer.h"
#include "native/ChannelSdk.h"

namespace salient {

class GameServer;
class ServerChoice;
enum class SocketCode;

/// The start screen, and the login road that it runs. Each step waits for the answer to the one before:
///
///     root configuration -> resource update -> channel SDK or one-key button -> login token -> login server ->
///     server choice -> game server -> role query -> a new role, or the snapshot and the town
///
/// A step that fails says so in a toast and offers to try again.
class WelcomeLayer : public engine::ColorLayer {
public:
    enum class Form {
        Road,
        Reentry,  ///< After a role has been created: skips the road and enters the game at once.
    };

    /// Replaces the running scene by a new start screen.
    static void open(Form form);

    explicit WelcomeLayer(Form form);

protected:
    void onEnter() override;
    void onExit() override;

private:
    enum class Mode { OneKey, Sdk };

    // The screen.
    void showButton(const std::string& title, void (WelcomeLayer::*action)());
    void offerRetry();
    void addLoading();
    void removeLoading();
    void httpGet(const std::string& url, std::function<void(int status, const std::string& body)> callback);

    // Up to the login token.
    void firstStep();
    void onRootConfig(int status, const std::string& body);
    void checkUpdate();
    void onVersionCheck(int status, const std::string& body);
    void showForceUpdate();
    void startSdk();
    void openSdkLogin();
    void onSDKCallback(SdkCode code, const std::string& first, const std::string& second);
    void showOnkeyLogin();
    void onOneKeyLoginButtonClicked();
    void getLoginToken(const std::string& sessionId);
    void onTokenAnswer(int status, const std::string& body);
    void stopAtStep(std::string_view toast);

    // Over the socket.
    void listenToSocket();
    void connectLoginServer();
    void onNetState(SocketCode code);
    void offerLoginAgain();
    void tokenLoginRequest();
    void getAllServerList();
    void showLoginNotice();
    void enter(const GameServer& server);
    void roleRequest();
    void loadUserInfo();

    Form form_;
    Mode mode_ = Mode::OneKey;
    RootConfig config_;
    std::optional<std::string> forceUpdateUrl_;  ///< Set once a new installation package has been demanded.
    std::string token_;
    std::string username_;

    bool initReady_ = false;       ///< The SDK has been started.
    bool sdkLogined_ = false;      ///< A login has succeeded, and nothing has failed since.
    bool onkeyLock_ = false;       ///< A one-key login is under way.
    bool readyReconnect_ = false;  ///< The move to a game server has begun, so the login server may hang up.

    Subscription listener_;
    Subscription refusals_;  ///< Says why the game cannot be entered.
    Subscription entering_;  ///< Active from a tap on enter until its outcome; further taps do nothing meanwhile.
    Ref<Node> loading_;
    Ref<Node> onekeyLoginNode_;
    Ref<ServerChoice> selectServerNode_;
};

}  // namespace salient
