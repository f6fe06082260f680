#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "common/Rules/Dice.h"
#include "common/Rules/Slot.h"

namespace salient {

struct Combatant;

/// The pattern of an attack or a skill, by its code in `actionWay` and `battleEffectRange`. An unknown code acts as
/// `Front`.
enum class AttackMode {
    Front = 101,      ///< One unit of the front-most column, in the attacker's row if possible.
    Back = 102,       ///< The same in the back-most column.
    PierceTwo = 201,  ///< `Front`, and the unit directly behind it.
    PierceRow = 202,  ///< `Front`, and all units behind it.
    Cross = 203,      ///< One unit, of the middle column if possible, and its neighbours.
    FrontColumn = 301,
    BackColumn = 302,
    FrontTwoColumns = 303,
    BackTwoColumns = 304,
    Everyone = 305,  ///< All nine slots, occupied or not.
    Self = 401,
    WeakestAlly = 402,  ///< By the fraction of its HP left.
    AllAllies = 403,    ///< All nine slots, occupied or not.
    AlliedTanks = 404,
    AlliedInfantry = 405,
    AlliedArtillery = 406,
    AlliedFrontColumn = 407,
    AlliedMiddleColumn = 408,
    AlliedBackColumn = 409,
    EnemyTanks = 504,
    EnemyInfantry = 505,
    EnemyArtillery = 506,
};

/// Whether a pattern names slots of the acting side, as heals and buffs do.
constexpr bool isHealSkill(AttackMode mode) {
    return mode >= AttackMode::Self && mode <= AttackMode::AlliedBackColumn;
}

/// A slot that an attack reaches, and the fraction of its effect that arrives there.
struct TargetEntry {
    Slot pos = Slot::s1;
    double damageRate = 1;

    bool operator==(const TargetEntry&) const = default;
};

/// A live view of both armies: the unit that stands at a place at this moment, or null.
using Armies = std::function<const Combatant*(Place)>;

/// Turns attack patterns into target slots.
class FightAttackMode {
public:
    explicit FightAttackMode(Armies armies);

    /// A resolver for range previews: no own units, and an enemy of no class in every slot.
    static FightAttackMode preview();

    /// The slots reached, in the order they are hit. They lie on the acting side when `isHealSkill(mode)`, else on the
    /// other one. A commander has no slot.
    std::vector<TargetEntry> getTargetsByAttackMode(AttackMode mode, std::optional<Slot> from,
                                                    Side acting = Side::Left) const;

    // Selectors that no pattern uses.

    /// Every unit of the first row from the top that has any.
    std::vector<TargetEntry> getOneRowTarget(Side side) const;
    /// The units of the first of three pairs, s1 and s2, s3 and s4, s5 and s6, that has any; the second of it first.
    std::vector<Slot> getOneRowTargetFar(Side side) const;
    /// So many different slots of the first six, occupied or not.
    static std::vector<Slot> getRandomTarget(int count, const Dice& dice);

private:
    Armies armies_;
};

}  // namespace salient
