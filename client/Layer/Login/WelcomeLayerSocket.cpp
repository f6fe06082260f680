// The start screen's road from the login token into the game.

#include <fmt/format.h>

#include "base/Log.h"
#include "client/Com/Config.h"
#include "client/Com/Constant.h"
#include "client/Com/Identity.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/Login.h"
#include "client/Global/Settings.h"
#include "client/Layer/Login/CreateAccount_SelectCommander.h"
#include "client/Layer/Login/Entry.h"
#include "client/Layer/Login/SceneWith.h"
#include "client/Layer/Login/ServerChoice.h"
#include "client/Layer/Login/StartCartoon.h"
#include "client/Layer/Login/WelcomeLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewScene.h"
#include "client/Widget/Popup/GuildHelpLayer.h"
#include "client/Widget/Popup/ShowText.h"
#include "common/Protocol/Account.h"
#include "common/Protocol/Notice.h"
#include "common/Protocol/Player.h"
#include "native/Game.h"

namespace salient {
namespace {

using Constant::Network::CODE_SUCCESS;

constexpr float kStepDelay = 0.1F;
// This result belongs to the reply to the token login, the next one to the reply to the role
// query. The two are not interchangeable.
constexpr int kTokenExpired = -6;
constexpr int kTokenCheckFailed = 3;

// Tracking steps.
constexpr int kServerListArrived = 10201;
constexpr int kEnterTapped = 10501;
constexpr int kEnterAnswered = 10510;

// Sent without an owner or handlers, so the login does not depend on its outcome.
void stepMaidianLoginServer(int step) {
    StepTraceRequest request;
    request.terminalPlatform = getMODEL();
    request.publishChannel = Config::PUBLISH_CHANNEL;
    request.version = Tool::getCurrentVersion();
    request.imei = getUUID();
    request.step = step;
    NetworkManager::sendPack(request);
}

// Turns a written-out backslash with "r" or "n" into the real control character, so that four
// characters such as a, backslash, n, b become three. Other backslashes stay. For one at the very
// end, `text[at + 1]` is the terminating null, which matches neither letter.
std::string withLineBreaks(std::string text) {
    for (size_t at = text.find('\\'); at != std::string::npos; at = text.find('\\', at + 1)) {
        if (text[at + 1] == 'r')
            text.replace(at, 2, "\r");
        else if (text[at + 1] == 'n')
            text.replace(at, 2, "\n");
    }
    return text;
}

void createStartCartoon() {
    Director::get().replaceScene(Config::skipFirst ? Routes::createAccountScene() : sceneWith<StartCartoon>());
}

}  // namespace

void WelcomeLayer::listenToSocket() {
    constexpr auto kEvent = Constant::Event::NETSTATE_CHANGE;
    // A second connection attempt comes through here again, and two listeners would answer each
    // change twice.
    listener_.cancel();
    // Not through the bus, whose listeners all go when a login ends.
    listener_ = EventHelper::getEventDispatcher().listen(
        this, kEvent.text, EventHelper::adapt(kEvent, [this](SocketCode code) { onNetState(code); }));
}

void WelcomeLayer::connectLoginServer() {
    // An earlier attempt to enter a server may have set this. Left true, it would hide a failure
    // to reach the login server.
    readyReconnect_ = false;
    listenToSocket();
    // Removed by the first network state that arrives, whether good or bad.
    addLoading();
    delay(kStepDelay, [this] { NetworkManager::connect(config_.loginServerIP, config_.loginServerPort); });
}

// `Open` answers the connection to the login server and leads to the token login. `Moved` answers
// the move to a game server and leads to the role query.
void WelcomeLayer::onNetState(SocketCode code) {
    removeLoading();
    if (code == SocketCode::Open) return tokenLoginRequest();
    if (code == SocketCode::Moved) return roleRequest();

    // Any other end tells nothing of a server that is being entered: it may be that of the socket before.
    if (code == SocketCode::MoveFailed) {
        // Frees the enter button. The server choice stays on screen, so the player can tap again.
        entering_.cancel();
        ShowText::createAndRun("连接到游戏服务器失败,请稍候再试");
    } else if (!readyReconnect_) {
        ShowText::createAndRun("连接失败-_-#，网络不给力啊~！");
        offerLoginAgain();
    }
}

// Gives up the current login and returns to its start: the retry button in one-key mode, else the
// SDK's login. It works only while the listener is active, so a path that cancels the listener
// first would get no new offer.
void WelcomeLayer::offerLoginAgain() {
    if (!listener_.isActive()) return;  // A socket that ends is heard of again through each request that it loses.
    listener_.cancel();
    entering_.cancel();
    removeLoading();
    // Comes after the listener has been cancelled, so that the end of this socket is not reported
    // here as another failure.
    Game::NetDisconnect();
    // `showButton` hides the server choice on this path; the other path has to do it itself.
    if (mode_ == Mode::OneKey) return offerRetry();
    selectServerNode_->setVisible(false);
    openSdkLogin();
}

void WelcomeLayer::tokenLoginRequest() {
    onekeyLoginNode_->setVisible(false);
    TokenLoginRequest request;
    request.token = token_;
    request.reserved = "";
    const auto answered = [this](const TokenLoginRequest::Reply& reply) {
        if (reply.result == CODE_SUCCESS) {
            // Kept for the role query, which sends it together with the token.
            username_ = reply.username;
            Entry::storeAccount(token_, username_);
            return delay(kStepDelay, [this] { getAllServerList(); });
        }
        if (reply.result == kTokenExpired) {
            ShowText::createAndRun("验证失效，请重新登录");
            // Keeps the expired token from remaining in the protected store.
            Game::setProtected(Constant::KEY_GAME_TOKEN, "");
        } else {
            ShowText::createAndRun(fmt::format("登录请求出错,请联系客服[{}]", reply.result));
        }
        offerLoginAgain();
    };
    // The last handler takes the case in which no reply comes, and ends like a refused login.
    NetworkManager::sendPack(this, request, Wait::AtOnce, answered, [this] { offerLoginAgain(); });
}

void WelcomeLayer::getAllServerList() {
    ServerListRequest request;
    request.imei = getUUID();
    request.publishChannel = Config::PUBLISH_CHANNEL;
    request.mac = getMAC();
    request.groupID = Config::SERVERLIST_ID;
    const auto answered = [this](const ServerListRequest::Reply& reply) {
        // `ServerChoice::show` needs at least one server, so an empty list is handled as a failed
        // login.
        if (reply.server.empty()) {
            base::log("服务器列表为空");
            return offerLoginAgain();
        }
        stepMaidianLoginServer(kServerListArrived);
        selectServerNode_->show(ServerList(reply.server));
        showLoginNotice();
    };
    NetworkManager::sendPack(this, request, Wait::None, answered, [this] { offerLoginAgain(); });
}

void WelcomeLayer::showLoginNotice() {
    const auto show = [](const GetLoginNoticeRequest::Reply& reply) {
        if (!reply.content.empty()) GuildHelpLayer::create("公告", withLineBreaks(reply.content));
    };
    // No failure handler is given: the login goes on without the notice.
    NetworkManager::sendPack(this, GetLoginNoticeRequest{}, Wait::AtOnce, show);
}

void WelcomeLayer::enter(const GameServer& server) {
    // The outcome of the first tap must be known before another server can be entered.
    if (entering_.isActive()) return;
    if (!server.canEnter()) {
        ShowText::createAndRun("服务器暂未开启");
        return;
    }
    // The timer does nothing when it fires; it serves as a lock. `entering_` is active until it is
    // cancelled by an outcome or the timeout passes, so a lost answer cannot block the button for
    // good.
    entering_ = Director::get().scheduler().after(
        this, Constant::Network::REQUEST_TIMEOUT, [] {}, TimeBase::Real);
    NetworkManager::sendMaidian(kEnterTapped);
    // `server` is captured by value because the step runs after this call has returned.
    delay(0, [this, server] {
        // Must be set before the reconnect, which ends the login server's socket. `onNetState`
        // would otherwise report that end as a lost connection.
        readyReconnect_ = true;
        chosenServer.GAME_SERVER_IP_ADDRESS = server.address();
        chosenServer.GAME_SERVER_IP_PORT = server.port();
        Game::NetReconnectWithIP(server.address(), server.port());
    });
}

void WelcomeLayer::roleRequest() {
    RolesRequest request;
    request.token = token_;
    request.username = username_;
    // The id and name come from the server choice; `enter` writes only the address and port.
    request.zoneID = chosenServer.GAME_CUR_SERVER_ID;
    request.zoneName = chosenServer.GAME_CUR_SERVER_NAME;
    const auto answered = [this](const RolesRequest::Reply& reply) {
        entering_.cancel();
        if (reply.result != CODE_SUCCESS) {
            // Only the stored account is cleared. `token_` and `username_` stay, so the query can
            // be sent again for another server.
            Entry::storeAccount("", "");
            Entry::storeRole({});
            const char* reason = reply.result == kTokenCheckFailed ? "TOKEN核验失败" : "获取游戏角色失败";
            ShowText::createAndRun(fmt::format("{} [{}]", reason, reply.result));
            // Only a failed token check calls for a new login. After other failures the server
            // choice stays usable.
            if (reply.result == kTokenCheckFailed) offerLoginAgain();
            return;
        }
        // An earlier query that failed has cleared them.
        Entry::storeAccount(token_, username_);
        // Without a role the player is new and begins with the comic, or with account creation if
        // `skipFirst` is set.
        if (!reply.roleID) return createStartCartoon();
        Entry::storeRole(reply.roleID);
        // The role exists but still needs a commander, so that choice comes before the game is
        // entered.
        if (reply.lacksLeader) {
            Director::get().replaceScene(sceneWith<CreateAccount_SelectCommander, NewScene>());
        } else {
            loadUserInfo();
        }
    };
    NetworkManager::sendPack(this, request, Wait::None, answered, [this] { entering_.cancel(); });
}

void WelcomeLayer::loadUserInfo() {
    selectServerNode_->setVisible(false);
    addLoading();
    refusals_.cancel();
    // Registered before the request is sent, so that a refusal pushed ahead of the reply is heard.
    // Both the reply and the failure handler cancel it, which limits it to this one attempt.
    refusals_ = NetworkManager::addPushListener<WarningNotify>(
        this, [](const WarningNotify& refusal) { Routes::showMessageBox(refusal.tip, Routes::BoxStyle::Ok); });
    const auto answered = [this](const EnterGameRequest::Reply& reply) {
        refusals_.cancel();
        removeLoading();
        NetworkManager::sendMaidian(kEnterAnswered);
        if (reply.result != Constant::RESULT_NORMAL || !reply.player) {
            base::log("could not enter the game: result {}", reply.result);
            // The listener must still be active here, since `offerLoginAgain` returns at once
            // without it.
            return offerLoginAgain();
        }
        // From here on, changes of the socket are no longer this screen's concern; a late one
        // would otherwise bring the login back.
        listener_.cancel();
        Entry::begin(reply);
        Entry::newLoadResource();
    };
    NetworkManager::sendPack(this, PlayerInfo::enterGameRequest(), Wait::None, answered, [this] {
        refusals_.cancel();
        offerLoginAgain();
    });
}

}  // namespace salient
