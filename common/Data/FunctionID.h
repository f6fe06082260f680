#pragma once

namespace salient::OpenControl {

/// The `functionID`s of `FunctionOpen`.
enum class func {
    // These three have no row, and so are always open.
    warehouse = 0,
    juntuan = 0,
    selectChapter = 0,

    formation = 1,  ///< The rows that say when the line-up's slots open.
    setting = 2,
    mail = 3,
    troop = 4,
    rank = 5,
    task = 6,
    commander = 8,
    shop = 9,     ///< card draws
    sports = 10,  ///< the arena
    equipCreate = 12,
    equipUp = 13,
    equipRise = 14,
    equipChange = 15,
    expCopy = 16,
    upCopy = 17,
    wireless = 18,  ///< the endless challenge
    boss = 19,
    charge = 20,
    guild = 21,
    zhanchang = 22,  ///< the battlefield race
    shop1 = 23,      ///< the arms dealer
    shop2 = 24,      ///< the black market
    event = 27,      ///< the daily-copy hub
    autoFight = 28,
    doubleSpeed = 29,
    tribleSpeed = 30,
    robResource = 31,
    buyPower = 110,
    house = 111,
    troop1 = 112,
    activity = 113,
    chapter = 114,
    recharge = 115,
    vip = 116,
    Signin = 119,
    achievement = 120,
    levelPack = 121,
    firstPack = 122,
    cardReturn = 123,
    onlineAward = 124,
    addStrendth = 125,
};

}  // namespace salient::OpenControl
