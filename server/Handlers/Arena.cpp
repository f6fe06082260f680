// The arena. Its opponents are generated players, who hold ranks and attack the player while he is away.

#include <algorithm>
#include <ranges>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Qualifying.h"
#include "server/Game/ArenaLadder.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/DailyHours.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Moments.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Post.h"
#include "server/Game/Purchases.h"

namespace salient::server {
namespace {

constexpr int kOpponentsShown = 3;
constexpr std::size_t kTopPlaces = 10;
constexpr std::size_t kRecordsKept = 10;

// An absence of 13 hours brings attacks 6 and 12 hours after his last request; a longer one brings
// no more.
constexpr int kAttacksPerAbsence = 2;
constexpr std::int64_t kSecondsBetweenAttacks = 6 * 3600;

constexpr int kRewardHour = 21;
constexpr std::int64_t kMostRewardsMissed = 3;

constexpr int kVeteranRank = 170;  ///< Before his fights, which bring him to about 150.
constexpr int kVeteranRenown = 800;

struct Arena {
    static constexpr std::string_view kKey = "arena";
    int fights = 0;  ///< His own challenges,
    int wins = 0;
    int attemptsToday = 0;
    int bestRank = 0;          ///< 0 before the first of them.
    std::int64_t readyAt = 0;  ///< When he may challenge again. This and the next are in seconds.
    std::int64_t seenAt = 0;   ///< His last request.
    Occasions evenings;        ///< The days whose rewards have come.
    bool hasNews = false;      ///< He has been attacked since he read the log.
    FIELDS(fights, wins, attemptsToday, bestRank, readyAt, seenAt, evenings, hasNews)
};

// `line` is what the log lists; `record` plays the battle back and is sent at the challenge and on
// request.
struct ArenaBattle {
    QualifyingLogSnap line;
    VObj record;
    FIELDS(line, record)
};

struct ArenaLog {
    static constexpr std::string_view kKey = "arenaLog";
    std::vector<ArenaBattle> battles;  ///< The newest first.
    FIELDS(battles)
};

const Row& arenaSettings() {
    return *DataManager::getTempData("PaiWeiSaiTemp").at(0);
}

// The first tier whose `highRank` reaches the rank: with tiers up to 1, 10 and 50, rank 7 falls
// into the second. So the table has to run from the best rank down and cover the worst on the
// ladder.
const Row& arenaTierOf(int rank) {
    const Rows& tiers = DataManager::getTempData("PaiWeiSaiRewardTemp");
    return **std::ranges::find_if(tiers, [rank](const Row* tier) { return rank <= tier->integer("highRank"); });
}

int attemptsLeft(const Arena& arena) {
    return std::max(0, arenaSettings().integer("attempts") - arena.attemptsToday);
}

int coolDownOf(Arena& arena) {
    return static_cast<int>(waitLeft(arena.readyAt, base::Clock::now(), arenaSettings().integer("coolDown")));
}

/// Generated players keep no count of their battles. The higher one stands, the more of them he has won.
QualifyingSnap describePlace(Player& player, const ArenaPlace& place) {
    const Account& account = *findAccount(player, place.playerID);
    const TPlayer& who = account.record;
    QualifyingSnap snap{.playerID = who.playerID,
                        .name = who.name,
                        .sex = who.sex,
                        .level = who.level,
                        .fight = account.fightValue,
                        .rank = place.rank,
                        .headIcon = who.headIcon};
    if (place.playerID == player.record.playerID) {
        const Arena& arena = player.state<Arena>();
        snap.winNumber = arena.wins;
        snap.totalNumber = arena.fights;
    } else {
        // Made from level and fight value, so the numbers stay the same while these do: level 40
        // and fight value 12345 give 3 * 40 + 5 = 125 battles, of which 40 + 20 = 60 per cent are
        // won, 75.
        snap.totalNumber = 3 * who.level + account.fightValue % 20;
        snap.winNumber = snap.totalNumber * (40 + who.level / 2) / 100;
    }
    return snap;
}

GetQualifyingRequest::Reply describeArena(Player& player, const GetQualifyingRequest&) {
    requireOpen(player, OpenControl::func::sports);
    Arena& arena = player.state<Arena>();
    const ArenaLadder& ladder = ArenaLadder::of(player);
    std::vector<ArenaPlace> rivals = ladder.rivalsAbove(player.record.playerID);
    // Shuffled before the cut, so that the three are a random choice from all candidates. They are
    // not stored: challengeRival accepts anyone whom rivalsAbove still names.
    player.random().shuffle(rivals);
    rivals.resize(kOpponentsShown);

    GetQualifyingRequest::Reply reply{.rank = ladder.rankOf(player.record.playerID),
                                      .fight = player.fightValue,
                                      .leftTimes = attemptsLeft(arena),
                                      .totalTimes = arenaSettings().integer("attempts"),
                                      .cdTime = coolDownOf(arena)};
    for (const ArenaPlace& rival : rivals) reply.qualifyingSnapList.push_back(describePlace(player, rival));
    return reply;
}

QualifyingTenRankRequest::Reply listLeaders(Player& player, const QualifyingTenRankRequest&) {
    requireOpen(player, OpenControl::func::sports);
    QualifyingTenRankRequest::Reply reply;
    for (const ArenaPlace& place : ArenaLadder::of(player).places | std::views::take(kTopPlaces)) {
        reply.qualifyingSnapList.push_back(describePlace(player, place));
    }
    return reply;
}

enum class Challenger { Player, Rival };

/// Fights a battle between the player and a rival. A challenger who beats a better one takes his rank. Returns the
/// battle as it has been logged.
const ArenaBattle& fightRival(Player& player, const Account& rival, Challenger by, std::int64_t time) {
    const bool isChallenger = by == Challenger::Player;
    // The challenger always fights on the left, so a win of the left side is his, whoever he is.
    const Account& attacker = isChallenger ? player : rival;
    const Account& defender = isChallenger ? rival : player;
    BattleResult battle = simulateBattle(battleSideOf(attacker), battleSideOf(defender), diceOf(player.random()));
    const bool challengerWon = battle.winner == Side::Left;

    ArenaLadder& ladder = ArenaLadder::of(player);
    const Id self = player.record.playerID;
    const int before = ladder.rankOf(self);
    const bool stoodBelow = before > ladder.rankOf(rival.record.playerID);
    // Ranks change only when the winner is the challenger and stood lower: the player as
    // challenger with `stoodBelow` true, or the rival with it false. A defender who wins gains no
    // rank.
    if (challengerWon && stoodBelow == isChallenger) ladder.swap(self, rival.record.playerID);
    // A smaller rank is better, so going from 150 to 146 gives 4, logged as direction 1 and range
    // 4; falling to 153 gives -3, logged as 2 and 3. An unchanged rank is logged as 0 and 0.
    const int placesGained = before - ladder.rankOf(self);
    const int direction = placesGained > 0 ? 1 : 2;

    // Attacks that he suffers do not count here; passArenaTime takes `fights` above 0 as the sign
    // that he can be attacked.
    if (isChallenger) {
        Arena& arena = player.state<Arena>();
        ++arena.fights;
        arena.wins += challengerWon;
    }

    const Id id = player.newId();
    auto& battles = player.state<ArenaLog>().battles;
    // The line is told from the player's side: `type` is 1 when he won, also as the defender,
    // where a beaten challenger makes both sides of the comparison false. One ID serves the entry
    // and its replay.
    battles.insert(battles.begin(), ArenaBattle{{.tQualifyinglogID = id,
                                                 .nickName = attacker.record.name,
                                                 .rivalName = defender.record.name,
                                                 .flag = isChallenger ? 1 : 0,
                                                 .type = challengerWon == isChallenger ? 1 : 0,
                                                 .rankChange = placesGained == 0 ? 0 : direction,
                                                 .rangeNumber = std::abs(placesGained),
                                                 .createTime = time * 1000,
                                                 .cameraID = id},
                                                std::move(battle.record)});
    // Drops the oldest from the end. The minimum matters, since a plain resize to ten would fill a
    // short log with empty battles. The reference returned holds until the next battle is logged.
    battles.resize(std::min(battles.size(), kRecordsKept));
    return battles.front();
}

/// Notes a new best rank and pays for it. Empty if there is none.
std::string reachRank(Player& player, int rank) {
    int& best = player.state<Arena>().bestRank;
    // With `best` still 0 no rank would be lower and nothing would ever be paid, so challengeRival
    // sets it before the first fight.
    if (rank >= best) return "";
    const int gold = arenaTierOf(rank).integer("newBestGold");
    grant(player, diamonds(gold));
    const int before = std::exchange(best, rank);
    // From 150 to 146 this gives 150, 146, 154 and the gold, which goes by the tier of the new
    // rank, not by the places gained.
    return fmt::format("{},{},{},{}", before, rank, before + (before - rank), gold);
}

QualifyingBattleRequest::Reply challengeRival(Player& player, const QualifyingBattleRequest& request) {
    requireOpen(player, OpenControl::func::sports);
    Arena& arena = player.state<Arena>();
    refuseUnless(attemptsLeft(arena) > 0, "今日挑战次数已用完");
    refuseUnless(coolDownOf(arena) == 0, "挑战冷却中，请稍后再来");
    refuseUnless(!player.formation.empty(), "请先上阵部队");
    const Id self = player.record.playerID;
    const std::vector<ArenaPlace> rivals = ArenaLadder::of(player).rivalsAbove(self);
    // Refers into `rivals`, which has to outlive the fight. Whoever no longer stands among them is
    // refused, before the attempt is counted.
    const ArenaPlace& rival =
        found(findBy(rivals, &ArenaPlace::playerID, given(request.challengedID)), "对手的排名已经变化，请更换对手");

    ++arena.attemptsToday;
    arena.readyAt = base::Clock::now() + arenaSettings().integer("coolDown");
    if (arena.bestRank == 0) arena.bestRank = ArenaLadder::of(player).rankOf(self);
    const ArenaBattle& battle =
        fightRival(player, *findOtherPlayer(rival.playerID), Challenger::Player, base::Clock::now());
    const bool hasWon = battle.line.type == 1;

    grant(player, arenaSettings().text(hasWon ? "winReward" : "failReward"));
    player.record.renown += arenaSettings().integer(hasWon ? "winRenown" : "failRenown");
    player.announce(DeedDone{Deed::FightArena});
    if (hasWon) player.announce(DeedDone{Deed::WinArena});
    // `battle` still refers into the log, so nothing since the fight may log another. The rank is
    // read again because the fight may have changed it.
    return {.vobj = battle.record, .isWin = hasWon, .history = reachRank(player, ArenaLadder::of(player).rankOf(self))};
}

LookQualifyingLogRequest::Reply readArenaLog(Player& player, const LookQualifyingLogRequest&) {
    player.state<Arena>().hasNews = false;
    LookQualifyingLogRequest::Reply reply{.currentTime = base::Clock::nowMs()};
    for (const ArenaBattle& battle : player.state<ArenaLog>().battles) {
        reply.qualifyingLogSnapList.push_back(battle.line);
    }
    return reply;
}

LookCameraRequest::Reply replayBattle(Player& player, const LookCameraRequest& request) {
    const Id id = given(request.cameraID);
    const auto& battles = player.state<ArenaLog>().battles;
    const auto battle = std::ranges::find(battles, id, [](const ArenaBattle& battle) { return battle.line.cameraID; });
    refuseUnless(battle != battles.end(), "录像已经过期");
    return {.vobj = battle->record};
}

void clearArenaCoolDown(Player& player, const VipFunctionWanted& wanted) {
    // Both VIP listeners here hear each such event and leave those of other functions alone;
    // `served` reports that this one was handled.
    if (wanted.function != VipFunction::ClearArenaCoolDown) return;
    refuseUnless(vipAllowance(player, "clearJingji") == 1, "VIP等级不足");
    Arena& arena = player.state<Arena>();
    // Each minute begun is paid in full: 61 seconds left cost (61 + 59) / 60 = 2 minutes, and none
    // left cost nothing. It is reckoned before `readyAt` is cleared.
    const int minutesBegun = (coolDownOf(arena) + 59) / 60;
    if (minutesBegun > 0) take(player, diamonds(minutesBegun * arenaSettings().integer("clearCost")));
    arena.readyAt = 0;
    wanted.served = true;
}

void buyArenaAttempts(Player& player, const VipFunctionWanted& wanted) {
    if (wanted.function != VipFunction::BuyArenaAttempts) return;
    Arena& arena = player.state<Arena>();
    // Attempts are renewed, not added, so buying early would throw away those left.
    refuseUnless(attemptsLeft(arena) == 0, "挑战次数还没有用完");
    payForNext(player, player.state<Purchases>().arenaAttempts, "resetArenaNumber");
    arena.attemptsToday = 0;
    wanted.served = true;
}

void renewArena(Player& player, const DayBegan&) {
    player.state<Arena>().attemptsToday = 0;
}

void markArenaLog(Player& player) {
    player.push(RedPointNotify{.key = CommonRedPoint::Type::Arena});
}

/// Somebody who stands just below the player tries to take his rank.
void sufferAttack(Player& player, std::int64_t time) {
    const std::vector<ArenaPlace> rivals = ArenaLadder::of(player).rivalsBelow(player.record.playerID);
    if (rivals.empty()) return;
    fightRival(player, *findOtherPlayer(player.random().pick(rivals).playerID), Challenger::Rival, time);
    player.state<Arena>().hasNews = true;
    markArenaLog(player);
}

std::int64_t rewardTime(std::int64_t day) {
    return base::Clock::fromLocal({.day = static_cast<int>(day) + 1, .hour = kRewardHour});
}

void mailArenaReward(Player& player, std::int64_t day) {
    // The present rank is used, so a letter has to be written before any later attack is fought.
    const int rank = ArenaLadder::of(player).rankOf(player.record.playerID);
    sendMail(player, {.sender = "竞技场",
                      .title = "竞技场每日奖励",
                      .content = fmt::format("晚上九点结算时，你在竞技场排名第{}。奖励随信附上，继续加油！", rank),
                      .mailItem = arenaTierOf(rank).text("rankReward"),
                      .sendTime = 1000 * rewardTime(day)});
}

/// The evenings and the attacks that he has missed come in the order of their times: each letter tells the rank that he
/// had then.
void passArenaTime(Player& player, const TimePassed&) {
    Arena& arena = player.state<Arena>();
    const std::int64_t now = base::Clock::now();
    const std::int64_t evening = base::Clock::dayNumber(lastTimeAt(std::array{kRewardHour}));
    // Starts after the last evening noted, but at most three letters come: with evening 100 and 94
    // noted, max(94, 97) + 1 = 98, so 98, 99 and 100 are paid.
    std::int64_t nextDay = std::max(arena.evenings.before(evening), evening - kMostRewardsMissed) + 1;
    const bool takesPart =
        player.record.level >= DataManager::getOpenDate(OpenControl::func::sports)->integer("openlevel");
    // `begin` stands first so that it runs even below the opening level, and after `before`, which
    // still has to give the older evening. A day past the evening leaves the loop with nothing to
    // mail.
    if (!arena.evenings.begin(evening) || !takesPart) nextDay = evening + 1;
    const auto rewardUntil = [&](std::int64_t time) {
        for (; nextDay <= evening && rewardTime(nextDay) <= time; ++nextDay) mailArenaReward(player, nextDay);
    };

    // The old time measures the absence, and the new one starts the next, so short absences do not
    // add up to an attack.
    const std::int64_t seenAt = std::exchange(arena.seenAt, now);
    for (int i = 1; arena.fights > 0 && i <= kAttacksPerAbsence; ++i) {
        const std::int64_t time = seenAt + i * kSecondsBetweenAttacks;
        if (time > now) break;
        // Letters due before the attack go first: last seen at 20:00, he is attacked at 2:00, and
        // the letter of 21:00 still names the old rank.
        rewardUntil(time);
        sufferAttack(player, time);
    }
    rewardUntil(now);
}

void tellArenaNews(Player& player, const RedPointsWanted&) {
    if (player.state<Arena>().hasNews) markArenaLog(player);
}

/// A veteran has risen a little, and been challenged himself.
void seasonVeteran(Player& player, const VeteranPrepared&) {
    constexpr std::int64_t kHour = 3600;
    const std::int64_t now = base::Clock::now();
    ArenaLadder& ladder = ArenaLadder::of(player);
    const Id self = player.record.playerID;
    ladder.place(self, kVeteranRank);
    // The log puts each battle in front whatever its time, so the oldest has to be fought first.
    for (const int hoursAgo : {50, 27}) {
        const Id above = ladder.rivalsAbove(self).back().playerID;
        fightRival(player, *findOtherPlayer(above), Challenger::Player, now - hoursAgo * kHour);
    }
    const Id below = ladder.rivalsBelow(self).front().playerID;
    fightRival(player, *findOtherPlayer(below), Challenger::Rival, now - 5 * kHour);
    Arena& arena = player.state<Arena>();
    // Set without reachRank, so the climb pays no gold.
    arena.bestRank = ladder.rankOf(self);
    // `fights` is above 0 by now, so an old `seenAt` would let passArenaTime bring attacks at
    // once.
    arena.seenAt = now;
    player.record.renown = kVeteranRenown;
}

const Registration arenaHandlers{describeArena, listLeaders,        challengeRival,   readArenaLog,
                                 replayBattle,  clearArenaCoolDown, buyArenaAttempts, renewArena,
                                 passArenaTime, tellArenaNews,      seasonVeteran};

}  // namespace
}  // namespace salient::server
