#pragma once

#include <optional>

/// The marks that say which commander can be improved now. Commanders are named by their templates; in a query, one
/// left out means "any".
namespace salient::CommanderRed {

/// Works out every kind of mark.
void init();

// Each of these works out one kind at once, and sends that kind's event.
void updateUnLockInfo();
void updateUpgradeInfo();
void updatePointInfo();
void updateEquipInfo();
void updateEquipMakeInfo();

/// Any mark but those of equipment that can be made.
bool isHasRed();

bool isUnLockRed(std::optional<int> leaderTempID = {});
bool isUpgradeRed(std::optional<int> leaderTempID = {});
/// He has skill points to spend.
bool isPointRed(std::optional<int> leaderTempID = {});
/// An equipment of the bag fits one of his empty slots, or this one. Slots count from 1.
bool isEquipRed(std::optional<int> leaderTempID = {});
bool isEquipRedBySlotNum(int leaderTempID, int slot);

/// The fragments held make some commander equipment; this one; one for this slot.
bool isEquipMakeRed();
bool isEquipMakeRedByEquipID(int equipTempID);
bool isEquipMakeRedBySlotNum(int slot);

}  // namespace salient::CommanderRed
