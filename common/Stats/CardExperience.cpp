#include "common/Stats/CardExperience.h"

#include "common/Data/DataManager.h"

namespace salient {
namespace {

/// What leads from a level to the next; 0 for a level that the template does not have.
int expOfLevel(int tempID, int level) {
    const Row* row = DataManager::getLevel(tempID, level);
    return row ? row->integer("exp") : 0;
}

}  // namespace

int devouredExp(const SoldierSnap& card) {
    int exp = DataManager::requireItem("SoldierTemp", "tempID", card.tempID).integer("valueExp") + card.exp;
    for (int level = 1; level < card.level; ++level) exp += expOfLevel(card.tempID, level);
    return exp;
}

LevelProgress progressWith(const SoldierSnap& card, int exp) {
    LevelProgress progress{card.level, card.exp + exp, expOfLevel(card.tempID, card.level)};
    while (progress.need > 0 && progress.need <= progress.exp) {
        const Row* next = DataManager::getLevel(card.tempID, progress.level + 1);
        if (!next) {
            progress.exp = progress.need;
            break;
        }
        progress.exp -= progress.need;
        progress.need = next->integer("exp");
        ++progress.level;
    }
    return progress;
}

}  // namespace salient
