// The resource robbery: fragments of commander equipment change hands.

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Data/RedPoint.h"
#include "common/Protocol/DuoBao.h"
#include "common/Protocol/Player.h"
#include "common/Rules/CommanderRecipe.h"
#include "common/Rules/Terms.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Items.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Purchases.h"
#include "server/Game/Robberies.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

// The cap holds for the log and for the count of unsent lines alike, so that count can't exceed
// what the log contains.
constexpr std::size_t kLogLines = 30;
/// With the fragment that the first robbery brings, the first piece is complete.
constexpr std::string_view kStartingFragments = "1,40132,1|1,40133,1";

/// The chance of the fragment, in per cent, by the opponent's place.
constexpr int kFragmentChance[] = {80, 60, 40, 25, 10};

enum class LogKind { Robbed = 1, WasRobbed = 2 };

// Only the first row of the table counts, and the table must have one, since front() is taken
// without a check.
const Row& robberySettings() {
    return *DataManager::getTempData("DuoBaoTemp").front();
}

// Points are raised to the allowance but never lowered to it. With an allowance of 100, a player
// at 30 goes to 100, while one who has bought his way to 150 keeps 150.
void fillLivePoints(Player& player, const LevelReached&) {
    int& points = livePointsOf(player);
    points = std::max(points, vipAllowance(player, "vipAddVitality"));
}

// The state keeps the moment at which the truce ends, not a duration. A truce that is over, or was
// never kept, gives 0 rather than a negative number.
int truceLeft(Player& player) {
    return static_cast<int>(std::max<std::int64_t>(0, player.state<RobberyState>().truceUntil - base::Clock::now()));
}

// The default moment is taken anew at each call. loseFragment passes its own, because the theft it
// records may lie hours back.
void logRobbery(Player& player, LogKind kind, std::string_view name, int fragment,
                std::int64_t moment = base::Clock::now()) {
    RobberyState& state = player.state<RobberyState>();
    const std::string& item = DataManager::requireItem("MaterialTemp", "tempID", fragment).text("name");
    // A line is the number of the kind, the other player's name and the fragment's name, joined by
    // '#', so the values of LogKind are part of what is sent. The clock counts seconds and the
    // line carries milliseconds.
    state.log.push_back({fmt::format("{}#{}#{}", static_cast<int>(kind), name, item), 1000 * moment});
    // A new line goes to the end and the oldest leaves from the front. tellRobberies relies on
    // this order when it takes the unsent lines from the end.
    if (state.log.size() > kLogLines) state.log.erase(state.log.begin());
    state.unsent = std::min<int>(state.unsent + 1, kLogLines);
}

DuoBaoOpenRequest::Reply openRobbery(Player& player, const DuoBaoOpenRequest&) {
    requireOpen(player, OpenControl::func::robResource);
    // The exchange sets the flag and yields its former value in one step, so the fragments are
    // granted at the first opening and at no later one.
    if (!std::exchange(player.state<RobberyState>().isIntroduced, true)) grant(player, kStartingFragments);
    return {.isSuc = 1};
}

/// Refuses a fragment that the player has, or whose recipe he does not know of.
void requireWanted(Player& player, int fragment) {
    requireOpen(player, OpenControl::func::robResource);
    const auto recipe = CommanderRecipe::of(fragment);
    refuseUnless(recipe.has_value());
    refuseUnless(countItems(player, fragment) == 0, "您已经拥有这块碎片");
    refuseUnless(!recipe->isCovered([&](int id) { return countItems(player, id); }), "请先获得第一件装备碎片");
}

ChangeEsRequest::Reply listTargets(Player& player, const ChangeEsRequest& request) {
    const int fragment = given(request.splitTempID);
    requireWanted(player, fragment);
    // The draw has to precede the reply, which reads the opponents from RobberyTargets. The last
    // argument is true until the player has won his first robbery.
    drawTargets(player, fragment, !player.state<RobberyState>().hasWon);
    return {.playerVsSnapList = player.state<RobberyTargets>().opponents};
}

