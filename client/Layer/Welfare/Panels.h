#pragma once

#include <memory>

#include "client/Com/Engine.h"
#include "common/Data/ActivityTab.h"

namespace salient {

class ActivityWindow;

/// The panel of a tab. It asks the server for its state as it is made; its requests and timers end with it.
std::unique_ptr<Node> createActivityPanel(ActivityTab tab, ActivityWindow& window);

}  // namespace salient
