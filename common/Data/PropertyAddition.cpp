#include "common/Data/PropertyAddition.h"

namespace salient {

MainStats operator+(const MainStats& left, const MainStats& right) {
    return {left.hpMax + right.hpMax, left.physicAttack + right.physicAttack, left.physicDefense + right.physicDefense,
            left.attackSpeed + right.attackSpeed};
}

double* PropertyAddition::field(Constant::CardProperty code) {
    using enum Constant::CardProperty;
    switch (code) {
        case HP: return &hpMax;
        case PHYSIC_ATTACK: return &physicAttack;
        case PHYSIC_DEFENSE: return &physicDefense;
        case ATTACK_SPEED: return &attackSpeed;
        case HEAL: return &heal;
        case CRITICAL: return &criticalGaiLv;
        case DEFENSE_CRITICAL: return &DefenseCrit;
        case CRITICAL_TIMES: return &criticalBeiLv;
        case HIT: return &hit;
        case DODGE: return &dodge;
        case OIL: return &attachOil;
        case PLAIN: return &plain;
        case MOUNT: return &mountain;
        case TOWN: return &thetown;
        case SUNNY: return &sunnyDay;
        case RAIN: return &rainyDay;
        case SNOW: return &snowyDay;
        case SHOCK_ATTACK: return &shock;
        case PUNCTURE_ATTACK: return &puncture;
        case EXPLOSION_ATTACK: return &explosion;
        case SHOCK_DEFENSE: return &shockDefense;
        case PUNCTURE_DEFENSE: return &punctureDefense;
        case EXPLOSION_DEFENSE: return &explosionDefense;
        default: return nullptr;
    }
}

}  // namespace salient
