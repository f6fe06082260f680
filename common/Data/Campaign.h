#pragma once

#include <array>
#include <vector>

#include "common/Data/Award.h"

// The campaign's codes, and the readings of its tables that client and server must agree on.

namespace salient {

/// The `guanKaDiff` of a stage.
enum class Difficulty { Normal = 1, Elite = 2, Boss = 3 };

/// The `mapType` of a stage. Those not named are tactical maps too.
enum class StageKind { Plain = 1, Battle = 4, GreatBattle = 6, FieldBattle = 7 };

/// What waits at a marker on a chapter's map.
enum class MapEvent { Encounter = 4, Investigation = 8, FieldBattle = 16 };

/// The `buffType` of a bonus on what stages pay.
enum class StageBuff { Experience = 1, Coins = 2 };

namespace Campaign {

inline constexpr int kSweepTicket = 9107;
inline constexpr int kBossTicket = 9108;

/// The item row that draws the coins among a stage's rewards.
inline constexpr int kCoinsItem = 2;
/// The cards that a win lays out, of which the player gets one.
inline constexpr int kLuckyCards = 3;

/// The stars that open a chapter's copper, silver and gold chest.
inline constexpr std::array kChestStars{12, 24, 36};

/// What a chapter's chest of so many stars holds; nothing if it has no such chest. The older screens have chests of 6
/// and 18 stars too.
std::vector<Award> chestAwards(int chapterID, int stars);

/// What beating an army of that level in an encounter brings.
std::vector<Award> encounterAwards(int level);

/// What a field battle won with 1 to 3 stars brings.
std::vector<Award> fieldBattleAwards(int stars);

/// The diamonds that end a sweep's cool-down with so many milliseconds left.
int sweepCoolDownPrice(std::int64_t leftMs);

}  // namespace Campaign
}  // namespace salient
