// Stars and refined properties of troop equipment.

#include <algorithm>
#include <array>

#include "common/Data/DataManager.h"
#include "common/Data/Occupation.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/DyProperty.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"

namespace salient::server {
namespace {

constexpr Award kStarStone = goods(2000, 1);
constexpr Award kStarDiamonds = diamonds(20);

constexpr std::size_t kMostProperties = 4;
constexpr std::size_t kMostLocks = 3;
constexpr int kDiamondsPerLock = 10;
/// The odds of the grades 1 to 5, in per cent.
constexpr std::array kGradeOdds{35, 30, 20, 11, 4};

// Finds the piece named by either request and returns it by reference, so changes go straight into
// the player's goods. Both handlers rely on it to turn away other goods and commander equipment.
GoodsSnap& troopPiece(Player& player, const auto& request) {
    GoodsSnap& piece = pieceOf(player, request);
    refuseUnless(piece.goodsType == static_cast<int>(Constant::GoodsType::EQUIPMENT));
    refuseUnless(Occupation{piece.occupationLimit} != Occupation::Commander, "指挥官装备不能改造");
    return piece;
}

// An upgradeExp of 0 marks the highest star, which is how the callers recognise it. Each star a
// piece can have needs a row, the highest included.
int expOfStar(int star) {
    return DataManager::requireItem("StarUpgradeTemp", "star", star).integer("upgradeExp");
}

EquipUpStarRequest::Reply raiseEquipmentStar(Player& player, const EquipUpStarRequest& request) {
    requireOpen(player, OpenControl::func::equipRise);
    GoodsSnap& piece = troopPiece(player, request);
    const int consumeType = given(request.consumeType);
    refuseUnless(consumeType == 1 || consumeType == 2);
    DyProperty property = DyProperty::parse(piece.dyProperty);
    refuseUnless(expOfStar(property.star) > 0, "装备已满星");

    const char* table = consumeType == 1 ? "StarAddExpRockTemp" : "StarAddExpGoldTemp";
    property.exp += player.random().pick(DataManager::getTempData(table))->integer("addExp");
    // One draw can raise several stars. If two stars in turn cost 10 and 20, then 35 experience
    // pays for both and leaves 5. The test for 0 must come first, or the loop would run past the
    // highest star.
    while (expOfStar(property.star) > 0 && property.exp >= expOfStar(property.star)) {
        // The cost is that of the star before the increment.
        property.exp -= expOfStar(property.star++);
    }
    // Experience left over at the highest star is dropped.
    if (expOfStar(property.star) == 0) property.exp = 0;
    piece.dyProperty = property.text();
    take(player, consumeType == 1 ? kStarStone : kStarDiamonds);
    return {.result = 1};
}

/// A grade, and then a value within its range.
RefinedProperty drawProperty(const Row& row, base::Random& random) {
    constexpr int kSteps = 100;  // chances come in hundredths
    RefinedProperty property{.code = row.integer("propertyType"), .grade = 1};
    // The odds add up to 100, so the loop always stops within the array. A roll of 70 loses 35 and
    // then 30, and the remaining 5 fits into the 20 of grade 3. A roll of 100 ends with 4 at grade
    // 5. Changed odds must keep that sum.
    for (int roll = random.between(1, 100); roll > kGradeOdds[property.grade - 1]; ++property.grade) {
        roll -= kGradeOdds[property.grade - 1];
    }
    const auto range = Tool::stringSplit(row.text(fmt::format("valueBw{}", property.grade)), '-');
    const double low = Tool::ston(range.at(0));
    const double high = Tool::ston(range.at(1));
    // A range starting at 1 or more is drawn in whole numbers, a lower one in hundredths:
    // "0.05-0.10" draws from 5 to 10 and divides by 100. Adding 0.5 rounds, as 0.29 * 100 falls
    // just short of 29 and would be cut to 28.
    const bool isWhole = low >= 1;
    property.value = isWhole
                         ? random.between(static_cast<int>(low), static_cast<int>(high))
                         : random.between(static_cast<int>(low * kSteps + 0.5), static_cast<int>(high * kSteps + 0.5)) /
                               double{kSteps};
    return property;
}

// Redraws all properties that are not locked, and stores the result as text in the piece. Locked
// ones keep their place, grade and value.
EquipMagicRequest::Reply refineEquipment(Player& player, const EquipMagicRequest& request) {
    requireOpen(player, OpenControl::func::equipChange);
    GoodsSnap& piece = troopPiece(player, request);
    DyProperty property = DyProperty::parse(piece.dyProperty);
    std::vector<RefinedProperty>& refined = property.refined;

    const auto isLocked = [&](const RefinedProperty& held) { return std::ranges::count(request.locks, held.code) > 0; };
    const auto locked = static_cast<std::size_t>(std::ranges::count_if(refined, isLocked));
    // Each lock must match a property that the piece holds, so an unknown code makes the counts
    // differ and is refused.
    refuseUnless(locked == request.locks.size() && locked <= kMostLocks, "无法进行改造!");
    // A piece with no properties yet passes without locks; otherwise at least one must be left to
    // redraw.
    refuseUnless(locked == 0 || locked < refined.size(), "没有可以改造的属性");

    // A copy of the row list, since it is shuffled and used up below. Without the locked types,
    // and with each drawn row removed, no property can come up twice.
    Rows choice = DataManager::getTempData("MagicPropertyTemp");
    std::erase_if(choice,
                  [&](const Row* row) { return std::ranges::count(request.locks, row->integer("propertyType")); });
    player.random().shuffle(choice);
    const int quality = DataManager::requireItem("EquipTemp", "tempID", piece.goodsTempID).integer("goodsQuality");
    // The quality sets the number of places, up to four: quality 2 gives two, quality 5 gives
    // four.
    refined.resize(std::min<std::size_t>(quality, kMostProperties));
    for (RefinedProperty& place : refined) {
        if (isLocked(place)) continue;
        place = drawProperty(*choice.back(), player.random());
        choice.pop_back();
    }
    piece.dyProperty = property.text();
    const Row& refining = DataManager::requireItem("MagicTemp", "equipTempID", piece.goodsTempID);
    take(player, goods(refining.integer("needTuZhi"), 1));
    // Two locks cost 20 diamonds on top of the one item taken above.
    take(player, diamonds(kDiamondsPerLock * static_cast<int>(locked)));
    return {.result = 1};
}

const Registration refiningHandlers{raiseEquipmentStar, refineEquipment};

}  // namespace
}  // namespace salient::server
