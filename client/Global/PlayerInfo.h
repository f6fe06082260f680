#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/Global/Commanders.h"
#include "common/Data/PropertyAddition.h"
#include "common/Protocol/DuoBao.h"
#include "common/Protocol/Snapshot.h"
#include "engine/Scene/Ref.h"
#include "engine/Scene/Subscription.h"

namespace engine {
class Node;
}

namespace salient {

struct TaskEntry : TaskSnap {
    bool isNew = false;  ///< The task lists have yet to show it.
};

/// The mercenary hired for the next battle.
struct HiredUnit {
    SoldierSnap snap;
    Id employID;
    std::optional<int> pos;  ///< His slot's serial.
};

/// What the signed-in player has, as the snapshot and the server's pushes have told it. What is being played is in
/// RunState.h.
struct PlayerState {
    TPlayer player;
    int fightValue = 0;
    int titleID = 0;       ///< The title worn; 0 for none.
    int unLock = 0;        ///< 1 when the black market is unlocked.
    int allPoint = 0;      ///< Command points available.
    int currentPoint = 0;  ///< Command points in use.
    int mailUnreadNum = 0;

    std::map<Id, SoldierSnap> soldierSnapList;  ///< The troop cards by `soldierID`.
    std::vector<SplitSnap> soldierSplitSnapList;
    std::vector<SplitSnap> leaderSplitSnapList;
    std::vector<LeaderSnap> leaderSnapList;         ///< As the snapshot gave them; the next one is kept current.
    std::vector<CommanderEntry> commanderList;      ///< Every commander, in template order. An entry keeps its place.
    const CommanderEntry* currentLeader = nullptr;  ///< The commander in use; null before the snapshot.

    std::vector<FormationGridSnap> formationGridSnapList;  ///< The occupied slots of the saved line-up.
    std::optional<std::vector<Id>> NewFormation;  ///< The line-up strip, in its order; absent until one was shown.
    std::optional<HiredUnit> emPloy;

    std::vector<BagGoodsSnap> bagGridList;               ///< The bag's places, empty ones included.
    std::vector<BagGoodsSnap> commanderEquipSplictList;  ///< The fragments of commander equipment.
    std::vector<GuanKaSnap> guanKaSnapList;
    std::vector<TaskEntry> newTaskSnaps;
    std::vector<AttainmentSnap> attainmentSnaps;
    std::vector<int> newHelpArr;             ///< The tutorial steps done.
    std::optional<std::string> jingjichang;  ///< An arena history text that has yet to be shown.
    /// The lines of the robbery log that have come since the last snapshot: the server sends each only once.
    std::vector<DuoBaoLogSnap> robResoureLogList;

    PropertyAddition attainmentAddtions;           ///< The fractions that rewarded achievements add to every troop.
    std::map<Id, PropertyAddition> skillAddtions;  ///< What group skills add to the cards of the saved line-up.
};

/// The signed-in player. The snapshot fills his state and the server's pushes keep it current; screens read it, and
/// follow it with `keepShown`. Only this folder changes it: whoever else has to calls a function below, or one of
/// Formation.h or Commanders.h.
namespace PlayerInfo {

extern const PlayerState& state;

/// Shows something of the player's state: runs `fill` now, and again whenever that state, a count that the server
/// keeps by the day or a red point may have changed, at most once a frame, for as long as the owner lives.
///
///     PlayerInfo::keepShown(this, [this] { count_->setText(std::to_string(getBagItemCountByID(kTicket))); });
///
/// `fill` writes numbers and lists, and sends nothing. It leaves alone what the player is in the middle of: scroll
/// positions, a selection, an open drop-down, running figures and celebrations. What only the server knows is shown
/// with `NetworkManager::keepFresh`.
engine::Subscription keepShown(engine::Owner owner, std::function<void()> fill);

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
/// Changes the record of a stage that has been reached; of another there is none.
void changeGuanka(int guanKaTempID, const std::function<void(GuanKaSnap&)>& change);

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
/// Works out `skillAddtions` again; for whoever has replaced `formationGridSnapList` or the cards.
void updateSkillAddtions();

/// Offers stamina for diamonds. `guideHook` gets the box's OK button, so that the tutorial can point at it, or null if
/// today's purchases are used up; the toast that says so begins with `reason`. `onBought` may run after the caller's
/// screen is gone: it holds nodes only by `Ref`.
void buyPower(std::function<void()> onBought = nullptr, std::function<void(engine::Node* okButton)> guideHook = nullptr,
              const std::string& reason = "");

}  // namespace PlayerInfo
}  // namespace salient
