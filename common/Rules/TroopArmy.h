#pragma once

#include <map>
#include <string_view>
#include <vector>

#include "common/Rules/Combatant.h"
#include "common/Rules/Dice.h"

namespace salient {

/// What an enemy army of troops is drawn from.
struct TroopArmyPlan {
    std::vector<Occupation> occupations;  ///< One unit for each.
    std::string_view odds;                ///< Qualities with their weights, such as "1,61|2,40".
    MainStats percent;                    ///< The share of a troop's stats that a unit has.
    int level = 1;
};

/// What waits on a floor of the endless challenge for a player of that level. Difficulties count from 1 to 3.
TroopArmyPlan endlessEnemy(int floor, int difficulty, int playerLevel);

/// Draws an army from the troops of `ShuJuKu`. Each occupation rolls from 0 to 100, so weights of less than 101 may
/// leave it out; the others close up from the first slot.
std::map<Slot, UnitSpec> rollTroopArmy(const TroopArmyPlan& plan, const Dice& dice = rulesDice());

}  // namespace salient
