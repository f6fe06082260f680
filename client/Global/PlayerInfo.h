#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/Global/Commanders.h"
#include "common/Data/PropertyAddition.h"
#include "common/Protocol/Snapshot.h"
#include "engine/Scene/Ref.h"

namespace engine {
class Node;
}

namespace salient {

struct DuoBaoLogSnap;

struct TaskEntry : TaskSnap {
    bool isNew = false;  ///< The task lists have yet to show it.
};

/// The mercenary hired for the next battle.
struct HiredUnit {
    SoldierSnap snap;
    Id employID;
    std::optional<int> pos;  ///< His slot's serial.
};

/// The signed-in player's state. The snapshot fills it and the server's pushes keep it current; screens read it and
/// redraw on the update events. The commanders are in Commanders.h, and what is being played is in RunState.h.
namespace PlayerInfo {

extern const TPlayer& player;
extern const int& fightValue;
extern const int& titleID;       ///< The title worn; 0 for none.
extern const int& unLock;        ///< 1 when the black market is unlocked.
extern const int& allPoint;      ///< Command points available.
extern const int& currentPoint;  ///< Command points in use.
extern const int& mailUnreadNum;

/// The troop cards by `soldierID`.
extern const std::map<Id, SoldierSnap>& soldierSnapList;
extern const std::vector<SplitSnap>& soldierSplitSnapList;
extern const std::vector<SplitSnap>& leaderSplitSnapList;
/// The commanders as the snapshot gave them; `commanderList` is the one that is kept current.
extern const std::vector<LeaderSnap>& leaderSnapList;

/// The occupied slots of the saved line-up.
extern const std::vector<FormationGridSnap>& formationGridSnapList;
/// The cards of the line-up strip, in its order; absent until a strip has been shown.
extern const std::optional<std::vector<Id>>& NewFormation;
extern const std::optional<HiredUnit>& emPloy;

/// The bag's places, empty ones included.
extern const std::vector<BagGoodsSnap>& bagGridList;
/// The fragments of commander equipment.
extern const std::vector<BagGoodsSnap>& commanderEquipSplictList;

extern const std::vector<GuanKaSnap>& guanKaSnapList;
extern const std::vector<TaskEntry>& newTaskSnaps;
extern const std::vector<AttainmentSnap>& attainmentSnaps;
/// The tutorial steps done.
extern const std::vector<int>& newHelpArr;
/// An arena history text that has yet to be shown.
extern const std::optional<std::string>& jingjichang;
/// The lines of the robbery log that have come since the last snapshot: the server sends each only once.
extern const std::vector<DuoBaoLogSnap>& robResoureLogList;

/// The fractions that rewarded achievements add to every troop.
extern const PropertyAddition& attainmentAddtions;
/// The fractions that group skills add to the cards of the saved line-up.
extern const std::map<Id, PropertyAddition>& skillAddtions;

/// Takes in the enter-game snapshot. The first of a login clears what an earlier login left, and starts the push
/// handlers, the network recovery and the countdowns.
void update(const EnterGameRequest::Reply& snapshot);
/// The part of that which replaces the records. The snapshot has its `player`.
void store(const EnterGameRequest::Reply& snapshot);

/// Null unless the player owns the card. Good until the next push.
const SoldierSnap* findCard(Id soldierID);
/// The fragments held of a troop template.
int getSoldierSplitCount(int tempID);
/// Null for a stage that has not been reached. Good until the next push.
const GuanKaSnap* findGuanka(int guanKaTempID);
/// Replaces the records of the stages given, and appends those that are new.
void changeGuanka(const std::vector<GuanKaSnap>& stages);

/// The places of the bag that hold an item, or any item of a type. Each has its `snap`.
std::vector<BagGoodsSnap> getBagItem(int goodsTempID);
std::vector<BagGoodsSnap> getBagItemByType(Constant::GoodsType type);
std::optional<BagGoodsSnap> getBagItemBySlot(int slotNum);
int getBagItemCountByID(int goodsTempID);

/// Whether a tutorial step is done.
bool getHelpIndext(int step);

// What a reply tells and no push does. The screen that has asked passes it on.

void noteTitle(int tempID);
void noteAvatar(const std::string& headIcon);
void noteBagSize(int places);
void noteBlackMarketUnlocked();
void noteUnreadMail(int count);
void noteCommandPoints(int available);
void noteTroopFragments(const std::vector<SplitSnap>& fragments);
/// Adds to `robResoureLogList`.
void noteRobberies(const std::vector<DuoBaoLogSnap>& lines);
/// The text waits for the arena; none once it has been shown.
void noteArenaHistory(std::optional<std::string> text);

/// Replaces the tasks, none of which is new.
void replaceTasks(const std::vector<TaskSnap>& tasks);
void dropTask(int tempID);
/// The task list has shown which tasks are new.
void forgetNewTasks();

/// Saves the line-up as Formation.h says, but without an overlay. `ids` are the cards of the slots from 1 on, none for
/// an empty one; the slots beyond them keep theirs. `done` is told whether it was saved, if `owner` lives.
void updateFormation(const std::vector<Id>& ids, const engine::Owner& owner = engine::Owner::none(),
                     std::function<void(bool isSaved)> done = nullptr);
/// Works out `skillAddtions` again; for whoever has replaced `formationGridSnapList`.
void updateSkillAddtions();

/// Offers stamina for diamonds. `guideHook` gets the box's OK button, so that the tutorial can point at it.
/// `onBought` may run after the caller's screen is gone: it holds nodes only by `Ref`.
void buyPower(std::function<void()> onBought = nullptr,
              std::function<void(engine::Node* okButton)> guideHook = nullptr);

}  // namespace PlayerInfo
}  // namespace salient
