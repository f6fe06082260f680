#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> warehouseScene();
/// Shows the compose browser in a `HostingWindow`. `onClosed` runs once that is gone.
void openEquipCreate(std::function<void()> onClosed);

}  // namespace salient::Routes
