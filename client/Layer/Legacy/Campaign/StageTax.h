#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/Com/Engine.h"
#include "client/Layer/Campaign/StageView.h"

/// The tax of a passed stage, which can be collected once its `intervalHour` have gone by since the last time.
namespace salient::StageTax {

/// The seconds until then by this device's clock; 0 or less once it is ready.
int secondsLeft(const StageView& stage);
/// "7:05:09".
std::string clockText(int seconds);

/// Collects it. `done` gets the coins, or nothing if the server has refused or its reply says nothing of the stage.
void collect(Owner owner, int stageID, std::function<void(std::optional<int> coins)> done);

}  // namespace salient::StageTax
