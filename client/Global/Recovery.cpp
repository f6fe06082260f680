#include "client/Global/Recovery.h"

#include "client/Com/Constant.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/Login.h"
#include "client/Global/LoginState.h"
#include "client/Global/Resync.h"
#include "client/Network/LoadingWidget.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Notice.h"
#include "common/Protocol/Share.h"
#include "native/Game.h"

namespace salient::PlayerInfo {
namespace {

using Routes::BoxStyle;

/// A socket code of some platforms that the bridge itself never reports.
constexpr SocketCode kNetworkFailure{5};

/// From the tap on OK until the new socket reports.
bool& isReconnecting = LoginState::make<bool>();
/// While the bus may still bring what the socket before this attempt has reported.
bool& isNewsOld = LoginState::make<bool>();
/// From the end of a socket until the server has taken the player back on another.
bool& isCutOff = LoginState::make<bool>();
/// Whether he has tried to get back since that end.
bool& hasTried = LoginState::make<bool>();
/// Why the server ends the connection for good; empty as long as it doesn't.
std::string& farewell = LoginState::make<std::string>();
/// Looks after the box that tells of the loss.
Subscription& boxWatch = LoginState::make<Subscription>();
constexpr float kBoxWatchSeconds = 0.5f;
Ref<Node>& waitOverlay = LoginState::make<Ref<Node>>();

std::string describe(SocketCode code) {
    if (code == SocketCode::Error) return "连接错误";
    if (code == SocketCode::Closed) return "与服务器连接断开";
    if (code == kNetworkFailure) return "网络错误";
    return fmt::format("未知错误{}", static_cast<int>(code));
}

/// No reply will come to lift the overlay, or the box would lie under it.
void stopWaiting() {
    Director::get().scheduler().after(Owner::none(), 0, [] { NetworkManager::removeLoading(); });
}

void resumeLogin() {
    ReconnectRequest request;
    request.token = Game::getProtected(Constant::KEY_GAME_TOKEN);
    const auto onReply = [](const ReconnectRequest::Reply& reply) {
        if (reply.isConnect != 1) return endLogin();
        isCutOff = hasTried = false;
        resyncNow();  // It lifts the overlay.
    };
    // A socket that has not taken the player back would refuse every request. One that has ended offers a new attempt.
    const auto onLost = [] {
        if (isLoggedIn() && Game::traffic().socketOpen) endLogin();
    };
    NetworkManager::sendPack(Owner::none(), request, Wait::None, onReply, onLost);
}

void reconnect() {
    boxWatch.cancel();
    addLoading();
    isReconnecting = isNewsOld = hasTried = true;
    EventHelper::enqueue([] { isNewsOld = false; });
    NetworkManager::connect(chosenServer.GAME_SERVER_IP_ADDRESS, chosenServer.GAME_SERVER_IP_PORT);
}

void tellLoss(const std::string& reason, void (*onOk)());

/// Tells it anew if its box is gone: it leaves with its scene, and does not even come while another box is open.
void watchBox(const std::string& reason, void (*onOk)(), const Ref<Node>& okButton) {
    const auto check = [=] {
        if (!isCutOff || !isLoggedIn()) return;  // The state outlives its login by a frame.
        okButton ? watchBox(reason, onOk, okButton) : tellLoss(reason, onOk);
    };
    boxWatch = Director::get().scheduler().after(Owner::none(), kBoxWatchSeconds, check, TimeBase::Real);
}

void tellLoss(const std::string& reason, void (*onOk)()) {
    // A server that has moved is found only by a new login.
    const BoxStyle style = hasTried ? BoxStyle::OkCancel : BoxStyle::Ok;
    watchBox(reason, onOk, Routes::showMessageBox(reason, style, onOk, endLogin));
}

void onNetState(SocketCode code) {
    if (isNewsOld) return;
    const bool isOpen = code == SocketCode::Open || code == SocketCode::Moved;
    if (std::exchange(isReconnecting, false) && isOpen) {
        resumeLogin();
    } else if (code != SocketCode::Open && code != SocketCode::Message) {
        isCutOff = code != SocketCode::Moved;
        stopWaiting();
        removeLoading();
        boxWatch.cancel();
        // To reconnect would throw the other one out in turn.
        farewell.empty() ? tellLoss(describe(code), reconnect) : tellLoss(farewell, endLogin);
    }
}

void onWarning(const WarningNotify& warning) {
    if (warning.type == Warning::TakenOver) {
        farewell = warning.tip;
        return;
    }
    stopWaiting();
    Routes::showMessageBox(
        warning.tip.empty() ? fmt::format("未知错误{}", static_cast<int>(warning.type)) : warning.tip,
        warning.type == Warning::OfferRecharge ? BoxStyle::OkRecharge : BoxStyle::Ok);
}

}  // namespace

void CreatePlayerTips() {
    EventHelper::addListener(Owner::none(), Constant::Event::NETSTATE_CHANGE, onNetState);
    NetworkManager::addPushListener<WarningNotify>(Owner::none(), onWarning);
}

bool isConnected() {
    return !isCutOff;
}

void addLoading() {
    Scene* scene = Director::get().runningScene();
    if (!scene || (waitOverlay && waitOverlay->isRunning())) return;
    removeLoading();
    waitOverlay = scene->add(std::make_unique<LoadingWidget>(), LoadingWidget::kZ);
}

void removeLoading() {
    // Another scene may have been pushed over it.
    if (waitOverlay) waitOverlay->removeFromParent();
}

}  // namespace salient::PlayerInfo