/// The first win of all brings the fragment for certain.
bool findsFragment(Player& player, int place) {
    // The flag is set whether or not it was set before, and the first win returns without a roll.
    // Only a won battle may lead here, or the certain fragment would be used up by a defeat.
    if (!std::exchange(player.state<RobberyState>().hasWon, true)) return true;
    // Places count from 1 and must stay within the five entries of the table. At place 1 a roll of
    // 80 still brings the fragment and 81 does not; at place 5 the limit is 10.
    return player.random().between(1, 100) <= kFragmentChance[place - 1];
}

BattleRequest::Reply rob(Player& player, const BattleRequest& request) {
    const int fragment = given(request.splitTempID);
    // The client counts opponents from 0, while targetAt and findsFragment count from 1.
    const int place = given(request.index) + 1;
    const PlayerVsSnap& target = targetAt(player, fragment, place);
    requireWanted(player, fragment);
    refuseUnless(!player.formation.empty(), "请先上阵部队");
    int& points = livePointsOf(player);
    const int cost = robberySettings().integer("needLiveValuePer");
    refuseUnless(points >= cost, "活力不足");
    // Every condition has been checked by now, so a refused robbery costs no points. From here on
    // they are spent, whether the battle is won or lost.
    points -= cost;
    RobberyState& state = player.state<RobberyState>();
    // Robbing ends the player's own truce at once, however much of it was left. Together with
    // hasRobbed this exposes him to loseFragment at the start of a day.
    state.truceUntil = 0;
    state.hasRobbed = true;
    player.announce(DeedDone{Deed::Rob});

    BattleResult battle = simulateBattle(battleSideOf(player), sideOf(target), diceOf(player.random()));
    BattleRequest::Reply reply{.vobj = std::move(battle.record)};
    // A defeat answers with the battle record alone. As hasWon is not touched, the certain
    // fragment still waits for the first win.
    if (battle.winner != Side::Left) return reply;
    player.announce(DeedDone{Deed::WinRobbery});
    // The cards are drawn for every win, including one that finds no fragment. In that case
    // splitTempID stays unset in the reply.
    reply.guanKaRandomSnapList = drawLuckyCards(player, Tool::splitActivityAward(robberySettings().text("luckyCards")));
    if (findsFragment(player, place)) {
        reply.splitTempID = fragment;
        grant(player, goods(fragment, 1));
        logRobbery(player, LogKind::Robbed, target.playerName, fragment);
    }
    return reply;
}

FbcRequest::Reply keepTruce(Player& player, const FbcRequest& request) {
    constexpr int kByItem = 0;
    constexpr int kByDiamonds = 1;
    requireOpen(player, OpenControl::func::robResource);
    // Any other value of isGold costs nothing and changes nothing, so the reply then merely tells
    // how long the present truce still lasts.
    if (const int way = given(request.isGold); way == kByItem || way == kByDiamonds) {
        take(player,
             way == kByItem ? goods(Constant::kTruceTokenID, 1) : diamonds(robberySettings().integer("fbcNeedGold")));
        // A new truce is added to the rest of the old one. With 600 seconds left and a setting of
        // 120 minutes, it ends 600 + 7200 = 7800 seconds from now. The same length applies to both
        // ways of paying.
        player.state<RobberyState>().truceUntil =
            base::Clock::now() + truceLeft(player) + 60 * robberySettings().integer("goldFbcMin");
    }
    return {.isSuc = 1, .remainSec = truceLeft(player)};
}

BuyLivePointRequest::Reply tradeLivePoints(Player& player, const BuyLivePointRequest& request) {
    constexpr std::string_view kPriceColumn = "buyVitality";
    requireOpen(player, OpenControl::func::robResource);
    int& bought = player.state<Purchases>().livePoints;
    // All three kinds of request answer in curLivePoint: 1 gives the points held, 2 buys points
    // and gives the new total, and 3 gives the price of the next purchase. Payment comes before
    // the points are added.
    switch (given(request.cat)) {
        case 1: return {.curLivePoint = livePointsOf(player)};
        case 2:
            payForNext(player, bought, kPriceColumn);
            return {.curLivePoint = livePointsOf(player) += Terms::kLivePointsAtOnce};
        case 3: return {.curLivePoint = priceOfNext(bought, kPriceColumn)};
        default: refuse();
    }
}

