#pragma once

#include "common/Data/Row.h"

namespace salient {

/// The special attack that a troop's arm deals.
struct SpecialAttack {
    const char* kind;    ///< Such as "穿刺", which a screen follows by "攻击" or "伤害".
    const char* column;  ///< Of `SoldierLevelProperty`.

    /// Throws when a `SoldierTemp` row names none.
    static const SpecialAttack& of(const Row& troop);
};

}  // namespace salient
