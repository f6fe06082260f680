#pragma once

namespace salient::CommonRedPoint {

/// What a red point marks: the `key` of a RedPointNotify.
enum class Type {
    Guild = 1,     ///< A boss copy has attempts left.
    Arena = 2,     ///< New battle records.
    Activity = 3,  ///< A liveness reward.
    Card = 4,
    Commander = 5,
    DaliySign = 6,
    Shop = 7,  ///< A free card draw.
    OnlineReward = 8,
    SpecialEvent = 9,
    GoldWind = 10,  ///< A worship reward.
    Recharge = 11,
    Levelpack = 12,
    Monthcard = 13,
    EatChicken = 14,  ///< Meal-time stamina.
    FirstRecharge = 15,
    EightDayLogin = 16,
    VipAward = 17,
    RobResource = 18,
    Achievement = 30,
};

}  // namespace salient::CommonRedPoint