ViewDuoBaoLogRequest::Reply tellRobberies(Player& player, const ViewDuoBaoLogRequest&) {
    RobberyState& state = player.state<RobberyState>();
    state.hasNews = false;
    // The former count is used as a distance from the end and set to 0 in the same step. With 30
    // lines and 4 unsent, the last four are sent, and asking again at once gives an empty list.
    // The count must never exceed the size of the log.
    return {.duoBaoLogSnaps = {state.log.end() - std::exchange(state.unsent, 0), state.log.end()}};
}

// A client that has just entered holds no lines yet, so the whole log counts as unsent again and
// the next request brings all of it.
void forgetSentRobberies(Player& player, const Entering&) {
    RobberyState& state = player.state<RobberyState>();
    state.unsent = static_cast<int>(state.log.size());
}

/// The fragments that may be robbed from him: none of a complete set, and never a recipe's last one.
std::vector<int> fragmentsAtRisk(const Player& player) {
    std::vector<int> atRisk;
    for (const CommanderRecipe& recipe : CommanderRecipe::all()) {
        std::vector<int> held;
        int pieces = 0;
        for (const Material& fragment : recipe.fragments) {
            const int count = countItems(player, fragment.id);
            if (count > 0) held.push_back(fragment.id);
            pieces += count;
        }
        // Copies count towards the pieces, but each kind is held once. In a recipe of three,
        // counts of 2, 0, 0 put the first at risk; 1, 0, 0 does not, being the last piece, nor
        // does 1, 1, 1, being complete. A single copy can go if another kind is held too.
        if (pieces > 1 && held.size() < recipe.fragments.size()) std::ranges::copy(held, std::back_inserter(atRisk));
    }
    return atRisk;
}

/// A moment between midnight and dawn. For a player who is awake it has just come.
std::int64_t momentOfTheft(base::Random& random) {
    constexpr int kDawn = 5;
    const std::int64_t now = base::Clock::now();
    base::Clock::LocalTime time = base::Clock::toLocal(now);
    time.hour = random.between(0, kDawn - 1);
    time.minute = random.between(0, 59);
    // The date stays today's and only hour and minute are drawn, from 00:00 to 04:59. If it is
    // 02:00 and the draw says 04:30, the theft happens at 02:00, so the log never shows a moment
    // still to come.
    return std::min(now, base::Clock::fromLocal(time));
}

/// He who robs is robbed, once a day, unless he kept a truce then.
void loseFragment(Player& player, const DayBegan&) {
    const std::vector<int> atRisk = fragmentsAtRisk(player);
    RobberyState& state = player.state<RobberyState>();
    // The truce is compared with the moment of the theft, not with the moment at which the new day
    // is handled. One that ran until 02:00 protects from a theft at 01:30 but not from one at
    // 03:10.
    const std::int64_t moment = momentOfTheft(player.random());
    if (!state.hasRobbed || state.truceUntil > moment || atRisk.empty()) return;
    const int fragment = player.random().pick(atRisk);
    takeItems(player, fragment, 1);
    // The thief lends only his name to the log; nothing is added to his goods here.
    const Account& thief = pickOpponent(player, player.random());
    logRobbery(player, LogKind::WasRobbed, thief.record.name, fragment, moment);
    // The push below reaches the player once. The flag lets markRobberies repeat it whenever red
    // points are wanted, until tellRobberies clears it.
    state.hasNews = true;
    player.push(RedPointNotify{.key = CommonRedPoint::Type::RobResource});
}

void markRobberies(Player& player, const RedPointsWanted&) {
    if (player.state<RobberyState>().hasNews) player.push(RedPointNotify{.key = CommonRedPoint::Type::RobResource});
}

/// The veteran lacks one fragment of a coat, and has a past.
void prepareVeteran(Player& player, const VeteranPrepared&) {
    player.state<RobberyState>().hasWon = true;
    grant(player, kStartingFragments);
    logRobbery(player, LogKind::WasRobbed, otherPlayers()[3].record.name, 40131);
    logRobbery(player, LogKind::Robbed, otherPlayers()[7].record.name, 40133);
}

// Nothing else here calls these handlers, so a new one does nothing until it is added to this
// list.
const Registration duoBaoHandlers{fillLivePoints, openRobbery,     listTargets,   rob,
                                  keepTruce,      tradeLivePoints, tellRobberies, forgetSentRobberies,
                                  loseFragment,   markRobberies,   prepareVeteran};

}  // namespace
}  // namespace salient::server
