#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/Com/Army.h"
#include "client/Com/Routes/Endless.h"
#include "client/Com/Routes/Result.h"
#include "common/Protocol/BattleRecord.h"
#include "common/Rules/Combatant.h"

namespace salient {

/// Which battle to fight or to play back, and what its result screen will need. The arguments tell the result's mode
/// too, so a way into a battle sets none of `runState`.
///
///     Routes::battleScene({.bossID = boss, .guankaID = stage, .playCard = Tool::createPlayerCard()});
///     Routes::battleScene({.mode = Constant::FightMode::JINGJICHANG, .isrecord = true, .recordjson = reply.vobj});
struct FightArgs {
    /// Absent means a stage for a simulated battle, and a boss of the battlefield race for a record.
    std::optional<Constant::FightMode> mode{};
    std::optional<int> bossID{};    ///< The enemy of a stage or a daily copy, in `GuanKaBOSS`.
    std::optional<int> guankaID{};  ///< The stage,
    std::optional<int> copyID{};    ///< or else the daily copy.
    /// Pushed over a tactical map, whose run goes on.
    bool isOnMap = false;

    // A battle that the client simulates.
    std::optional<PlayCard> playCard{};
    std::optional<std::map<Slot, UnitSpec>> rightCard{};  ///< The enemy of the endless challenge.
    std::optional<WuxianInfo> wuxianInfo{};

    // A battle that is played back.
    bool isrecord = false;
    std::optional<VObj> recordjson{};
    /// The opening battle of a new player, which has a stored record and ends in the creation of his role.
    bool isFightHelper = false;
    FightOutcome isWin = FightOutcome::Unknown;  ///< Holds if the record has no end order.
    std::optional<std::string> history{};        ///< Of an arena challenge.
    std::vector<Award> itemid{};                 ///< The awards of an encounter.
    BattleSnap battleData{};                     ///< Of a guild's boss copy,
    std::string bossName{};                      ///< and its boss.
    Robbery robbery{};
};

namespace Routes {

/// The scene of a battle, to be pushed or to replace the running one. What is being played begins with it, unless the
/// battle belongs to a tactical map. Throws when the arguments lack what their mode needs.
std::unique_ptr<Scene> battleScene(FightArgs args);

}  // namespace Routes
}  // namespace salient
