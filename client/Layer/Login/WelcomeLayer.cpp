// The start screen, and its road as far as the login token.

#include "client/Layer/Login/WelcomeLayer.h"

#include "client/Com/Config.h"
#include "client/Com/Constant.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/Settings.h"
#include "client/Layer/Login/ResourceUpdate.h"
#include "client/Layer/Login/SceneWith.h"
#include "client/Layer/Login/ServerChoice.h"
#include "client/Network/LoadingWidget.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"
#include "native/Game.h"

namespace salient {
namespace {

constexpr float kTokenFetchDelay = 0.1F;

}  // namespace

void Routes::openWelcome() {
    WelcomeLayer::open(WelcomeLayer::Form::Road);
}

void WelcomeLayer::open(Form form) {
    Director::get().replaceScene(sceneWith<WelcomeLayer>(form));
}

WelcomeLayer::WelcomeLayer(Form form) : ColorLayer(Color::Black), form_(form) {
    if (Tool::getCurrentVersion().empty()) Tool::setCurrentVersion(Config::PUBLISH_CLIENT_VER);

    add(csh::create("res/ncsui/welcomeLayer.json"));
    onekeyLoginNode_ = find("onekeyLogin");
    selectServerNode_ = emplace<ServerChoice>(ServerChoice::Handlers{
        .enter = [this](const GameServer& server) { enter(server); },
        .faceChanged = [this](bool isOpen) { find("emblem")->setVisible(!isOpen); },
    });

    // Another server, chosen while this one is being entered, would be named in requests to the wrong socket.
    emplace<Node>()->listenToTouches({.swallow = true, .began = [this](const Touch&) { return entering_.isActive(); }});

    // A player who has closed the channel's login gets it back by a tap anywhere.
    listenToTouches({.swallow = true, .ended = [this](const Touch&) {
                         if (initReady_ && !sdkLogined_) Game::SDKDoLogin();
                     }});
}

void WelcomeLayer::onEnter() {
    SoundEffects::PlayMusic(SoundEffects::sounds::bmg_dl, true);
    // Once a new package has been demanded, entering the screen again repeats the demand and
    // starts no step of the road.
    if (forceUpdateUrl_) return showForceUpdate();

    // The SDK keeps this callback and may report after the screen has gone, so the reference is
    // tested before use.
    Game::SDKInit([self = Ref<WelcomeLayer>(this)](SdkCode code, const std::string& first, const std::string& second) {
        if (self) self->onSDKCallback(code, first, second);
    });
    if (form_ == Form::Reentry) {
        // Nothing connects here: the request goes out over the socket as it stands, and the
        // listener is set first so that its end is noticed.
        listenToSocket();
        loadUserInfo();
    } else {
        firstStep();
    }
}

void WelcomeLayer::onExit() {
    listener_.cancel();
    if (SoundEffects::isMusicPlaying()) SoundEffects::StopMusic(true);
}

// One button serves both for trying again and for the one-key login, so title and action are
// always set together. The server choice is hidden to make room for it.
void WelcomeLayer::showButton(const std::string& title, void (WelcomeLayer::*action)()) {
    selectServerNode_->setVisible(false);
    auto* button = onekeyLoginNode_->as<ui::Button>();
    button->setText(title);
    button->onTap(std::bind_front(action, this));
    button->setVisible(true);
}

void WelcomeLayer::offerRetry() {
    showButton("重新连接", &WelcomeLayer::firstStep);
}

void WelcomeLayer::stopAtStep(std::string_view toast) {
    ShowText::createAndRun(toast);
    offerRetry();
}

void WelcomeLayer::addLoading() {
    // Several steps may ask for the widget while it is up. Keeping a single one means that one
    // removal is enough.
    if (!loading_) loading_ = add(std::make_unique<LoadingWidget>(), LoadingWidget::kZ);
}

void WelcomeLayer::removeLoading() {
    if (loading_) loading_->removeFromParent();
}

// The widget goes before `callback` runs. The callback often starts the next request, whose own
// widget would otherwise be removed at once.
void WelcomeLayer::httpGet(const std::string& url, HttpCallback callback) {
    addLoading();
    NetworkManager::HttpGet(this, url, [this, callback = std::move(callback)](int status, const std::string& body) {
        removeLoading();
        callback(status, body);
    });
}

void WelcomeLayer::firstStep() {
    onekeyLoginNode_->setVisible(false);
    httpGet(RootConfig::url(), std::bind_front(&WelcomeLayer::onRootConfig, this));
}

void WelcomeLayer::onRootConfig(int status, const std::string& body) {
    // The status is examined for a timeout only. Other failures show in the body, which is then
    // "fail" or does not parse.
    if (status == HttpStatus::kTimedOut) return stopAtStep("连接超时");
    if (body == "fail") return stopAtStep("服务器异常");
    const auto config = RootConfig::parse(body);
    if (!config) return stopAtStep("网络不给力，请检查您的网络设置");
    // Kept because later steps take their addresses from it: the version check, the token request
    // and the login server.
    config_ = *config;
    checkUpdate();
}

void WelcomeLayer::checkUpdate() {
    if (!Config::hotUpdate) return startSdk();
    httpGet(config_.versionCheckUrl(Tool::getCurrentVersion()), std::bind_front(&WelcomeLayer::onVersionCheck, this));
}

void WelcomeLayer::onVersionCheck(int status, const std::string& body) {
    const auto check = status == HttpStatus::kOk ? VersionCheck::parse(body) : std::nullopt;
    if (!check) return stopAtStep("连接到更新服务器失败，请稍后再试");
    // One of the two is enough to go on. This check also comes before that for a new package.
    if (check->verZip.empty() && check->verTxt.empty()) return stopAtStep("没有获取到更新服务器，请稍后再试");
    if (check->needUpdate) {
        // Stored before the message box is shown, which reads the address from here, and kept for
        // a later `onEnter`. The road ends at this point without a retry button.
        forceUpdateUrl_ = check->verRedirect;
        return showForceUpdate();
    }
    emplace<ResourceUpdate>(*check, [this](bool upToDate) {
        if (!upToDate) return stopAtStep("更新失败，请稍后再试");
        startSdk();
    });
}

void WelcomeLayer::showForceUpdate() {
    Routes::showMessageBox("需要更新游戏安装包", Routes::BoxStyle::Ok,
                           [url = *forceUpdateUrl_] { Game::OpenWeb(url); });
}

void WelcomeLayer::startSdk() {
    initReady_ = true;
    // This widget stays up until the SDK reports `InitFinish`, which removes it in
    // `onSDKCallback`.
    addLoading();
    delay(0, Game::SDKDoStart);
}

void WelcomeLayer::onSDKCallback(SdkCode code, const std::string& first, const std::string& second) {
    // On a successful login, `first` is the session id; on `InitFinish`, the two strings choose
    // the login mode instead. Other codes are ignored.
    if (code == SdkCode::LoginSuccess) return getLoginToken(first);
    if (code != SdkCode::InitFinish) return;

    removeLoading();
    // Only "0" for both gives the one-key button; "0" and "1", for example, give the SDK's login.
    mode_ = first == "0" && second == "0" ? Mode::OneKey : Mode::Sdk;
    if (mode_ == Mode::OneKey) {
        showOnkeyLogin();
    } else {
        openSdkLogin();
    }
}

void WelcomeLayer::openSdkLogin() {
    // While this is false, a tap anywhere opens the login again. `getLoginToken` sets it once the
    // SDK has reported success.
    sdkLogined_ = false;
    Game::SDKDoLogin();
}

void WelcomeLayer::showOnkeyLogin() {
    onkeyLock_ = false;
    showButton("一键登录", &WelcomeLayer::onOneKeyLoginButtonClicked);
}

void WelcomeLayer::onOneKeyLoginButtonClicked() {
    // Further taps do nothing until `showOnkeyLogin` releases the lock, which it does when the
    // button is offered again.
    if (!std::exchange(onkeyLock_, true)) getLoginToken({});
}

// `sessionId` is empty for a one-key login, whose address does not use it. The delayed step
// captures a copy, because the caller's string may be gone by then.
void WelcomeLayer::getLoginToken(const std::string& sessionId) {
    sdkLogined_ = true;
    selectServerNode_->setVisible(false);
    delay(kTokenFetchDelay, [this, sessionId] {
        const auto answered = std::bind_front(&WelcomeLayer::onTokenAnswer, this);
        if (mode_ == Mode::OneKey) {
            httpGet(config_.oneKeyLoginUrl(), answered);
        } else {
            NetworkManager::HttpGet(this, config_.sidLoginUrl(sessionId), answered);
        }
    });
}

void WelcomeLayer::onTokenAnswer(int status, const std::string& body) {
    const auto answer = status == HttpStatus::kOk ? TokenAnswer::parse(body) : std::nullopt;
    // An empty token stands for every failure: a bad status, an unreadable body or a refusal.
    // `msg` holds the token on success and the reason on a refusal, so a refusal must never be
    // stored as a token.
    token_ = answer && !answer->refused ? answer->msg : "";
    // Runs on failure too, so that the token of an earlier login is overwritten with an empty one.
    Game::setProtected(Constant::KEY_GAME_TOKEN, token_);
    if (!token_.empty()) return connectLoginServer();

    if (mode_ == Mode::OneKey) {
        ShowText::createAndRun(answer ? answer->msg : "一键登录失败");
        showOnkeyLogin();
    } else {
        // Without a parsed answer there is no reason to show, hence the fixed text. The SDK's
        // login then opens again, as the one-key button does in the other mode.
        ShowText::createAndRun(answer ? answer->msg : "登录失败");
        openSdkLogin();
    }
}

}  // namespace salient
