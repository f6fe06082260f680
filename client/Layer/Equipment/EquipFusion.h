#pragma once

#include <functional>

#include "client/Com/Engine.h"

/// The popup that makes an item from its recipe.
namespace salient::EquipFusion {

/// `onClosed` is dropped if its owner has gone by then.
void open(int tempID, Owner owner, std::function<void()> onClosed);

}  // namespace salient::EquipFusion
