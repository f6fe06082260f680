/*
 * Turns a jump id or a stage into an opened screen. `jump_logic` takes the first table row that
 * fits both the id and the caller, asks the row's gate, sends its tracking point and then runs its
 * opener. Stages take a path of their own through `jumpToStage`, which asks the player's stage
 * list instead of a gate. Both `follow` functions only choose between these two paths, and
 * `orderData` prepares the targets that the first of them reads.
 */
#include "client/Widget/JumpRouter.h"

#include "client/Com/Routes/Achievements.h"
#include "client/Com/Routes/Arena.h"
#include "client/Com/Routes/Campaign.h"
#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Com/Routes/Guild.h"
#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/Mail.h"
#include "client/Com/Routes/Rank.h"
#include "client/Com/Routes/Robbery.h"
#include "client/Com/Routes/Shop.h"
#include "client/Com/Routes/Tasks.h"
#include "client/Com/Routes/Toast.h"
#include "client/Com/Routes/Troop.h"
#include "client/Com/Routes/Vip.h"
#include "client/Com/Routes/Welfare.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/TaskRow.h"
#include "client/Network/NetworkManager.h"
#include "client/Network/Tracking.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Popup/HostingWindow.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "client/Widget/Transition/Loading.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Player.h"
#include "engine/Scene/Transitions.h"

