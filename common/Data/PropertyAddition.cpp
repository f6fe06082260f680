/*
 * Maps two outside namings of an attribute onto the fields of one struct: codes through a switch,
 * and template column names through a table of member pointers. The two sets differ: heal and
 * sunnyDay have a code but no column, and moveSpeed, attachGoods, ignoringDefense and
 * damageReduction have neither. An unknown code yields null, an unknown name throws.
 */
#include "common/Data/PropertyAddition.h"

#include <algorithm>

#include "base/Error.h"

namespace salient {
namespace {

// Member pointers rather than addresses let one table serve both the const and the mutable
// column(). The names are compared exactly, so unlike column names in a Row they are
// case-sensitive here.
constexpr std::pair<std::string_view, double PropertyAddition::*> kColumns[] = {
    {"hpMax", &PropertyAddition::hpMax},
    {"physicAttack", &PropertyAddition::physicAttack},
    {"physicDefense", &PropertyAddition::physicDefense},
    {"attackSpeed", &PropertyAddition::attackSpeed},
    {"hit", &PropertyAddition::hit},
    {"dodge", &PropertyAddition::dodge},
    {"criticalGaiLv", &PropertyAddition::criticalGaiLv},
    {"DefenseCrit", &PropertyAddition::DefenseCrit},
    {"criticalBeiLv", &PropertyAddition::criticalBeiLv},
    {"shock", &PropertyAddition::shock},
    {"puncture", &PropertyAddition::puncture},
    {"explosion", &PropertyAddition::explosion},
    {"shockDefense", &PropertyAddition::shockDefense},
    {"punctureDefense", &PropertyAddition::punctureDefense},
    {"explosionDefense", &PropertyAddition::explosionDefense},
    {"attachOil", &PropertyAddition::attachOil},
    {"plain", &PropertyAddition::plain},
    {"mountain", &PropertyAddition::mountain},
    {"thetown", &PropertyAddition::thetown},
    {"rainyDay", &PropertyAddition::rainyDay},
    {"snowyDay", &PropertyAddition::snowyDay},
};

}  // namespace

// The result is filled by position, so the sums must stay in the order in which MainStats declares
// its fields.
MainStats operator+(const MainStats& left, const MainStats& right) {
    return {left.hpMax + right.hpMax, left.physicAttack + right.physicAttack, left.physicDefense + right.physicDefense,
            left.attackSpeed + right.attackSpeed};
}

// The pointer leads into this object, so a caller can add to the attribute in place, after testing
// for null.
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

// Throwing turns a misspelt column into an error at once, where a default would silently lose the
// bonus.
double PropertyAddition::*PropertyAddition::fieldOfColumn(std::string_view name) {
    const auto* found = std::ranges::find(kColumns, name, [](const auto& column) { return column.first; });
    base::require(found != std::end(kColumns), "no attribute has the column {}", name);
    return found->second;
}

}  // namespace salient
