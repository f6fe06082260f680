#pragma once

#include <optional>
#include <string_view>

#include "client/Com/Engine.h"
#include "client/Com/Listeners.h"
#include "client/Layer/Login/ServerList.h"
#include "common/Protocol/Snapshot.h"
#include "engine/Render/ColorLayer.h"

namespace salient {

enum class SocketCode;

/// The older start screen, for a device that holds a login token: the choice of a server, and then the bar that fills
/// while the game is entered.
class LoadingLayer : public engine::ColorLayer {
public:
    /// `isreconnect` skips the choice, on a socket that leads to a game server already.
    explicit LoadingLayer(bool isreconnect = false);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }
    void onUpdate(float seconds) override;

private:
    // The choice of a server.
    void connect();
    void onNetState(SocketCode code);
    void offerConnection();
    void askForServers();
    void showServers(ServerList list);
    void addGroups();
    void setCurrent(const GameServer& server);
    void showPage(ServerList::Page page);
    void setOpen(bool isOpen);

    // The way in.
    void enter();
    void askForRole();
    void load();
    void finish();

    bool isreconnect_;
    Node* choice_;
    Node* bar_;
    ServerList list_;
    ServerList::Page page_;
    std::optional<GameServer> current_;
    bool isEntering_ = false;
    Ref<Node> loading_;

    float progress_ = 0;
    float length_ = 0;  ///< Of the bar's fill, in points.
    std::optional<EnterGameRequest::Reply> playerInfo_;
    Listeners listeners_;
};

}  // namespace salient
