/*
 * Takes a pool's prices and currency icon from its `TrainMallTemp` row, and works out whether a
 * draw is free and what the price of a single one reads.
 */
#include "client/Layer/Depot/DrawPool.h"

#include <fmt/format.h>

#include "client/Global/PlayerInfo.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

const Row& rowOf(int type) {
    return DataManager::requireItem("TrainMallTemp", "cardType", type);
}

std::string iconOf(const Row& pool) {
    const bool isCoins = pool.integer("costType") == static_cast<int>(Constant::TYPETAB::MONEY);
    return isCoins ? "icon/jibi_xiao.png" : "icon/zuanshi_xiao.png";
}

}  // namespace

DrawPool::DrawPool(int type)
    : type(type),
      oneCost(rowOf(type).integer("oneCost")),
      threeCost(rowOf(type).integer("threeCost")),
      costSpriteName(iconOf(rowOf(type))) {}

// The elite pool is never free. The diamond pool needs only its time to have run out, while the
// coin pool also needs a free draw left.
bool DrawPool::isFree() const {
    return type != kElite && time <= 0 && (type != kCoins || freeTime > 0);
}

bool DrawPool::takesCups() const {
    return type == kDiamonds && PlayerInfo::getBagItemCountByID(Constant::kDrawCupID) > 0;
}

// One cup in the bag is enough to replace the diamond price. With three cups the text is "3/1",
// those held against the one needed.
DrawPool::Price DrawPool::priceOfOne() const {
    if (!takesCups()) return {std::to_string(oneCost), costSpriteName};
    return {fmt::format("{}/1", PlayerInfo::getBagItemCountByID(Constant::kDrawCupID)), "shengbei/icon_shengbei.png"};
}

}  // namespace salient
