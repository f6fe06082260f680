#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Award.h"
#include "common/Data/Id.h"
#include "common/Rules/Combatant.h"
#include "common/Rules/HitRecord.h"

namespace salient {

/// How to make a unit: which one (see `UnitSpec`), how it looks, and what its host wants to read back from it.
struct RoleArgs : UnitSpec {
    /// One of a player's cards (see `UnitSpec::ofCard`), with its id.
    static RoleArgs ofCard(const SoldierSnap& card);

    double configScale = 100;  ///< Percent.
    double extraFightScale = 1;
    std::string configColor{};  ///< "red,green,blue": the unit pulses in it. Empty or white for none.
    std::string skin{};
    bool isFightHelperBoss = false;  ///< The monster of the opening battle, which has a rig of its own.

    bool isrecord = false;  ///< It plays back a battle record, and dies when the record says so.
    bool isTaopao = false;  ///< A runaway monster, which leaves after `taopaoRound` rounds.
    int taopaoRound = 0;

    // Only kept, for the host.
    Id soldierID{};
    Id localId{};
    bool isEm = false;
    std::string name{};
    std::optional<Award> dropItem{};
    std::optional<int> dropGold{};
};

/// One shot or one use of the skill. A menu passes it empty.
struct AttackArgs {
    /// Handed back in every `HitRecord`.
    std::vector<HitTarget> target{};
    /// Runs when the attack's animation completes, unless a newer attack has replaced it.
    std::function<void()> callback{};
    bool isConverge = false;
    /// A shot is one of several batches, counted from 1. A skill is always one of one.
    int curTargetsBatch = 1;
    int allTargetsBatch = 1;

    // For skills only.
    std::vector<Vec2> targetPos{};  ///< Where projectiles fly: one for each target, in the effect layer's space.
    Ref<Node> effectlayer{};        ///< Holds the projectiles; the unit's parent when absent.
    Ref<Node> fullScreenLayer{};    ///< The half of the battlefield that a release effect plays on.
    Side fullScreenSide = Side::Right;
};

struct LandingArgs {
    bool isrun = false;  ///< Whether it runs on after landing.
    std::function<void()> callback{};
};

}  // namespace salient