namespace salient::JumpRouter {

namespace {

using OpenControl::func;
using Opener = std::function<void()>;

// An enumerator's position becomes its bit, so one row can name several callers: `GetWayWindow` is
// 1 and `OlderHelper` 16, which makes `kLists` 28, `kOthers` 30 and `kAll` 31. A new caller
// belongs to none of these groups until it is added to one.
constexpr unsigned bitOf(JumpCaller caller) {
    return 1u << static_cast<unsigned>(caller);
}
constexpr unsigned kWindow = bitOf(JumpCaller::GetWayWindow);
constexpr unsigned kTracker = bitOf(JumpCaller::TaskTracker);
constexpr unsigned kTaskList = bitOf(JumpCaller::TaskList);
constexpr unsigned kTroopWays = bitOf(JumpCaller::TroopWays);
constexpr unsigned kOlderHelper = bitOf(JumpCaller::OlderHelper);
constexpr unsigned kLists = kTaskList | kTroopWays | kOlderHelper;
constexpr unsigned kOthers = kTracker | kLists;
constexpr unsigned kAll = kWindow | kOthers;

/// Stands in a `getWay` column for having none.
constexpr std::string_view kNoWay = "暂未放出";

// These are ids, whereas `GetWay::kStage` and `GetWay::kJump` are types with the same numbers: the
// target {102, 101} is the depot jump, but {101, 101} is stage 101.
constexpr int kDepotJump = 101;
constexpr int kPrestigeShopJump = 102;

// The ways of opening.

Opener covered(SceneMaker next, float fadeSeconds = Loading::kFadeSeconds) {
    return [=] { Loading::goTo(next, fadeSeconds); };
}

Opener direct(SceneMaker next) {
    // `next` is called inside the lambda, so the scene is made when the jump runs and not when the
    // table is built.
    return [=] { Director::get().replaceScene(next(), transition::fade(Loading::kFadeSeconds)); };
}

Opener clouded(SceneMaker next) {
    return [=] { CloudLoading::createAndRun(next); };
}

Opener shop(Routes::ShopPage page) {
    return [=] { Routes::openShop(page); };
}

/// A feature in a hosting window borrows the top bar for its way back.
Opener hosted(std::function<void(std::function<void()>)> open) {
    return [=] {
        // The bar is looked up at the moment of the jump. Where there is none, the feature gets an
        // empty function for its way back.
        const auto* bar = HostingWindow::bar();
        open(bar ? bar->restorer() : nullptr);
    };
}

void composeTroopEquipment(std::function<void()> onClosed) {
    Routes::openEquipCreate(ComposePage::Troop, std::move(onClosed));
}

void openOlderCommanders() {
    // The scene needs the fragments from the reply, so it is opened from there; a refusal leaves
    // the player on the current screen.
    NetworkManager::sendPack(Owner::none(), LeaderSplitRequest{}, Wait::AtOnce, [](const SplitListReply& reply) {
        if (reply.refused) return;
        Loading::goTo([fragments = reply.splitSnapList] { return Routes::olderCommanderScene(fragments); });
    });
}

SceneMaker chapters(std::optional<int> bigChapter = {}) {
    return [=] { return Routes::chapterScene(bigChapter); };
}

SceneMaker daily(Routes::DailyPage page) {
    return [=] { return Routes::dailyScene(page); };
}

// One route. Rows may share an id to treat callers differently, and a row without a gate opens
// without asking `OpenControl`.
struct Jump {
    int id;
    unsigned callers;
    std::optional<func> gate;
    Opener open;
    std::optional<int> trackingPoint{};
};

const std::vector<Jump>& jumps() {
    using namespace Routes;
    // Order matters where callers overlap, since the first match wins. `OlderHelper` is also part
    // of `kLists` and `kOthers`, so its own rows for 109 and 114 must stand before the wider ones,
    // or they would never be reached. An id may also leave a caller out: 103 has no row for
    // `GetWayWindow`.
    static const std::vector<Jump> table{
        {2, kWindow, func::shop2, shop(ShopPage::BlackMarket)},
        {3, kWindow, func::mail, covered(mailScene)},
        {5, kWindow, func::shop1, shop(ShopPage::ArmsDealer)},
        {6, kWindow, func::rank, covered(rankScene)},
        {7, kWindow, {}, clouded(chapters()), Tracking::kChapters},
        {9, kWindow, func::event, covered(daily(DailyPage::Endless))},
        {24, kWindow, func::shop2, shop(ShopPage::ArmsDealer)},
        {kDepotJump, kWindow, func::troop, covered(depotScene)},
        {kDepotJump, kOthers, {}, direct(depotScene), Tracking::kDepot},
        {kPrestigeShopJump, kOthers, {}, openPrestigeShop},
        {103, kTracker, func::troop, covered([] { return troopScene(); })},
        {103, kLists, func::troop, direct([] { return troopScene(); })},
        {104, kWindow | kTracker, func::sports, covered(arenaScene), Tracking::kArena},
        {104, kLists, func::sports, direct(arenaScene), Tracking::kArena},
        {105, kTracker, func::event, covered(daily(DailyPage::Endless))},
        {105, kLists, func::event, direct(daily(DailyPage::Endless))},
        {106, kWindow, func::event, covered(daily(DailyPage::Battlefield))},
        {106, kTracker, {}, covered(battlefieldScene)},
        {106, kLists, {}, direct(battlefieldScene)},
        {107, kWindow, func::guild, covered(guildScene)},
        {107, kTracker, {}, covered(guildScene)},
        {107, kLists, {}, direct(guildScene)},
        {108, kOthers, {}, hosted(composeTroopEquipment)},
        {109, kTracker, func::commander, covered(commanderScene)},
        {109, kOlderHelper, func::commander, openOlderCommanders},
        {109, kLists, {}, covered(commanderScene)},
        {110, kAll, {}, [] { PlayerInfo::buyPower(); }},
        {111, kTracker, {}, covered(warehouseScene)},
        {111, kWindow | kLists, {}, direct(warehouseScene)},
        {112, kAll, {}, hosted(openBarracks)},
        {113, kAll, func::activity, openLiveness},
        {114, kWindow, func::chapter, covered(chapters(1), 0)},
        {114, kOlderHelper, {}, covered([] { return olderBigChapterScene(1); }, 0)},
        {114, kOthers, {}, covered(chapters(1), 0)},
        {115, kWindow, func::recharge, openVip},
        {115, kOthers, {}, openVip},
        {116, kWindow, func::vip, openVip},
        {116, kOthers, {}, openVip},
        {117, kOthers, {}, shop(ShopPage::ArmsDealer)},
        {118, kOthers, {}, [] { openTaskList(); }},
        {119, kWindow, func::Signin, openSignIn},
        {119, kOthers, {}, openSignIn},
        {120, kWindow, func::achievement, openAchievements},
        {121, kWindow, func::levelPack, openActivityWindow},
        {122, kWindow, func::firstPack, openActivityWindow},
        {123, kWindow, func::cardReturn, openActivityWindow},
        {124, kWindow, func::onlineAward, openActivityWindow},
        {125, kWindow, func::addStrendth, openActivityWindow},
        {126, kWindow, func::robResource, covered([] { return robberyScene(); })},
        {126, kTracker | kTaskList, {}, direct([] { return robberyScene(); })},
    };
    return table;
}

/// The last open stage up to this one; 0 if there is none.
int lastOpenUpTo(int stageID) {
    // Taking the maximum makes the order of the list irrelevant: with stages 3, 7 and 5 open,
    // asking for 6 gives 5.
    int last = 0;
    for (const GuanKaSnap& stage : PlayerInfo::state.guanKaSnapList) {
        if (stage.guanKaTempID <= stageID) last = std::max(last, stage.guanKaTempID);
    }
    return last;
}

}  // namespace

std::vector<GetWay> orderData(std::string_view getWay, std::string_view getWayID) {
    std::vector<std::string> entries = Tool::stringSplit(getWayID, '|');
    // Blanks go before the pairing, which is by position. "A|暂未放出|B" with "101,5||102,103" leaves
    // two texts and two entries, so A gets stage 5 and B gets jump 103. A placeholder whose entry
    // is not empty would shift all later pairs by one.
    std::erase(entries, "");

    std::vector<GetWay> ways;
    for (std::string& text : Tool::stringSplit(getWay, '|')) {
        if (!text.empty() && text != kNoWay) ways.push_back({std::move(text), std::nullopt});
    }
    // The shorter side sets the limit: a text without an entry keeps no target, and a surplus
    // entry is dropped. An entry with fewer than two fields also leaves its text without a target.
    for (std::size_t i = 0; i < std::min(ways.size(), entries.size()); ++i) {
        const std::vector<std::string> fields = Tool::stringSplit(entries[i], ',');
        if (fields.size() >= 2) ways[i].target = {Tool::toInt(fields[0]), Tool::toInt(fields[1])};
    }
    return ways;
}

bool jump_logic(int jumpID, JumpCaller caller) {
    const auto jump = std::ranges::find_if(
        jumps(), [=](const Jump& row) { return row.id == jumpID && (row.callers & bitOf(caller)) != 0; });
    if (jump == jumps().end()) return false;
    if (jump->gate && !OpenControl::getData(*jump->gate, OpenControl::Tip::Show)) return false;

    // Sent only past the gate, so an attempt at a locked target is not tracked.
    if (jump->trackingPoint) NetworkManager::sendMaidian(*jump->trackingPoint);
    jump->open();
    return true;
}

bool jumpToStage(int stageID, JumpCaller caller) {
    if (!PlayerInfo::findGuanka(stageID)) {
        Routes::showToast("关卡尚未开启");
        return false;
    }
    // The map is made later, by the opener, so the stage is captured by value. Both helpers return
    // an opener, which the trailing parentheses run at once.
    const SceneMaker map = [stageID] { return Routes::stageMapScene(stageID); };
    (caller == JumpCaller::TaskTracker ? covered(map) : direct(map))();
    return true;
}

bool follow(const GetWay& way, JumpCaller caller) {
    if (!way.target) return false;
    if (way.target->type == GetWay::kJump) return jump_logic(way.target->id, caller);
    // `TroopWays` takes every type but `kJump` for a stage: a target {7, 12} leads to stage 12
    // from there, while the other callers get false.
    const bool isStage = way.target->type == GetWay::kStage || caller == JumpCaller::TroopWays;
    return isStage && jumpToStage(way.target->id, caller);
}

bool follow(const TaskRow& task, JumpCaller caller) {
    // A task with a `jumpStage` never uses its `jumpID`. If no stage up to it is open, 0 is passed
    // on for `jumpToStage` to look up.
    return task.jumpStage ? jumpToStage(lastOpenUpTo(*task.jumpStage), caller) : jump_logic(task.jumpID, caller);
}

bool isOneShot(int jumpID, JumpCaller caller) {
    // Looks only at the id and the caller, not at whether the jump worked, so ask it after
    // `follow` has returned true.
    return (bitOf(caller) & kLists) != 0 && (jumpID == kDepotJump || jumpID == kPrestigeShopJump);
}

}  // namespace salient::JumpRouter
