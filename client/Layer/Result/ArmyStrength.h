#pragma once

#include <array>

namespace salient {

/// What the saved line-up and its commander amount to.
struct ArmyFigures {
    int troops = 0;
    int levels = 0;
    int stars = 0;
    int items = 0;
    int itemLevels = 0;
    int commanderRank = 0;
    int commanderItemQualities = 0;

    static ArmyFigures ofPlayer();
};

/// What a stage recommends, as `ShiBaiJieSuanTemp` has it.
struct ArmyAdvice {
    int troopsNumber = 0;
    int playerLevel = 0;  ///< Of each troop and of each item.
    int troopsStar = 0;
    int equipNumber = 0;
    int militaryRank = 0;
    int zhiHuiGuanEquip = 0;  ///< The quality of each of the commander's items.

    /// A stage without a row asks for nothing.
    static ArmyAdvice forStage(int stageID);
};

/// How far the army meets the advice, in whole per cent up to 100: the number of troops, their strength, the number of
/// items, their levels, the commander's rank and his equipment. What is not asked for is fully met.
std::array<int, 6> getDataPoint(const ArmyFigures& army, const ArmyAdvice& advice);

}  // namespace salient
