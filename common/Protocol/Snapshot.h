#pragma once

#include "common/Protocol/Attainment.h"
#include "common/Protocol/Basepack.h"
#include "common/Protocol/Formation.h"
#include "common/Protocol/GuanKa.h"
#include "common/Protocol/Leader.h"
#include "common/Protocol/PlayerRecords.h"
#include "common/Protocol/Task.h"

namespace salient {

/// Enters the game with a role. The reply is the whole state of the player.
struct EnterGameRequest : Basepack {
    static constexpr PackType kType{0x0A112001};
    std::optional<std::string> accountID;
    std::optional<Id> roleID;
    std::optional<std::string> token;
    std::optional<int> zoneID;
    std::optional<std::string> zoneName;
    FIELDS(accountID, roleID, token, zoneID, zoneName)

    struct Reply : ReplyRecord {
        int result = 0;  ///< 1 entered, 2 failed, -2 token, -3 no such role, -4 role locked.
        std::optional<TPlayer> player;
        int fightValue = 0;
        int levelpoint = 0;              ///< Command points available.
        int totalConsumeLevelPoint = 0;  ///< Command points in use.
        int titleID = 0;                 ///< The title worn, 0 for none.
        int unLock = 0;                  ///< 1 when the black market is unlocked.
        std::vector<SoldierSnap> soldierSnapList;
        std::vector<SplitSnap> soldierSplitSnapList;
        std::vector<SplitSnap> leaderSplitSnapList;
        std::vector<FormationGridSnap> formationGridSnapList;
        std::vector<GuanKaSnap> guanKaSnapList;
        std::vector<BagGoodsSnap> bagGridList;
        std::vector<BagGoodsSnap> noBagGridList;  ///< Fragments of commander equipment.
        std::vector<LeaderSnap> leaderSnapList;
        std::vector<TaskSnap> attainmentSnapList;  ///< The tasks, despite the name.
        std::vector<AttainmentSnap> attainmentSnaps;
        FIELDS(result, player, fightValue, levelpoint, totalConsumeLevelPoint, titleID, unLock, soldierSnapList,
               soldierSplitSnapList, leaderSplitSnapList, formationGridSnapList, guanKaSnapList, bagGridList,
               noBagGridList, leaderSnapList, attainmentSnapList, attainmentSnaps)
    };
};

}  // namespace salient
