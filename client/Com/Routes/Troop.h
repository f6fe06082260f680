#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> troopScene();
/// Shows the barracks in a `HostingWindow`. `onClosed` runs once that is gone.
void openBarracks(std::function<void()> onClosed);

}  // namespace salient::Routes
