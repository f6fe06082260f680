// The endless challenge. The client draws each floor's enemy and fights it; the server keeps the run.

#include "server/Game/Endless.h"

#include <algorithm>
#include <ranges>

#include "common/Data/DataManager.h"
#include "common/Protocol/ActivityCopy.h"
#include "common/Rules/Terms.h"
#include "server/Frame/Reports.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Purchases.h"

namespace salient::server {
namespace {

// Multiplied by the difficulty, this bounds what one floor can bring: 3 * 3 = 9 stars.
constexpr int kMostBattleStars = 3;
// Used only to guess how far a generated player came, by dividing his stars by it.
constexpr int kUsualStars = 2;
constexpr int kHardestDifficulty = 3;
constexpr int kOffers = 3;

// What the end of a run answers in place of a rank.
constexpr int kNoNewBest = 0;
constexpr int kNotRanked = -1;

/// What belongs to one run, and ends with it.
struct Run {
    bool isOpen = false;  ///< Its first battle has been begun, and paid with an attempt.
    // Its topID is the floor to be fought next, and bought bonuses are added to it for the rest of
    // the run.
    UnlimitedRunSnap snap;
    int stars = 0;      ///< Won so far,
    int starsLeft = 0;  ///< and not yet spent.
    // 0 while no battle is under way. beginFloor sets it together with the difficulty, and
    // finishFloor accepts a report only if it matches both.
    int floorBegun = 0;
    int difficultyBegun = 0;
    std::vector<int> offers;  ///< The bonuses to choose from while `snap.isProp`.
    FIELDS(isOpen, snap, stars, starsLeft, floorBegun, difficultyBegun, offers)
};

// Two lifetimes share this state besides the run: the counters of today, which renewAttempts
// clears, and the best result, which only a run with more stars replaces.
struct Endless {
    static constexpr std::string_view kKey = "endless";
    int attemptsToday = 0;
    int resetsToday = 0;
    int bestStars = 0;
    int bestFloor = 0;  ///< That the run with the most stars came to.
    Run run;
    FIELDS(attemptsToday, resetsToday, bestStars, bestFloor, run)
};

int attemptsLeft(const Endless& endless) {
    return std::max(0, Terms::kEndlessRunsPerDay - endless.attemptsToday);
}

// Null for a floor that the table does not have, which finishFloor takes as the end of the climb.
const Row* floorRow(int floor) {
    return DataManager::getDataItem("WuXianTiaoZhanTemp", "tempID", floor);
}

/// Generated players keep no runs. Theirs would have gone about as far as their level lets them.
int starsOfGenerated(const Account& other) {
    const Row* opening = DataManager::getOpenDate(OpenControl::func::wireless);
    const int levelsSince = other.record.level - (opening ? opening->integer("openlevel") : 0);
    // Derived from the account instead of drawn, so the ranking stays the same from call to call.
    // Ten levels past the opening give 8 + 20 plus a remainder of 0 to 6, hence 28 to 34 stars.
    // Below the opening level the result is 0, which keeps the account out of the ranking.
    return levelsSince < 0 ? 0 : 8 + 2 * levelsSince + other.fightValue % 7;
}

UnlimitRankData rankRow(const Account& account, int stars, int floor) {
    const TPlayer& who = account.record;
    return {.camp = who.camp,
            .star = stars,
            .playerID = who.playerID,
            .value = floor,
            .name = who.name,
            .level = who.level,
            .headIcon = who.headIcon};
}

/// Three different ones, the first of them among the cheapest.
std::vector<int> drawOffers(base::Random& random) {
    Rows bonuses = DataManager::getTempData("Jiacheng");
    random.shuffle(bonuses);
    const auto price = [](const Row* bonus) { return bonus->integer("costStar"); };
    // Because of the shuffle, bonuses that are equally cheap have equal chances of coming first.
    // Swapping rather than copying keeps the offers different from each other. The table must not
    // be empty; with fewer than three rows there are simply fewer offers.
    std::iter_swap(bonuses.begin(), std::ranges::min_element(bonuses, {}, price));
    std::vector<int> offers;
    for (const Row* bonus : bonuses | std::views::take(kOffers)) offers.push_back(bonus->integer("tempID"));
    return offers;
}

void reachFloor(Player& player, Run& run, const Row& floor) {
    run.snap.topID = floor.integer("tempID");
    // An event of 1 opens a choice of bonus. On other floors the offers are emptied, so a choice
    // that the player left unused on the floor before is gone.
    run.snap.isProp = floor.integer("guanKaEvent") == 1;
    run.offers = run.snap.isProp ? drawOffers(player.random()) : std::vector<int>{};
    // The reward is granted on arrival, before the floor has been fought. A "0" in the column
    // means that there is none.
    if (const std::string& reward = floor.text("item"); reward != "0") grant(player, reward);
}

/// Ends the run, and tells what has become of the player's rank.
int endRun(Player& player) {
    auto& endless = player.state<Endless>();
    // The run is replaced by a fresh one before anything is judged, so it is closed on every path
    // below.
    const Run ended = std::exchange(endless.run, {});
    if (ended.stars == 0) return kNotRanked;
    // Equalling the best is not enough: the floor kept is that of the first run to reach this
    // number of stars.
    if (ended.stars <= endless.bestStars) return kNoNewBest;
    // The best must be stored before the ranking is built, since endlessRanking reads it from the
    // state. It is above 0 here, so the player's own row surely exists and the pointer below is
    // not null. The first row gives rank 1.
    endless.bestStars = ended.stars;
    endless.bestFloor = ended.snap.topID;
    const auto ranking = endlessRanking(player);
    const UnlimitRankData* own = findBy(ranking, &UnlimitRankData::playerID, player.record.playerID);
    return static_cast<int>(own - ranking.data()) + 1;
}

GetUnlimitedPassRequest::Reply describeRun(Player& player, const GetUnlimitedPassRequest&) {
    const auto& endless = player.state<Endless>();
    const Run& run = endless.run;
    // The names mislead: currentStar carries all stars won in the run, and totalStar those not yet
    // spent.
    return {.left = attemptsLeft(endless),
            .currentStar = run.stars,
            .totalStar = run.starsLeft,
            .current = run.snap.topID,
            .snap = run.snap};
}

void beginFloor(Player& player, const UnlimitedBattleRequest& request) {
    requireOpen(player, OpenControl::func::wireless);
    auto& endless = player.state<Endless>();
    Run& run = endless.run;
    refuseUnless(given(request.tempID) == run.snap.topID, "请从当前关卡继续挑战");
    refuseUnless(given(request.type) >= 1 && *request.type <= kHardestDifficulty);
    // An attempt is charged for the first battle of a run only. Later floors of the same run are
    // fought without touching the count, even if a new day has begun meanwhile.
    if (!run.isOpen) {
        refuseUnless(attemptsLeft(endless) > 0, "今日挑战次数已用完");
        ++endless.attemptsToday;
        run.isOpen = true;
    }
    run.floorBegun = *request.tempID;
    run.difficultyBegun = *request.type;
}

FinishUnlimitedRequest::Reply finishFloor(Player& player, const FinishUnlimitedRequest& request) {
    Run& run = player.state<Endless>().run;
    refuseUnless(
        run.floorBegun != 0 && given(request.tempID) == run.floorBegun && given(request.type) == run.difficultyBegun,
        "尚未进入该关卡");
    // Cleared as soon as the report is accepted, so the same battle can't be reported twice; the
    // next one needs beginFloor again.
    run.floorBegun = 0;
    player.announce(DeedDone{Deed::FightEndless});
    // A single defeat ends the whole run. The type of the reply is then the new rank, or one of
    // the two constants for a run that changed nothing.
    if (!given(request.isWin)) return {.type = endRun(player)};

    refuseUnless(given(request.pingJia) >= 1 && *request.pingJia <= kMostBattleStars);
    // Grade times difficulty: a grade of 3 at difficulty 2 adds 6. Both sums grow alike, but
    // purchases lower only starsLeft, so spending never harms the ranking.
    run.stars += *request.pingJia * run.difficultyBegun;
    run.starsLeft += *request.pingJia * run.difficultyBegun;
    player.announce(DeedDone{Deed::WinEndlessFloor});
    const Row* next = floorRow(run.snap.topID + 1);
    // Past the last floor the run ends like a lost one, but with the stars of this victory already
    // counted.
    if (!next) return {.type = endRun(player)};
    reachFloor(player, run, *next);
    return {};
}

void giveUp(Player& player, const LeftUnlimitedRequest&) {
    endRun(player);
}

GetUnlimitedPropertyRequest::Reply listBonuses(Player& player, const GetUnlimitedPropertyRequest& request) {
    Run& run = player.state<Endless>().run;
    refuseUnless(run.snap.isProp && given(request.ceng) == run.snap.topID);
    const auto isKnown = [](int tempID) { return DataManager::getDataItem("Jiacheng", "tempID", tempID) != nullptr; };
    // The stored offers come back unchanged each time, so asking again is no way to get better
    // ones. Only if one of them is missing from the table are all of them drawn anew.
    if (!std::ranges::all_of(run.offers, isKnown)) run.offers = drawOffers(player.random());
    return {.tempIds = run.offers};
}

void buyBonus(Player& player, const ChoiceUnlimitedPropertyRequest& request) {
    Run& run = player.state<Endless>().run;
    refuseUnless(run.snap.isProp && std::ranges::count(run.offers, given(request.tempID)) > 0, "该加成已失效");
    const Row& bonus = DataManager::requireItem("Jiacheng", "tempID", *request.tempID);
    refuseUnless(run.starsLeft >= bonus.integer("costStar"), "星星不足");
    run.starsLeft -= bonus.integer("costStar");
    run.snap.raise(Constant::CardProperty{bonus.integer("prop")}, bonus.integer("propNum"));
    // One bonus for each choice: this closes it, and the offers that remain in the list can no
    // longer be listed or bought.
    run.snap.isProp = false;
}

/// Tells what the floor brought when it was reached.
GetUnlimitedRewardRequest::Reply describeReward(Player& player, const GetUnlimitedRewardRequest&) {
    const Run& run = player.state<Endless>().run;
    const std::string& reward = found(floorRow(run.snap.topID)).text("item");
    refuseUnless(reward != "0");
    GetUnlimitedRewardRequest::Reply reply{.fiveStar = run.stars};
    for (const Award& award : Tool::splitActivityAward(reward)) {
        // Money is summed into its own field, and all other awards are listed one by one. Nothing
        // is granted here, so the request can be repeated.
        if (award.type == Constant::TYPETAB::MONEY) {
            reply.moneyBill += award.num;
        } else {
            reply.snaps.push_back({static_cast<int>(award.type), award.id, award.num});
        }
    }
    return reply;
}

void resetRun(Player& player, const VipFunctionWanted& wanted) {
    // Requests for other functions are passed over without a refusal and stay unserved as far as
    // this handler is concerned.
    if (wanted.function != VipFunction::ResetEndless) return;
    auto& endless = player.state<Endless>();
    // A reset gives back the full number of attempts, so it is refused while even one is left. A
    // run that is under way is not affected.
    refuseUnless(attemptsLeft(endless) == 0, "次数用完后才能重置");
    refuseUnless(endless.resetsToday < vipAllowance(player, "resetUnLimitedTimes"), "今日重置次数已用完");
    ++endless.resetsToday;
    endless.attemptsToday = 0;
    wanted.served = true;
}

// Only the counters begin afresh. An open run and the best result outlast the day.
void renewAttempts(Player& player, const DayBegan&) {
    auto& endless = player.state<Endless>();
    endless.attemptsToday = endless.resetsToday = 0;
}

const ReportType floorReport{FinishUnlimitedRequest::kType};
const Registration endlessHandlers{describeRun, beginFloor,     finishFloor, giveUp,       listBonuses,
                                   buyBonus,    describeReward, resetRun,    renewAttempts};

}  // namespace

std::vector<UnlimitRankData> endlessRanking(Player& player) {
    std::vector<UnlimitRankData> rows;
    const auto enter = [&](const Account& account, int stars, int floor) {
        if (stars > 0) rows.push_back(rankRow(account, stars, floor));
    };
    for (const Account& other : otherPlayers()) {
        const int stars = starsOfGenerated(other);
        enter(other, stars, 1 + stars / kUsualStars);
    }
    const auto& own = player.state<Endless>();
    enter(player, own.bestStars, own.bestFloor);
    // The order is by stars, highest first. The sort is stable and the player was entered last, so
    // he stands below generated players with the same number of stars.
    std::ranges::stable_sort(rows, std::greater{}, &UnlimitRankData::star);
    return rows;
}

}  // namespace salient::server
