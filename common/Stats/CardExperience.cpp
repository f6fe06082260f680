/*
 * Looks up what levels cost and sums or spends card experience by those costs.
 */
#include "common/Stats/CardExperience.h"

#include "common/Data/DataManager.h"

namespace salient {

int troopExp(int tempID, int level) {
    return DataManager::requireItem("SoldierLevelProperty", "soldierTempID", tempID, "level", level).integer("exp");
}

int commanderExp(int tempID, int level) {
    return DataManager::requireItem("ZhiHuiGuanLevelProperty", "leaderTempID", tempID, "level", level).integer("exp");
}

int devouredExp(const SoldierSnap& card) {
    int exp = DataManager::requireItem("SoldierTemp", "tempID", card.tempID).integer("valueExp") + card.exp;
    // Stops below the card's level, whose partial progress is already in `card.exp`: a card at
    // level 3 adds the costs of levels 1 and 2.
    for (int level = 1; level < card.level; ++level) exp += troopExp(card.tempID, level);
    return exp;
}

LevelProgress progressWith(const SoldierSnap& card, int exp) {
    const Rows& levels = DataManager::getDataInsertTable("SoldierLevelProperty", "soldierTempID", card.tempID);
    const auto needOf = [&](int level) { return troopExp(card.tempID, level); };
    LevelProgress progress{card.level, card.exp};
    // The last row's level is the ceiling, so the rows must come in rising order. `climb` changes
    // `progress` in place, and `need` is read afterwards for the level reached.
    climb(progress.level, progress.exp, exp, levels.back()->integer("level"), FullBar::Rises, needOf);
    progress.need = needOf(progress.level);
    return progress;
}

}  // namespace salient
