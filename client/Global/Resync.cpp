#include "client/Global/Resync.h"

#include "base/Clock.h"
#include "client/Com/Constant.h"
#include "client/Global/Countdowns.h"
#include "client/Global/LevelUp.h"
#include "client/Global/Login.h"
#include "client/Global/LoginState.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Pushes/Pushes.h"
#include "client/Global/Records.h"
#include "client/Global/Recovery.h"
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/MailRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"

namespace salient::PlayerInfo {
namespace {

using namespace Constant::Event;
using EventHelper::sendEvent;

constexpr float kRedPointSeconds = 2;
/// The wall clock moves on by less from frame to frame, unless the machine has slept or somebody has set the clock.
constexpr std::int64_t kLeapSeconds = 10;

struct Attempts {
    Subscription next;  ///< Active while one is due.
    float pause = 0;    ///< Seconds before the next. Each failure shows a warning, so they must grow rare.
    int inFlight = 0;   ///< The requests of `askUntilAnswered` that have neither been answered nor failed.
    /// What sends those that have failed anew. By the request's text, so that one asked twice is repeated once.
    std::map<std::string, std::function<void()>> failed;
    int successes = 0;            ///< Of this login.
    Subscription repeats;         ///< Active while red points come that have been raised before.
    std::int64_t repeatsDay = 0;  ///< Those of the next day are new.
};

Attempts& attempts = LoginState::make<Attempts>();

/// Replaces what the snapshot states, and keeps what only the client or a push knows.
void restate(EnterGameRequest::Reply snapshot) {
    if (snapshot.player->level > state.player.level) popLvUpLayer(state.player.level, snapshot.player->level);
    snapshot.player->soldierPoint = state.player.soldierPoint;
    snapshot.player->buySoldierPoint = state.player.buySoldierPoint;
    const std::vector<TaskEntry> formerTasks = state.newTaskSnaps;
    store(snapshot);

    for (TaskEntry& task : playerState().newTaskSnaps) {
        const TaskEntry* former = findRecord(formerTasks, &TaskEntry::tempID, task.tempID);
        task.isNew = !former || former->isNew;
    }
    for (const TaskEntry& former : formerTasks) {
        if (!findRecord(state.newTaskSnaps, &TaskEntry::tempID, former.tempID)) MsgQueue::removeMsg(former.tempID);
    }
}

void announce() {
    // Pushes that change nothing still have their red points worked out and their screens redrawn.
    const BagChangeNotify wholeBag{.isReset = true, .bagGoodsSnapList = state.bagGridList};
    onBagChange(wholeBag);
    onTaskChange({});
    onAttainmentChange({});
    TroopRead::checkFormation();
    TroopRead::updateEquip();
    TroopRead::updateJinjie();
    TroopRead::updateStar();
    TroopRead::updateZhaoMu();
    CommanderRed::init();

    sendEvent(NET_NO_BAG_UPDATE, wholeBag);
    sendEvent(NET_PLAYER_UPDATE);
    sendEvent(NET_PLAYER_HAND_CHANGE);
    sendEvent(NET_CARD_UPDATE);
    sendEvent(NET_COMMANDER_UPDATE);
    sendEvent(NET_VIP_UPDATE);
    sendEvent(NET_RESYNCED);
}

/// An event that answers another comes a frame later.
void removeLoadingOnceHeard() {
    EventHelper::enqueue([] { EventHelper::enqueue(removeLoading); });
}

void retry() {
    removeLoading();
    resync();
}

void onSnapshot(const EnterGameRequest::Reply& snapshot) {
    if (!isLoggedIn()) return;
    if (snapshot.refused) return retry();
    ++attempts.successes;
    for (const auto& [request, send] : std::exchange(attempts.failed, {})) send();
    // A server that will not tell it twice is not asked again until the next loss.
    if (snapshot.result != Constant::RESULT_NORMAL || !snapshot.player) return removeLoading();
    restate(snapshot);
    expectRepeats();
    ActivityRed::removeAll();
    announce();
    removeLoadingOnceHeard();
    MailRed::updateNewMail();
    askForRedPoints();
    askForCountdowns();
}

void attempt() {
    // Without a connection it is the reconnect that calls for the next one.
    if (!isLoggedIn() || !isConnected()) return;
    if (attempts.pause == 0) addLoading();
    attempts.pause = std::max(1.f, 2 * attempts.pause);
    NetworkManager::sendPack(Owner::none(), enterGameRequest(), Wait::None, onSnapshot, retry);
}

}  // namespace

void detail::noteAsked() {
    ++attempts.inFlight;
}

void detail::noteAnswered() {
    if (--attempts.inFlight == 0 && attempts.failed.empty()) attempts.pause = 0;
}

void detail::noteFailed(std::string request, std::function<void()> send) {
    --attempts.inFlight;
    if (!isLoggedIn()) return;
    attempts.failed.insert_or_assign(std::move(request), std::move(send));
    resync();
}

void askForRedPoints() {
    // They follow the answer that they belong to.
    askUntilAnswered(RedPointRequest{}, [](const auto&) { expectRepeats(); });
}

void expectRepeats() {
    attempts.repeatsDay = base::Clock::dayNumber(base::Clock::now());
    attempts.repeats = Director::get().scheduler().after(
        Owner::none(), kRedPointSeconds, [] {}, TimeBase::Real);
}

bool areRedPointsRepeated() {
    return attempts.repeats.isActive() && attempts.repeatsDay == base::Clock::dayNumber(base::Clock::now());
}

void watchForLosses() {
    EventHelper::addListener(Owner::none(), NET_RECORD_LOST, resync);
}

void watchForLeaps() {
    const auto look = [last = base::Clock::now()](float) mutable {
        const std::int64_t now = base::Clock::now();
        if (std::abs(now - std::exchange(last, now)) > kLeapSeconds) resync();
    };
    Director::get().scheduler().eachFrame(Owner::none(), look);
}

void resync() {
    if (attempts.next.isActive()) return;
    attempts.next = Director::get().scheduler().after(Owner::none(), attempts.pause, attempt, TimeBase::Real);
}

int resyncCount() {
    return attempts.successes;
}

void resyncNow() {
    attempts.next.cancel();
    attempts.pause = 0;
    attempt();
}

}  // namespace salient::PlayerInfo
