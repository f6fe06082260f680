/*
 * Gathers what a card shows from three sources: the template row, the snap of one particular card
 * or item, and the player's bag. recordOf finds the row through templateOf, adds the advance-stage
 * row for troops, and lets values from the snap go before those of the template. The record keeps
 * a pointer to the row, so the row has to outlive it.
 */
#include "client/Widget/Card/CardRecord.h"

#include "base/Log.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/CardPictures.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Guild.h"

namespace salient {

using Constant::TYPETAB;

CardSnap CardSnap::of(const SoldierSnap& card) {
    // Filled by position, so the order must follow the fields of CardSnap.
    return {card.tempID, card.level, card.jieDuan, card.star, card.fightValue};
}

CardSnap CardSnap::of(const EmploySnap& mercenary) {
    return {mercenary.tempID, mercenary.level, mercenary.jieDuan, mercenary.star, mercenary.fightValue};
}

CardSnap CardSnap::of(const GoodsSnap& goods) {
    // With tempID left empty, CardManager goes on using the id that it was given.
    return {.level = goods.level};
}

Occupation CardRecord::occupation() const {
    using CardLookup::optionalCell;
    // Tables name this column differently or lack it; with neither column the value is 0.
    return Occupation{optionalCell(*row, "occupation").value_or(optionalCell(*row, "occupationLimit").value_or(0))};
}

namespace CardLookup {
namespace {

/// `stage` is a troop's advance-stage row.
std::string iconOf(TYPETAB type, int id, const Row& row, const Row* stage) {
    switch (type) {
        case TYPETAB::SOLDIER:
        case TYPETAB::SUIPIAN:
            // `stage` is read without a check, so recordOf must have turned away troops that have
            // no stage row.
            return CardPictures::portrait(stage->text("headIcon").empty() ? std::to_string(id)
                                                                          : stage->text("headIcon"));
        case TYPETAB::ZHIHUIGUAN: return fmt::format("generalico_b/{}.png", id);
        case TYPETAB::SKILL: {
            const std::string& img = row.text("img");
            // The table may give the name with or without its ending, which must not be doubled.
            return fmt::format("{}{}{}", CardPictures::kSkillFolder, img, img.ends_with(".png") ? "" : ".png");
        }
        case TYPETAB::NPCCARD: return CardPictures::portrait(row.text("headIcon"));
        default: return CardPictures::icon(CardPictures::kItemFolder, id);
    }
}

}  // namespace

bool isGoods(TYPETAB type) {
    return type == TYPETAB::GOODS || type == TYPETAB::MONEY || type == TYPETAB::GOOLD || type == TYPETAB::GONGXUN;
}

bool isTroop(TYPETAB type) {
    return type == TYPETAB::SOLDIER || type == TYPETAB::SUIPIAN;
}

const Row* templateOf(TYPETAB type, int id) {
    if (isGoods(type)) return DataManager::getGoodsData(id);
    if (isTroop(type)) return DataManager::getRoleProperty(id);
    if (type == TYPETAB::ZHIHUIGUAN) return DataManager::getDataItem("ZhiHuiGuanTemp", "leaderTempID", id);
    if (type == TYPETAB::SKILL) return DataManager::getSkill(id);
    if (type == TYPETAB::NPCCARD) return DataManager::getMonster(id);
    base::log("物品类型错误!");
    return nullptr;
}

std::optional<CardRecord> recordOf(TYPETAB type, int id, std::optional<int> count, const CardSnap& snap) {
    const Row* row = templateOf(type, id);
    // A troop without a known stage is looked up at stage 1.
    const Row* stage = isTroop(type) ? DataManager::getSoldierJieDuanFusion(id, snap.jieDuan.value_or(1)) : nullptr;
    if (!row || (isTroop(type) && !stage)) return std::nullopt;

    // The ground follows the stage, then the row's goodsQuality, then 1. For things other than
    // goods that have no level in the snap, the count becomes the level text: a skill with a count
    // of 5 reads "5".
    CardRecord record{
        .row = row,
        .name = stage ? stage->text("jieDuanName") : row->text("name"),
        .iconName = iconOf(type, id, *row, stage),
        .backName = CardPictures::qualityGround(snap.jieDuan.value_or(optionalCell(*row, "goodsQuality").value_or(1))),
        .count = count ? *count : PlayerInfo::getBagItemCountByID(id),
        .fight = snap.fightValue,
        .star = snap.star.value_or(optionalCell(*row, "starLevel").value_or(0)),
        .jieDuan = snap.jieDuan};
    // Goods have a count beside their level, which only one particular piece has.
    if (snap.level || !isGoods(type)) record.level = std::to_string(snap.level.value_or(record.count));
    if (type == TYPETAB::SUIPIAN) record.name += kFragmentSuffix;
    return record;
}

std::optional<int> optionalCell(const Row& row, std::string_view column) {
    return row.has(column) ? std::optional(row.integer(column)) : std::nullopt;
}

}  // namespace CardLookup
}  // namespace salient
