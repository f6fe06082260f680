#pragma once

/// The popup that makes an item from its recipe.
namespace salient::EquipFusion {

void open(int tempID);

}  // namespace salient::EquipFusion
