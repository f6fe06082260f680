#pragma once

#include "client/Global/PlayerInfo.h"

namespace salient {

/// What the signed-in player has, as the snapshot and the pushes have told it. `PlayerInfo` shows all of it, and only
/// this folder changes it: a feature that has to calls a function of PlayerInfo.h, Formation.h or Commanders.h.
struct PlayerState {
    TPlayer player;
    int fightValue = 0;
    int titleID = 0;
    int unLock = 0;
    int allPoint = 0;
    int currentPoint = 0;
    int mailUnreadNum = 0;

    std::map<Id, SoldierSnap> soldierSnapList;
    std::vector<SplitSnap> soldierSplitSnapList;
    std::vector<SplitSnap> leaderSplitSnapList;
    std::vector<LeaderSnap> leaderSnapList;
    std::vector<CommanderEntry> commanderList;
    CommanderEntry* currentLeader = nullptr;

    std::vector<FormationGridSnap> formationGridSnapList;
    std::optional<std::vector<Id>> NewFormation;
    std::optional<HiredUnit> emPloy;

    std::vector<BagGoodsSnap> bagGridList;
    std::vector<BagGoodsSnap> commanderEquipSplictList;
    std::vector<GuanKaSnap> guanKaSnapList;
    std::vector<TaskEntry> newTaskSnaps;
    std::vector<AttainmentSnap> attainmentSnaps;
    std::vector<int> newHelpArr;
    std::optional<std::string> jingjichang;
    std::vector<DuoBaoLogSnap> robResoureLogList;
    PropertyAddition attainmentAddtions;
    std::map<Id, PropertyAddition> skillAddtions;

    /// The working list keeps its order. Who has left the saved line-up leaves it too, and newcomers come last.
    void followLineUp();

    SoldierSnap* findCard(Id soldierID);
    GuanKaSnap* findStage(int guanKaTempID);
    CommanderEntry* findCommander(int leaderTempID);
    CommanderEntry* findOwnedCommander(Id leaderID);
};

extern PlayerState& playerState;

}  // namespace salient
