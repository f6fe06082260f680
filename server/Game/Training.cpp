/*
 * Brings an account to the state of long play by setting levels, ranks, equipment and line-up
 * straight from the data tables. setLevel has to come first, since promote, the commander's equip
 * and fieldCards read the level or the command points that it stores. Then promote grants the
 * skill points that trainSkills spends. Cards go by a level of their own, which addTrainedSoldier
 * sets and their equip reads.
 */
#include "server/Game/Training.h"

#include <algorithm>
#include <array>

#include "common/Data/DataManager.h"
#include "common/Data/FunctionID.h"
#include "common/Stats/CommanderEquipment.h"
#include "common/Stats/CommanderRow.h"
#include "server/Frame/Refusal.h"
#include "server/Game/Army.h"
#include "server/Game/Items.h"

namespace salient::server {
namespace {

// With 7 levels beyond the opening level a commander wears 1 + 7 / 3 = 3 pieces, if he has the
// slots, of quality 0 and at level 1 + 7 / 6 = 2; the next quality begins at 20 levels beyond.
constexpr int kLevelsPerCommanderPiece = 3;
constexpr int kLevelsPerCommanderQuality = 20;
constexpr int kLevelsPerPieceLevel = 6;

/// The slots of the grid, from the best for an occupation to the worst.
std::array<Byte, 9> preferredSlots(Occupation occupation) {
    // Each list names all nine slots once, so bestFreeSerial fails only on a full grid.
    switch (occupation) {
        case Occupation::Tank: return {1, 4, 7, 2, 5, 8, 6, 3, 9};
        case Occupation::Artillery: return {6, 3, 9, 5, 2, 8, 4, 1, 7};
        default: return {2, 5, 8, 1, 4, 7, 6, 3, 9};
    }
}

/// The plainest piece for a body part that can be raised to a level; 0 when there is none.
int pieceFor(const SoldierSnap& card, int bodyPart, int level) {
    for (const Row* row : DataManager::getDataTableByTowKeys(
             "EquipTemp", "occupationLimit", troopRow(card.tempID).text("occupation"), "bodypart", bodyPart)) {
        if (DataManager::getEquipLvData(row->text("tempID"), level)) return row->integer("tempID");
    }
    return 0;
}

}  // namespace

void setLevel(Account& account, int level) {
    const Row& row = DataManager::requireItem("PlayerUpgradeTemp", "level", level);
    account.record.level = level;
    account.record.exp = 0;
    account.record.expOfUpgrade = row.integer("exp");
    account.record.levelPoint = row.integer("levelPoint");
}

SoldierSnap& addTrainedSoldier(Account& account, int tempID, int level) {
    SoldierSnap& card = addSoldier(account, tempID);
    card.level = level;
    for (const Row* stage :
         DataManager::getDataInsertTable("SoldierJinJieTemp", "occupation", troopRow(card.tempID).text("occupation"))) {
        // Each stage is stored before its cap is tested: with caps of 10, 20 and 30, level 15 ends
        // at the second, and level 40 keeps the last.
        card.jieDuan = stage->integer("jieDuan");
        if (stage->integer("maxLevel") >= level) break;
    }
    return card;
}

void equip(Account& account, SoldierSnap& card, int pieces) {
    // Three quarters of the card's level, rounded down but at least 1: level 10 gives 7.
    const int level = std::max(1, card.level * 3 / 4);
    for (int bodyPart = 0; bodyPart < pieces; ++bodyPart) {
        const int tempID = pieceFor(card, bodyPart, level);
        if (tempID == 0) continue;
        GoodsSnap piece = makeItem(tempID);
        piece.level = level;
        wear(account, card, bodyPart, std::move(piece));
    }
}

void promote(const Account& account, LeaderSnap& leader) {
    while (const auto next = CommanderRow::find(leader.tempID, leader.jieDuan + 1)) {
        // The cap of the present rank has to be reached, not the next one's; a cap equal to the
        // player's level is enough.
        if (CommanderRow::find(leader.tempID, leader.jieDuan)->integer("maxLevel") > account.record.level) break;
        ++leader.jieDuan;
        grantSkillPoints(leader, next->integer("skillPoint"));
    }
}

void trainSkills(LeaderSnap& leader) {
    while (leader.skillPoint > 0) {
        // The lowest skill is raised each time, the first of equals, which keeps the levels even;
        // raiseSkill has to use up points, or the loop would not end.
        raiseSkill(leader, *std::ranges::min_element(leader.skillSnapList, {}, &SkillSnap::skillLevel));
    }
}

void equip(Account& account, LeaderSnap& leader) {
    const int levelsBeyond =
        account.record.level - DataManager::getOpenDate(OpenControl::func::robResource)->integer("openlevel");
    if (levelsBeyond < 0) return;
    const int pieces = std::min(1 + levelsBeyond / kLevelsPerCommanderPiece, Constant::kCommanderEquipSlots);
    for (int bodyPart = 0; bodyPart < pieces; ++bodyPart) {
        const Rows& choice = DataManager::getDataTableByTowKeys("EquipTemp", "occupationLimit", Occupation::Commander,
                                                                "bodypart", bodyPart);
        const auto quality = std::min<std::size_t>(levelsBeyond / kLevelsPerCommanderQuality, choice.size() - 1);
        GoodsSnap piece = makeItem(choice[quality]->integer("tempID"));
        piece.level = std::min(1 + levelsBeyond / kLevelsPerPieceLevel, CommanderEquipment::kMaxLevel);
        wear(account, leader, bodyPart, std::move(piece));
    }
}

Byte bestFreeSerial(const SoldierSnap& card, const std::vector<FormationGridSnap>& taken) {
    for (Byte serial : preferredSlots(static_cast<Occupation>(troopRow(card.tempID).integer("occupation")))) {
        if (!findBy(taken, &FormationGridSnap::serial, serial)) return serial;
    }
    refuse("上阵部队已达上限");
}

void fieldCards(Account& account, std::span<const SoldierSnap> cards) {
    std::vector<FormationGridSnap> slots;
    int points = account.record.levelPoint;
    for (const SoldierSnap& card : cards) {
        const int cost = troopRow(card.tempID).integer("levelPoint");
        // A card that costs too much is passed over, and later ones still get their chance: with
        // 10 points, costs of 6, 5 and 4 field the first and the third.
        if (cost > points || std::ssize(slots) == openSlots(account)) continue;
        points -= cost;
        slots.push_back({bestFreeSerial(card, slots), card.soldierID});
    }
    // The order matters, since a race takes the first entries of a formation.
    std::ranges::sort(slots, {}, &FormationGridSnap::serial);
    setFormation(account, std::move(slots));
}

}  // namespace salient::server
