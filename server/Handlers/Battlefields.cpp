// The battlefield race. The server fights both sides' battles at the entry, and the client plays the player's back.

#include <algorithm>
#include <map>
#include <numeric>
#include <ranges>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Bg.h"
#include "common/Rules/LineUp.h"
#include "common/Rules/Terms.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Mercenaries.h"
#include "server/Game/OtherPlayers.h"

namespace salient::server {
namespace {

constexpr int kMillisecondsPerRound = 8000;
constexpr int kSure = 100;
/// Of so many whose strength is nearest to the player's, the opponent is one of those who come next before and behind
/// him on that field. Who sends his best troops then wins a little more than every other race.
constexpr std::ptrdiff_t kNeighbours = 24;
constexpr std::ptrdiff_t kFasterRivals = 3;
constexpr std::ptrdiff_t kSlowerRivals = 4;

struct Match {
    int field = 0;
    Id opponent;
    FIELDS(field, opponent)
};

struct Races {
    static constexpr std::string_view kKey = "races";
    int runsToday = 0;
    bool wasReset = false;  ///< Today.
    std::vector<Match> matches;
    FIELDS(runsToday, wasReset, matches)
};

const Row& fieldRow(std::optional<int> field) {
    return found(DataManager::getDataItem("BattleGroundTemp", "bGTempID", given(field)));
}

const Account* opponentOn(Player& player, int field) {
    const Match* match = findBy(player.state<Races>().matches, &Match::field, field);
    return match ? findOtherPlayer(match->opponent) : nullptr;
}

/// The fight value of the troops that race: the first of the line-up.
int racingStrength(const Account& racer) {
    int strength = 0;
    for (const FormationGridSnap& slot : racer.formation | std::views::take(LineUp::kUnitsOnAMap)) {
        strength += racer.findSoldier(slot.soldierID)->fightValue;
    }
    return strength;
}

BgRacerSnap introduce(const Account& racer) {
    return {racer.record.name, racingStrength(racer)};
}

/// The account with only the troops that race, and their fight value. A hired card takes its slot if that is free, and
/// else the highest free.
Account racerOf(Account account, const std::optional<SoldierSnap>& hired = {}, int serial = 0) {
    const int most = LineUp::ownUnitsOnAMap(hired.has_value());
    if (std::ssize(account.formation) > most) account.formation.resize(most);
    account.fightValue = racingStrength(account);
    if (!hired) return account;
    const auto isFree = [&](int slot) {
        return slotOfSerial(slot) && !findBy(account.formation, &FormationGridSnap::serial, slot);
    };
    if (!isFree(serial)) serial = serialOf(Slot::s9);
    while (!isFree(serial)) --serial;
    account.soldiers.push_back(*hired);
    account.formation.push_back({.serial = static_cast<Byte>(serial), .soldierID = hired->soldierID});
    account.fightValue += hired->fightValue;
    return account;
}

BgSnap race(const Account& racer, const std::vector<int>& bosses, base::Random& random) {
    BgSnap side{.playerID = racer.record.playerID,
                .name = racer.record.name,
                .level = racer.record.level,
                .fight = racer.fightValue};
    for (int boss : bosses) {
        const Dice dice = diceOf(random);
        BattleResult battle = simulateBattle(battleSideOf(racer), stageSide(boss, dice), dice);
        side.videos.push_back(std::move(battle.record));
        side.battleResults.push_back(battle.winner == Side::Left);
        side.bossTimeMss.push_back(static_cast<int>(battle.duration * kMillisecondsPerRound));
    }
    return side;
}

bool hasBeatenAll(const BgSnap& side) {
    return std::ranges::count(side.battleResults, 0) == 0;
}

int timeOf(const BgSnap& side) {
    return std::accumulate(side.bossTimeMss.begin(), side.bossTimeMss.end(), 0);
}

/// How long an army takes on a field, on an average of several runs. A defeat counts as longer than any win.
int trialTime(const Account& racer, const std::vector<int>& bosses) {
    constexpr int kRuns = 4;
    constexpr int kDefeat = 1'000'000;
    base::Random random(1);  // not the player's, so that an army's time is always the same
    int sum = 0;
    for (int run = 0; run < kRuns; ++run) {
        const BgSnap side = race(racerOf(racer), bosses, random);
        sum += hasBeatenAll(side) ? timeOf(side) : kDefeat;
    }
    return sum / kRuns;
}

/// Those whom the player may meet on a field. Their strength alone would not do: of two armies with the same, one is
/// much faster, by its kinds of troops and its commander's skills.
std::vector<const Account*> rivalsOf(const Account& player, const Row& field) {
    thread_local std::map<std::pair<const Account*, int>, int> known;  // by field: generated players never change
    const int fieldID = field.integer("bGTempID");
    const std::vector<int> bosses = field.integers("bosses");
    const std::vector<Account> armies = bestArmies(player, LineUp::kUnitsOnAMap);
    std::vector<int> times;
    for (const Account& army : armies) times.push_back(trialTime(army, bosses));
    const auto best = std::ranges::min_element(times);
    const int time = *best;
    const int strength = armies[static_cast<std::size_t>(best - times.begin())].fightValue;

    std::vector<std::pair<int, const Account*>> others;
    for (const Account* other : nearestPlayers(kNeighbours, racingStrength, strength)) {
        const auto [entry, isNew] = known.try_emplace({other, fieldID});
        if (isNew) entry->second = trialTime(*other, bosses);
        others.emplace_back(entry->second, other);
    }
    std::ranges::stable_sort(others, {}, &std::pair<int, const Account*>::first);  // of equals, the nearest first
    const auto faster = std::ranges::count_if(others, [=](const auto& other) { return other.first < time; });
    const auto first =
        std::clamp<std::ptrdiff_t>(faster - kFasterRivals, 0, kNeighbours - kFasterRivals - kSlowerRivals);
    std::vector<const Account*> rivals;
    for (std::ptrdiff_t i = first; i < first + kFasterRivals + kSlowerRivals; ++i) rivals.push_back(others[i].second);
    return rivals;
}

/// Granted at once, since the client may never report the race's end.
void reward(Player& player, const Row& field, EnterBgRequest::Reply& result) {
    if (!hasBeatenAll(*result.a)) return;
    for (const std::string& entry : Tool::stringSplit(field.text("winReward"), '|')) {
        const std::vector<int> parts = Tool::splitIntegers(entry, ',');
        const int chance = parts.at(2);
        if (chance < kSure && (!result.isWin || player.random().between(1, kSure) > chance)) continue;
        grant(player, goods(parts[0], parts[1]));
        result.ids.push_back(parts[0]);
        result.counts.push_back(parts[1]);
    }
}

BgTimesRequest::Reply countRuns(Player& player, const BgTimesRequest&) {
    return {.remainTimes = std::max(0, Terms::kRacesPerDay - player.state<Races>().runsToday)};
}

OpenBgRequest::Reply describeField(Player& player, const OpenBgRequest& request) {
    const int field = fieldRow(request.bgTempID).integer("bGTempID");
    OpenBgRequest::Reply reply{.self = introduce(player)};
    if (const Account* opponent = opponentOn(player, field)) reply.vs = introduce(*opponent);
    return reply;
}

/// An opponent stays until the race, or players would look for an easy one.
GetVsRequest::Reply matchOpponent(Player& player, const GetVsRequest& request) {
    const Row& row = fieldRow(request.bgTempID);
    const int field = row.integer("bGTempID");
    if (const Account* opponent = opponentOn(player, field)) return {.vs = introduce(*opponent)};
    const auto rivals = rivalsOf(player, row);
    const Account& opponent = *player.random().pick(rivals);
    player.state<Races>().matches.push_back({field, opponent.record.playerID});
    return {.vs = introduce(opponent)};
}

EnterBgRequest::Reply enterRace(Player& player, const EnterBgRequest& request) {
    requireOpen(player, OpenControl::func::zhanchang);
    const Row& field = fieldRow(request.bgTempID);
    auto& races = player.state<Races>();
    refuseUnless(player.record.level < field.integer("limitLevel"), "你的等级已超过该战场的限制");
    refuseUnless(races.runsToday < Terms::kRacesPerDay, "今日战场次数已用完");
    refuseUnless(countOf(player, goods(Constant::kRaceTicketID, 1)) > 0, "战场通行证不足");
    const Account& opponent = found(opponentOn(player, *request.bgTempID), "请先匹配对手");

    take(player, goods(Constant::kRaceTicketID, 1));
    ++races.runsToday;
    std::erase_if(races.matches, [&](const Match& match) { return match.field == *request.bgTempID; });
    std::optional<SoldierSnap> hired;
    if (request.employID && *request.employID != Id{}) hired = takeHired(player, *request.employID);

    const std::vector<int> bosses = field.integers("bosses");
    EnterBgRequest::Reply result;
    result.a = race(racerOf(player, hired, request.position.value_or(0)), bosses, player.random());
    result.b = race(racerOf(opponent), bosses, player.random());
    const bool isFaster = timeOf(*result.a) <= timeOf(*result.b);
    result.isWin = hasBeatenAll(*result.a) && (isFaster || !hasBeatenAll(*result.b));
    reward(player, field, result);
    player.announce(DeedDone{Deed::Race});
    if (result.isWin) player.announce(DeedDone{Deed::WinRace});
    return result;
}

/// Everything has been settled at the entry.
void finishRace(Player&, const FinishBgRequest&) {}

BgResetTimesRequest::Reply resetRuns(Player& player, const BgResetTimesRequest&) {
    auto& races = player.state<Races>();
    refuseUnless(races.runsToday >= Terms::kRacesPerDay, "次数用完后才能重置");
    refuseUnless(!races.wasReset, "今天已经重置过了");
    races.wasReset = true;
    races.runsToday = 0;
    return {.result = 1};
}

void renewRuns(Player& player, const DayBegan&) {
    player.state<Races>().runsToday = 0;
    player.state<Races>().wasReset = false;
}

const Registration battlefieldsHandlers{countRuns,  describeField, matchOpponent, enterRace,
                                        finishRace, resetRuns,     renewRuns};

}  // namespace
}  // namespace salient::server
