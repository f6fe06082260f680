#pragma once

#include "common/Data/Row.h"
#include "common/Protocol/Goods.h"

namespace salient::server {

/// The first number of an item's `abilities`.
enum class GoodsEffect {
    None = 0,
    TroopExperience = 1,
    CommanderExperience = 2,
    Stamina = 3,
    ExperienceBonus = 4,
    CoinBonus = 5,
    Gift = 6,
    TroopSkill = 7,  ///< The amount is the skill that it teaches.
};

/// Pieces of an item have been taken out of the bag to be used. The feature that knows their effect applies it and sets
/// `served`; the request is refused if nobody has.
struct GoodsUsed {
    const Row& item;  ///< Of `SpecialTemp`.
    GoodsEffect effect;
    int amount;  ///< Of all the pieces together.
    const UseGoodsRequest& request;
    UseGoodsRequest::Reply& reply;
    bool& served;
};

}  // namespace salient::server
