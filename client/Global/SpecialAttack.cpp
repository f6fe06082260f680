/*
 * Picks one of three fixed descriptions by a troop's `damageType`. They are static, so the
 * returned reference may be kept for the whole run.
 */
#include "client/Global/SpecialAttack.h"

#include "base/Error.h"
#include "common/Data/Codes.h"

namespace salient {

const SpecialAttack& SpecialAttack::of(const Row& troop) {
    static constexpr SpecialAttack kShock{"震荡", "shock"};
    static constexpr SpecialAttack kPuncture{"穿刺", "puncture"};
    static constexpr SpecialAttack kExplosion{"爆炸", "explosion"};
    const Constant::CardProperty type{troop.integer("damageType")};
    if (type == Constant::CardProperty::SHOCK_ATTACK) return kShock;
    if (type == Constant::CardProperty::PUNCTURE_ATTACK) return kPuncture;
    // Shock and puncture have returned by now, so anything but an explosion fails here.
    base::require(type == Constant::CardProperty::EXPLOSION_ATTACK, "troop {} has no special attack",
                  troop.text("tempID"));
    return kExplosion;
}

}  // namespace salient
