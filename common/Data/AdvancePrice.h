#pragma once

#include <vector>

#include "common/Data/Award.h"
#include "common/Data/Row.h"

namespace salient::Tool {

/// The materials of the step into a stage, by its row of `SoldierJinJieTemp`, which has their ids and numbers in two
/// lists.
std::vector<Material> advanceMaterials(const Row& stage);

}  // namespace salient::Tool
