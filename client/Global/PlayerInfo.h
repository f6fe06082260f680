#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/Global/Commanders.h"
#include "client/Global/LoginState.h"
#include "common/Data/PropertyAddition.h"
#include "common/Protocol/Snapshot.h"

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

/// The signed-in player's state. The snapshot fills it and the server's pushes keep it current; screens read it and
/// redraw on the update events. The commanders are in Commanders.h, and what screens leave for each other in
/// RunState.h.
namespace PlayerInfo {

inline TPlayer& player = LoginState::make<TPlayer>();
inline int& fightValue = LoginState::make<int>();
inline int& titleID = LoginState::make<int>();       ///< The title worn; 0 for none.
inline int& unLock = LoginState::make<int>();        ///< 1 when the black market is unlocked.
inline int& allPoint = LoginState::make<int>();      ///< Command points available.
inline int& currentPoint = LoginState::make<int>();  ///< Command points in use.
inline int& mailUnreadNum = LoginState::make<int>();

/// The troop cards by `soldierID`.
inline auto& soldierSnapList = LoginState::make<std::map<Id, SoldierSnap>>();
inline auto& soldierSplitSnapList = LoginState::make<std::vector<SplitSnap>>();
inline auto& leaderSplitSnapList = LoginState::make<std::vector<SplitSnap>>();
/// The commanders as the snapshot gave them; `commanderList` is the one that is kept current.
inline auto& leaderSnapList = LoginState::make<std::vector<LeaderSnap>>();

/// The occupied slots of the saved line-up.
inline auto& formationGridSnapList = LoginState::make<std::vector<FormationGridSnap>>();
/// The cards of the line-up strip, in its order; absent until a strip has been shown.
inline auto& NewFormation = LoginState::make<std::optional<std::vector<Id>>>();
inline auto& emPloy = LoginState::make<std::optional<HiredUnit>>();

/// The bag's places, empty ones included.
inline auto& bagGridList = LoginState::make<std::vector<BagGoodsSnap>>();
/// The fragments of commander equipment.
inline auto& commanderEquipSplictList = LoginState::make<std::vector<BagGoodsSnap>>();

inline auto& guanKaSnapList = LoginState::make<std::vector<GuanKaSnap>>();
inline auto& newTaskSnaps = LoginState::make<std::vector<TaskEntry>>();
inline auto& attainmentSnaps = LoginState::make<std::vector<AttainmentSnap>>();
/// The tutorial steps done.
inline auto& newHelpArr = LoginState::make<std::vector<int>>();
/// An arena history text that has yet to be shown.
inline auto& jingjichang = LoginState::make<std::optional<std::string>>();

/// The fractions that rewarded achievements add to every troop.
inline auto& attainmentAddtions = LoginState::make<PropertyAddition>();
/// The fractions that group skills add to the cards of the saved line-up.
inline auto& skillAddtions = LoginState::make<std::map<Id, PropertyAddition>>();

/// Takes in the enter-game snapshot. The first of a login clears what an earlier login left, and starts the push
/// handlers, the network recovery and the countdowns.
void update(const EnterGameRequest::Reply& snapshot);
/// The part of that which replaces the records. The snapshot has its `player`.
void store(const EnterGameRequest::Reply& snapshot);

/// Null unless the player owns the card. Good until the next push.
SoldierSnap* findCard(Id soldierID);
/// The fragments held of a troop template.
int getSoldierSplitCount(int tempID);
/// Null for a stage that has not been reached. Good until the next push.
GuanKaSnap* findGuanka(int guanKaTempID);
/// Replaces the records of the stages given, and appends those that are new.
void changeGuanka(const std::vector<GuanKaSnap>& stages);

/// The places of the bag that hold an item, or any item of a type. Each has its `snap`.
std::vector<BagGoodsSnap> getBagItem(int goodsTempID);
std::vector<BagGoodsSnap> getBagItemByType(Constant::GoodsType type);
std::optional<BagGoodsSnap> getBagItemBySlot(int slotNum);
int getBagItemCountByID(int goodsTempID);

/// Whether a tutorial step is done.
bool getHelpIndext(int step);

/// Saves the line-up. `ids` are the cards of the slots 1 to 9, none for an empty one.
void updateFormation(const std::vector<Id>& ids);
/// Works out `skillAddtions` again; for whoever has replaced `formationGridSnapList`.
void updateSkillAddtions();

/// Offers stamina for diamonds. `guideHook` gets the box's OK button, so that the tutorial can point at it.
/// `onBought` may run after the caller's screen is gone: it holds nodes only by `Ref`.
void buyPower(std::function<void()> onBought = nullptr,
              std::function<void(engine::Node* okButton)> guideHook = nullptr);

}  // namespace PlayerInfo
}  // namespace salient
