#pragma once

#include "client/Roles/Role.h"

namespace salient {

/// Puts a troop on a test stage, under a tag by which attacks name it as their target.
Role* placeUnit(Node& stage, std::unique_ptr<Role> unit, int tag, Vec2 position, bool facesLeft);

/// An attack on one unit of the stage.
AttackArgs attackOn(const Role& target, Node& stage, std::function<void()> done = {});

}  // namespace salient
