/*
 * Leads the player from the login server into the game. Connecting brings the server list;
 * choosing one and tapping enter moves the connection to that server, where the role is asked for.
 * A player without a role goes on to SelectCommander, while the others go through load(), which
 * asks for the player's data while a bar fills, and finish() opens the main scene. A reconnect
 * skips all this and starts at load(). Failures before the choice offer a new connection; later
 * ones return to the start screen through giveUp().
 */
#include "client/Layer/Legacy/Login/LoadingLayer.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Random.h"
#include "client/Com/Config.h"
#include "client/Com/Constant.h"
#include "client/Com/Identity.h"
#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/Login.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/Login.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Legacy/Login/SelectCommander.h"
#include "client/Layer/Login/Entry.h"
#include "client/Layer/Login/SceneWith.h"
#include "client/Network/LoadingWidget.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Account.h"
#include "common/Protocol/Player.h"
#include "engine/Files/Preferences.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"
#include "engine/UI/ListView.h"
#include "engine/UI/LoadingBar.h"
#include "native/Game.h"

namespace salient {
namespace {

using engine::Label;

// The pause before connecting, before asking for the servers and before leaving the full bar.
constexpr float kStepDelay = 0.1f;
constexpr const char* kNoConnection = "连接失败-_-#，网络不给力啊~！";
constexpr const char* kTerminal = "android";

// Tracking steps.
constexpr int kShown = 10001;
constexpr int kServerListArrived = 10201;
constexpr int kEnterTapped = 10501;
constexpr int kEnterAnswered = 10510;

// The bar is measured in units of its length and grows by at most 15 in one update, so even an
// instant answer needs 41 updates to fill it.
constexpr float kBarLength = 610;
constexpr float kBarStep = 15;
constexpr float kLeastProgress = 0.05f;

constexpr Color kClosedColor{128, 128, 128};
constexpr Size kGroupSize{184, 46};

/// Nobody waits for the answer.
void reportStep(int step) {
    // Without a server for the reports the step is dropped. HTTP is independent of the game's own
    // connection, which onEnter() has not opened yet when it reports.
    if (Config::HTTP_SERVER_IP.empty()) return;
    NetworkManager::HttpGet(
        Owner::none(),
        fmt::format("http://{}:{}/point?imei={}&step={}&publish_channel={}&terminal_platform={}&version={}",
                    Config::HTTP_SERVER_IP, Config::HTTP_SERVER_PORT, encodeURI(getUUID()), step,
                    Config::PUBLISH_CHANNEL, kTerminal, Config::PUBLISH_CLIENT_VER),
        [](int, const std::string&) {});
}

const char* stateOf(const GameServer& server) {
    // Being closed outranks the load. Of the open servers only load state 1 counts as free, and
    // all others are shown as busy.
    if (!server.isOpen()) return "维护";
    return server.loadState() == 1 ? "空闲" : "忙碌";
}

// The labels are found by prefix and name, such as "lastServerNameLabel", and only below the given
// parent.
void showServer(const Node& parent, const std::string& prefix, const GameServer& server) {
    const std::pair<const char*, std::string> texts[] = {{"NumberLabel", fmt::format("{}区", server.id())},
                                                         {"NameLabel", server.name()},
                                                         {"StateLabel", stateOf(server)}};
    for (const auto& [label, text] : texts) {
        auto* shown = parent.find<Label>(prefix + label);
        shown->setText(text);
        shown->setTextColor(server.isOpen() ? Color::White : kClosedColor);
    }
}

/// Says so on the start screen.
void giveUp(const char* reason) {
    // The text is started by the scene that comes next, because this one is on its way out. Only
    // the pointer is captured, so a reason must outlive the call, as string literals do.
    Routes::openWelcome();
    Director::get().nextScene()->delay(0, [reason] { ShowText::createAndRun(reason); });
}

const char* failureOf(int result) {
    switch (result) {
        case Constant::RESULT_OF_ERROR_KEY: return "TOKEN核验失败";
        case Constant::RESULT_OF_ROLE_NOT_EXISTS: return "角色不存在";
        case Constant::RESULT_OF_ROLE_IS_LOCKED: return "角色被封号";
        // Also reached when the result is normal but the reply holds no player, and when the
        // request itself fails.
        default: return "失败";
    }
}

}  // namespace

LoadingLayer::LoadingLayer(bool isreconnect) : ColorLayer(Color::Black), isreconnect_(isreconnect) {
    add(csh::create("res/ccsui/selectServerLayer.json"));
    choice_ = find("choice");
    bar_ = find("loading");
    choice_->setVisible(!isreconnect);
    bar_->setVisible(false);
    setOpen(false);
    // Has to follow setOpen(false), which shows this button. It stays hidden until showServers()
    // has set a server, because enter() relies on current_.
    find("enterBtn")->setVisible(false);
    find<ui::Button>("enterBtn")->onTap([this] { enter(); });
    // While no server is set, as after a failed connection, the same button connects again.
    find<ui::Button>("selectServerBtn")->onTap([this] { current_ ? setOpen(true) : connect(); });
    for (int slot = 0; slot < ServerList::kPageSize; ++slot) {
        find<ui::Button>(fmt::format("server{}", slot + 1))->onTap([this, slot] {
            // page_ is read at the time of the tap, so the buttons serve every page: on a page
            // that starts at 11, slot 2 stands for 13.
            setCurrent(list_.at(page_.first + slot));
            setOpen(false);
        });
    }
}

void LoadingLayer::onEnter() {
    reportStep(kShown);
    if (isreconnect_) return load();
    // Added before connect(), so that the news of the opened connection is not missed. A reconnect
    // does without it, since load() needs only its own reply.
    listeners_.add(EventHelper::addListener(this, Constant::Event::NETSTATE_CHANGE,
                                            [this](SocketCode code) { onNetState(code); }));
    connect();
}

void LoadingLayer::connect() {
    // Covers the screen until the next change of the net state, whichever it is, removes it.
    loading_ = add(std::make_unique<LoadingWidget>(), LoadingWidget::kZ);
    delay(kStepDelay, [] { NetworkManager::connect(Config::LOGIN_SERVER_IP, Config::LOGIN_SERVER_PORT); });
}

void LoadingLayer::onNetState(SocketCode code) {
    if (loading_) loading_->removeFromParent();
    switch (code) {
        case SocketCode::Open: return delay(kStepDelay, [this] { askForServers(); });
        case SocketCode::Moved: return askForRole();
        case SocketCode::MoveFailed: return giveUp("连接到游戏服务器失败,请稍候再试");
        // The login server hangs up as the game server takes over.
        default:
            // Once enter() has set the flag, a closed connection is part of the move and must not
            // bring the offer back.
            if (!isEntering_) offerConnection();
    }
}

/// The button for the choice of a server connects again while there is none to choose.
void LoadingLayer::offerConnection() {
    current_.reset();
    find("enterBtn")->setVisible(false);
    find<Label>("serverNameLabel")->setText(kNoConnection);
    for (const char* label : {"serverNumberLabel", "serverTipsLabel"}) find(label)->setVisible(false);
}

void LoadingLayer::askForServers() {
    const auto answered = [this](const ServerListRequest::Reply& reply) {
        // An empty list is handled like a failed request, which also keeps showServers() from
        // asking for a first server that does not exist.
        if (reply.server.empty()) {
            base::log("服务器列表为空");
            return offerConnection();
        }
        NetworkManager::sendPack(StepTraceRequest{.terminalPlatform = kTerminal,
                                                  .publishChannel = Config::PUBLISH_CHANNEL,
                                                  .version = Config::PUBLISH_CLIENT_VER,
                                                  .imei = getUUID(),
                                                  .step = kServerListArrived});
        showServers(ServerList(reply.server));
    };
    NetworkManager::sendPack(this, ServerListRequest{.imei = getUUID(), .publishChannel = ""}, Wait::None, answered,
                             [this] { offerConnection(); });
}

// The order counts: list_ must be filled before a server is picked, and current_ set before its
// page is looked up and the enter button appears. The first server is the choice until the player
// makes another.
void LoadingLayer::showServers(ServerList list) {
    list_ = std::move(list);
    setCurrent(list_.at(1));
    addGroups();
    showPage(list_.pageOf(current_->id()));
    find("enterBtn")->setVisible(true);
}

void LoadingLayer::addGroups() {
    auto* groups = find<ui::ListView>("groups");
    // The list may arrive again after a new connection, and the old groups would otherwise stay
    // above the new ones.
    groups->removeAllItems();
    for (const ServerList::Page group : list_.groups()) {
        auto title = std::make_unique<ui::Button>("denglu/slot.png", kGroupSize);
        title->setText(ServerList::label(group));
        title->onTap([this, group] { showPage(group); });
        groups->addItem(std::move(title));
    }
}

void LoadingLayer::setCurrent(const GameServer& server) {
    current_ = server;
    // Kept outside this layer as well, so the choice outlives it.
    chosenServer = {server.id(), server.name(), server.address(), server.port()};
    // offerConnection() may have hidden these two.
    for (const char* label : {"serverNumberLabel", "serverTipsLabel"}) find(label)->setVisible(true);
    find<Label>("serverNumberLabel")->setText(fmt::format("{}区", server.id()));
    find<Label>("serverNameLabel")->setText(server.name());
    showServer(*find("lastServerBg"), "lastServer", server);
}

void LoadingLayer::showPage(ServerList::Page page) {
    page_ = page;
    find<Label>("serverListTitleLabel")->setText(fmt::format("服务器 {}-{}", page.first, page.last));
    for (int slot = 0; slot < ServerList::kPageSize; ++slot) {
        Node* entry = find(fmt::format("server{}", slot + 1));
        // The last page may be shorter: for 21 to 24 the difference is 3, so slots 0 to 3 are
        // shown and the rest hidden. Only shown slots are looked up, which keeps the access inside
        // the list.
        entry->setVisible(slot <= page.last - page.first);
        // Every slot uses the same prefix, because its labels are searched for inside its own
        // entry.
        if (entry->isVisible()) showServer(*entry, "server1", list_.at(page.first + slot));
    }
}

void LoadingLayer::setOpen(bool isOpen) {
    for (const char* name : {"enterBtn", "selectServerBtn", "emblem"}) find(name)->setVisible(!isOpen);
    for (const char* name : {"lastServerBg", "serverListBg", "AllServerBg"}) find(name)->setVisible(isOpen);
}

void LoadingLayer::enter() {
    // The first tap sets the flag and goes on; further taps find it set and return, so the move is
    // started only once.
    if (std::exchange(isEntering_, true)) return;
    NetworkManager::sendMaidian(kEnterTapped);
    delay(0, [this] { Game::NetReconnectWithIP(current_->address(), current_->port()); });
}

void LoadingLayer::askForRole() {
    const RolesRequest request{.token = Game::getProtected(Constant::KEY_GAME_TOKEN),
                               .username = engine::preferences::getString(Constant::KEY_GAME_USERNAME)};
    const auto answered = [this](const RolesRequest::Reply& reply) {
        if (reply.result != Constant::Network::CODE_SUCCESS) return giveUp("获取游戏角色失败");
        // No role yet: the player has to choose a commander first, and this scene is replaced.
        if (!reply.roleID) return Director::get().replaceScene(sceneWith<SelectCommander>());
        Entry::storeRole(reply.roleID);
        load();
    };
    NetworkManager::sendPack(this, request, Wait::None, answered, [] { giveUp("获取游戏角色失败"); });
}

void LoadingLayer::load() {
    choice_->setVisible(false);
    bar_->setVisible(true);
    const Row* tip = base::Random::cosmetics().pick(DataManager::getTempData("loadingwords"));
    find<Label>("tip")->setText("小提示：" + tip->text("loadingwords"));
    // Gives the bar a small goal until the answer comes: 0.05 of 610 is 30.5, so it moves to 15,
    // 30 and 30.5 and waits there.
    progress_ = kLeastProgress;
    enableUpdate();

    EnterGameRequest request = PlayerInfo::enterGameRequest();
    request.zoneID.reset();
    request.zoneName.reset();
    const auto answered = [this](const EnterGameRequest::Reply& reply) {
        NetworkManager::sendMaidian(kEnterAnswered);
        // A normal result without a player is a failure too, since finish() dereferences the
        // stored reply.
        if (reply.result != Constant::RESULT_NORMAL || !reply.player) return giveUp(failureOf(reply.result));
        // Only lifts the goal. onUpdate() carries the bar to its end and then calls finish(), by
        // which time playerInfo_ is set.
        progress_ = 1;
        playerInfo_ = reply;
    };
    NetworkManager::sendPack(this, request, Wait::None, answered, [] { giveUp(failureOf(Constant::RESULT_FAIL)); });
}

void LoadingLayer::onUpdate(float) {
    // Nothing moves before load() sets a goal. The second test stops the updates at the end, so
    // finish() is scheduled only once.
    if (progress_ == 0 || length_ >= kBarLength) return;
    length_ = std::min(length_ + kBarStep, kBarLength * progress_);
    find<ui::LoadingBar>("progress")->setPercent(100 * length_ / kBarLength);
    if (length_ >= kBarLength) delay(kStepDelay, [this] { finish(); });
}

// Entry::begin() takes in the player's data first; the red points and the main scene come after
// it.
void LoadingLayer::finish() {
    Entry::begin(*playerInfo_);
    ShowRedPoint::init();
    for (const char* sound : {"res/sound/step.mp3", "res/sound/tank_step.mp3"}) SoundEffects::PreloadEffect(sound);
    Director::get().replaceScene(Routes::olderMainScene());
}

}  // namespace salient
