/*
 * Reads the table rows behind a troop card and turns them into short texts. The level text builds
 * on levelCap(), which takes "maxLevel" from the row that stageRow() finds by occupation and
 * stage.
 */
#include "client/Layer/Troop/TroopCards.h"

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Rules/Skill.h"

namespace salient::TroopCards {

std::string levelOfCap(const CardData& card) {
    return fmt::format("{}/{}", card.serverData.level, levelCap(card.occupation(), card.serverData.jieDuan));
}

const Row& stageRow(Occupation occupation, int jieDuan) {
    return DataManager::requireItem("SoldierJinJieTemp", "occupation", occupation, "jieDuan", jieDuan);
}

int levelCap(Occupation occupation, int jieDuan) {
    return stageRow(occupation, jieDuan).integer("maxLevel");
}

const Row& starRow(int star) {
    return DataManager::requireItem("SoldierStar", "starLevel", star);
}

std::string expOf(const SoldierSnap& card) {
    return fmt::format("{}/{}", Tool::numberFormat(card.exp), Tool::numberFormat(card.expOfUpgrade));
}

std::string beatenArm(Occupation occupation) {
    // An occupation for which checkOcc() has no answer becomes None, which ends in the default and
    // gives an empty text.
    switch (Tool::checkOcc(occupation).value_or(Occupation::None)) {
        case Occupation::Infantry: return "步兵";
        case Occupation::Tank: return "坦克";
        case Occupation::Artillery: return "炮兵";
        default: return "";
    }
}

const Row* activeSkill(const SoldierSnap& card) {
    // The first active skill in the list's order wins. The result points to the table's row, not
    // into the snapshot.
    for (const SkillSnap& known : card.skillSnapList) {
        if (isActiveSkill(known.tempID)) return DataManager::getSkill(known.tempID);
    }
    return nullptr;
}

}  // namespace salient::TroopCards
