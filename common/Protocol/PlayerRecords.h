#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// The player's own record.
struct TPlayer {
    Id playerID;
    std::string name;
    int accountID = 0;
    std::string userName;
    int tiLi = 0;        ///< Stamina.
    int buyTiLi = 0;     ///< Bought stamina, held on top of tiLi.
    int levelPoint = 0;  ///< Command points.
    int exp = 0;
    int expOfUpgrade = 0;  ///< Experience needed for the next level.
    int level = 0;
    int money = 0;  ///< Coins.
    int gold = 0;   ///< Diamonds.
    int skillPoint = 0;
    int sex = 0;
    int camp = 0;
    int bagSize = 0;
    int vipLevel = 0;
    std::int64_t totalOnlineTime = 0;
    int renown = 0;  ///< Arena prestige.
    int honor = 0;   ///< Merit.
    int credit = 0;  ///< The template of the commander the player started with.
    int actionPoint = 0;
    int star = 0;
    int sumCharge = 0;     ///< Diamonds paid for in all.
    std::string headIcon;  ///< The avatar's template id.
    int soldierPoint = 0;  ///< Set by pushes only, like the next.
    int buySoldierPoint = 0;
    FIELDS(playerID, name, accountID, userName, tiLi, buyTiLi, levelPoint, exp, expOfUpgrade, level, money, gold,
           skillPoint, sex, camp, bagSize, vipLevel, totalOnlineTime, renown, honor, credit, actionPoint, star,
           sumCharge, headIcon, soldierPoint, buySoldierPoint)
};

/// The fragments held of one troop or commander template.
struct SplitSnap {
    int tempID = 0;
    int splitCount = 0;
    FIELDS(tempID, splitCount)
};

/// The player's level and experience before and after a battle.
struct PlayerExpSnap {
    int orgLevel = 0;
    int level = 0;
    int orgExp = 0;
    int curExp = 0;
    int addExp = 0;
    FIELDS(orgLevel, level, orgExp, curExp, addExp)
};

/// What guild members see of each other.
struct PlayerSnapDs {
    Id playerID;
    std::string name;
    int level = 0;
    int fightValue = 0;
    std::int64_t lastOfflineTime = 0;  ///< Milliseconds since the epoch.
    std::string headIcon;
    FIELDS(playerID, name, level, fightValue, lastOfflineTime, headIcon)
};

/// An opponent of resource robbery.
struct PlayerVsSnap {
    std::string extFlag;  ///< The chance of winning the item, "1" (best) to "5".
    Id fighterID;
    bool isNpc = false;
    std::string leaderName;
    int level = 0;
    int jieDuan = 0;
    int leaderTempID = 0;
    int camp = 0;
    std::string headIcon;
    int fight = 0;
    std::string playerName;
    std::vector<int> formations;  ///< A computer opponent's monster templates by slot, 0 for none.
    FIELDS(extFlag, fighterID, isNpc, leaderName, level, jieDuan, leaderTempID, camp, headIcon, fight, playerName,
           formations)
};

}  // namespace salient
