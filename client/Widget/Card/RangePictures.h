#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Row.h"
#include "common/Rules/AttackMode.h"

/// Pictures of what a troop can reach, centred on their position.
namespace salient::RangePictures {

/// On the tactical map: the squares that a row of `SoldierTemp` names, before the troop on the left.
std::unique_ptr<Node> onMap(const Row& troop);

/// In battle: sights on the slots that a pattern reaches from the middle, against nine enemies. They are green for a
/// pattern that names slots of the own side; one that asks what stands there marks none.
std::unique_ptr<Node> inBattle(AttackMode mode);

}  // namespace salient::RangePictures
