/*
 * Finds and keeps the opponents that a player can rob, and turns a chosen one into an army for
 * battle. drawTargets stores two player snapshots and three computer armies in the player's state;
 * targetAt later reads one back by place, and sideOf builds its battle side. A computer army is
 * kept whole in its snapshot, while a player is looked up again at battle time. Live points are
 * brought up to date whenever they are asked for.
 */
#include "server/Game/Robberies.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "server/Game/Army.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Purchases.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

constexpr std::size_t kPlayers = 2;
constexpr std::size_t kPlayerChoice = 8;
constexpr int kLeader = 90;

/// A computer army: its name, its avatar, and its strength in per cent of the player's or of his level's.
struct Garrison {
    std::string_view name;
    int face;
    int percent;
    int percentForBeginner;
};
// Listed from the strongest down, because drawTargets appends them in this order without sorting.
constexpr Garrison kGarrisons[] = {{"黑鸦装甲连", 12, 85, 50}, {"黑鸦运输队", 9, 65, 40}, {"黑鸦留守处", 11, 45, 30}};

/// The kinds of `MonsterTemp` that stand in each column, from the front.
constexpr int kKinds[][2] = {{511, 512}, {501, 502}, {521, 522}};
// Two digits are the most that monsterOf has room for: kind 511 at level 99 is 511990, but level
// 100 would give 512000, an id of kind 512.
constexpr int kHighestMonsterLevel = 99;

int monsterOf(int kind, int level) {
    return kind * 1000 + level * 10;
}

int strengthOf(const std::vector<int>& kinds, int level) {
    int strength = 0;
    for (const int kind : kinds) {
        strength += DataManager::requireItem("MonsterTemp", "tempID", monsterOf(kind, level)).integer("abilityToFight");
    }
    return strength;
}

// Carries no formation. The fight value is the one at the time of drawing, and may differ from
// that of the army sideOf fetches later.
PlayerVsSnap snapOf(const Account& other) {
    return {.fighterID = other.record.playerID,
            .level = other.record.level,
            .headIcon = other.record.headIcon,
            .fight = other.fightValue,
            .playerName = other.record.name};
}

/// As many units as the player can field. They are below his level, and fewer if he is weak for it.
PlayerVsSnap garrison(Player& player, const Garrison& plan, bool beginner) {
    std::vector<int> kinds;
    // The columns are filled in turn, so the fourth unit stands in the first column again, each
    // with a random choice from its column's kinds.
    for (int i = 0; i < openSlots(player); ++i) kinds.push_back(player.random().pick(kKinds[i % std::size(kKinds)]));
    const int percent = beginner ? plan.percentForBeginner : plan.percent;
    int level = std::min(player.record.level, kHighestMonsterLevel);
    // The weaker of the player's full strength and these monsters at his level sets the limit:
    // 1200 against 1000 at 85 per cent gives 850. The level falls until the army fits; only at
    // level 1 are units dropped, from the back, and the last one stays even if it is still too
    // strong.
    const int most = std::min(fullStrength(player), strengthOf(kinds, level)) * percent / 100;
    while (level > 1 && strengthOf(kinds, level) > most) --level;
    while (kinds.size() > 1 && strengthOf(kinds, level) > most) kinds.pop_back();

    const Row& leader = DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", kLeader);
    PlayerVsSnap snap{.isNpc = true,
                      .leaderName = leader.text("name"),
                      .level = player.record.level,
                      .jieDuan = 1,
                      .leaderTempID = kLeader,
                      .camp = leader.integer("camp"),
                      .headIcon = fmt::format("res/not_package/player_avatar/{}.png", plan.face),
                      .fight = strengthOf(kinds, level),
                      .playerName = std::string(plan.name)};
    for (const int kind : kinds) snap.formations.push_back(monsterOf(kind, level));
    // Pads the free slots with 0, which sideOf reads as empty; its lookup needs an entry for every
    // slot.
    snap.formations.resize(kSlots.size());
    return snap;
}

}  // namespace

// Adds the recovered points to the saved state and returns a reference to it, so a caller can
// change the points directly.
int& livePointsOf(Player& player) {
    RobberyState& state = player.state<RobberyState>();
    const Row& settings = *DataManager::getTempData("DuoBaoTemp").front();
    // Seconds per point: 30 minutes for 1 point give 1800.
    const int interval = 60 * settings.integer("recoverLiveValueMin") / settings.integer("recoverLiveValue");
    // Never negative, even if the points exceed the allowance, because pointsRecovered clamps
    // between 0 and this.
    const int room = std::max(0, vipAllowance(player, "vipAddVitality") - state.livePoints);
    return state.livePoints += pointsRecovered(state.recoversSince, interval, room);
}

void drawTargets(Player& player, int splitTempID, bool beginner) {
    auto players = nearestPlayers(kPlayerChoice, &Account::fightValue, fullStrength(player));
    // Shuffling before the cut makes the two a random choice among the candidates instead of
    // always the nearest.
    player.random().shuffle(players);
    players.resize(kPlayers);
    std::ranges::sort(players, std::greater{}, &Account::fightValue);

    RobberyTargets& targets = player.state<RobberyTargets>();
    targets = {.splitTempID = splitTempID};
    for (const Account* other : players) targets.opponents.push_back(snapOf(*other));
    for (const Garrison& plan : kGarrisons) targets.opponents.push_back(garrison(player, plan, beginner));
    int tier = 0;
    // The flags "1" to "5" match the places that targetAt accepts.
    for (PlayerVsSnap& target : targets.opponents) target.extFlag = std::to_string(++tier);
}

const PlayerVsSnap& targetAt(Player& player, int splitTempID, int place) {
    const RobberyTargets& targets = player.state<RobberyTargets>();
    // Before the first draw the list is empty, so every place is refused. The returned reference
    // points into the player's state and does not outlast the next draw.
    refuseUnless(targets.splitTempID == splitTempID && place >= 1 && place <= std::ssize(targets.opponents),
                 "对手已经离开，请更换对手");
    return targets.opponents[place - 1];
}

BattleSide sideOf(const PlayerVsSnap& target) {
    if (!target.isNpc) return battleSideOf(found(findOtherPlayer(target.fighterID)));
    BattleSide side;
    side.name = target.playerName;
    side.level = target.level;
    side.fightValue = target.fight;
    side.commander = target.leaderTempID;
    for (const Slot slot : kSlots) {
        const int monster = target.formations.at(serialOf(slot) - 1);
        if (monster != 0) side.army[slot] = UnitSpec{.id = monster, .isMonster = true};
    }
    return side;
}

}  // namespace salient::server
