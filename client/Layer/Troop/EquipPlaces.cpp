/*
 * Fills the equipment places of a troop card. The constructor puts one card widget into each
 * holder of the layout, and show() can then be called again for another troop, since it reuses
 * these widgets.
 */
#include "client/Layer/Troop/EquipPlaces.h"

#include "common/Protocol/Soldier.h"

namespace salient {
namespace {

constexpr Vec2 kCardPlace{45, 31};
constexpr int kCardTag = 10;

/// The outlines by body part.
constexpr std::array kInfantry{"qiangwuqi", "bingzhuangjia", "bingbuji", "bingxunzhang", "bingdanyao", "bingjujijing"};
constexpr std::array kTank{"tankepaoguan",  "tankezhuangjia", "tankexiangzi",
                           "tankexunzhang", "tankepaodan",    "tankewangyuanjing"};
constexpr std::array kArtillery{"paoguan", "paozhuangjia", "paoxiangzi", "paoxunzhang", "paodanyao", "paowangyuanjing"};

}  // namespace

// An occupation other than Infantry and Tank gets the artillery outlines. Part 0 of the infantry
// gives "budui/zhuangbeitouming/qiangwuqi.png", and a part above 5 makes at() throw.
std::string EquipPlaces::outlineOf(Occupation occupation, std::size_t bodyPart) {
    const auto& names = occupation == Occupation::Infantry ? kInfantry
                        : occupation == Occupation::Tank   ? kTank
                                                           : kArtillery;
    return fmt::format("budui/zhuangbeitouming/{}.png", names.at(bodyPart));
}

EquipPlaces::EquipPlaces(Node& layout) {
    for (std::size_t part = 0; part < cards_.size(); ++part) {
        Node* holder = layout.find(fmt::format("equip{}", part + 1));
        cards_[part] = holder->add(std::make_unique<CardManager>(GOODSCARD_TYPE), {}, kCardTag);
        cards_[part]->setPosition(kCardPlace);
    }
}

void EquipPlaces::show(Occupation occupation, const SoldierSnap& card) {
    // The outlines go into all places first, so one whose equipment was taken off does not keep
    // the old picture.
    for (std::size_t part = 0; part < cards_.size(); ++part) cards_[part]->showAdd(outlineOf(occupation, part));
    for (const BagGoodsSnap& worn : card.soldierEquipslotList) {
        // Entries without goods are skipped, and so are slots out of range, for which card() would
        // throw.
        if (!worn.snap || worn.slotIndex < 0 || worn.slotIndex >= Constant::kTroopEquipSlots) continue;
        CardManager& place = *this->card(worn.slotIndex);
        place.resetData(Constant::TYPETAB::GOODS, worn.snap->goodsTempID, worn.snap->goodsCount,
                        CardSnap::of(*worn.snap));
        place.hideNum();
        place.hideOccupation();
    }
}

}  // namespace salient
