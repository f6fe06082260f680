/*
 * Keeps five sets of commander marks for the login, each rebuilt from scratch by its own updater
 * and then announced by an event. The updaters walk the player's commanders, or the recipe table
 * for equipment that can be made, and put the test of each entry to Affordable. The queries only
 * look into the sets, so their answers are as old as the last update of that kind, and whatever
 * changes the goods or commanders has to call the matching updater.
 */
#include "client/Global/RedPointSystem/CommanderRed.h"

#include "client/Com/EventHelper.h"
#include "client/Global/LoginState.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RedPointSystem/Affordable.h"
#include "client/Global/RedPointSystem/Marks.h"
#include "client/Global/RedPointSystem/TroopRead.h"

namespace salient::CommanderRed {
namespace {

using namespace Constant::Event;

struct State {
    Marks<int> unlock, upgrade, point;
    SlotMarks<int> equip;
    SlotMarks<int> equipMake;  ///< By equipment template, and the slot that it is for.
};

State& state = LoginState::make<State>();

// Body parts count from 0 and the slots of the marks from 1, so part 0 is kept as slot 1. Both
// equipment sets are filled through this, and the queries by slot expect the same numbering.
int slotOf(int bodyPart) {
    return bodyPart + 1;
}

// Called after the marks are refilled, so that whoever hears the event already reads the new ones.
void tell(EventName<> event) {
    announceChange();
    EventHelper::sendEvent(event);
}

void markCommanders(Marks<int>& marks, bool (*deservesMark)(const CommanderEntry&), EventName<> event) {
    // Marks::set ignores a false and does not erase, so a mark that is no longer deserved goes
    // away only by this clearing.
    marks.clear();
    for (const CommanderEntry& commander : PlayerInfo::state.commanderList)
        marks.set(commander.leaderTempID, deservesMark(commander));
    tell(event);
}

bool hasSkillPoints(const CommanderEntry& commander) {
    return commander.skillPoint != 0;
}

}  // namespace

void init() {
    updateUnLockInfo();
    updateUpgradeInfo();
    updatePointInfo();
    updateEquipInfo();
    updateEquipMakeInfo();
}

void updateUnLockInfo() {
    markCommanders(state.unlock, Affordable::toUnlock, NET_COMMANDER_UNLOCK_RED_UPDATE);
}

void updateUpgradeInfo() {
    markCommanders(state.upgrade, Affordable::toPromote, NET_COMMANDER_UPGRADE_RED_UPDATE);
}

void updatePointInfo() {
    markCommanders(state.point, hasSkillPoints, NET_COMMANDER_POINT_RED_UPDATE);
}

void updateEquipInfo() {
    state.equip.clear();
    for (const CommanderEntry& commander : PlayerInfo::state.commanderList) {
        // A locked commander gets no equipment mark, whatever the bag holds.
        if (!commander.isUnLock) continue;
        for (int part = 0; part < Constant::kCommanderEquipSlots; ++part) {
            const bool canEquip = Affordable::toEquip(Occupation::Commander, commander.equipSnapList, part);
            // With template 7 and a fitting equipment for part 2, the pair (7, 3) is stored.
            state.equip.set(commander.leaderTempID, slotOf(part), canEquip);
        }
    }
    tell(NET_COMMANDER_EQUIP_RED_UPDATE);
}

void updateEquipMakeInfo() {
    state.equipMake.clear();
    for (const CommanderRecipe& recipe : CommanderRecipe::all()) {
        state.equipMake.set(recipe.equipTempID, slotOf(recipe.bodyPart), Affordable::toCompose(recipe));
    }
    tell(NET_COMMANDER_EQUIPMAKE_RED_UPDATE);
}

bool isHasRed() {
    return isUnLockRed() || isUpgradeRed() || isPointRed() || isEquipRed();
}

bool isUnLockRed(std::optional<int> leaderTempID) {
    return state.unlock.has(leaderTempID);
}

bool isUpgradeRed(std::optional<int> leaderTempID) {
    return state.upgrade.has(leaderTempID);
}

bool isPointRed(std::optional<int> leaderTempID) {
    return state.point.has(leaderTempID);
}

bool isEquipRed(std::optional<int> leaderTempID) {
    return state.equip.has(leaderTempID);
}

bool isEquipRedBySlotNum(int leaderTempID, int slot) {
    return state.equip.has(leaderTempID, slot);
}

bool isEquipMakeRed() {
    return state.equipMake.has();
}

bool isEquipMakeRedByEquipID(int equipTempID) {
    return state.equipMake.has(equipTempID);
}

bool isEquipMakeRedBySlotNum(int slot) {
    // The empty first argument matches every equipment template, which leaves the slot alone to
    // decide.
    return state.equipMake.has(std::nullopt, slot);
}

}  // namespace salient::CommanderRed
