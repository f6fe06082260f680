#pragma once

#include <memory>

#include "client/Com/Engine.h"
#include "common/Data/ActivityTab.h"

namespace salient {

class ActivityWindow;

/// The panel of a tab. It asks the server for its state as it is made; its requests and timers end with it.
std::unique_ptr<Node> createActivityPanel(ActivityTab tab, ActivityWindow& window);

std::unique_ptr<Node> createGongGao();
std::unique_ptr<Node> createShouChong(ActivityWindow& window);
std::unique_ptr<Node> createYueKa();
std::unique_ptr<Node> createLianXu();
std::unique_ptr<Node> createQianDao();
std::unique_ptr<Node> createZaiXian();
std::unique_ptr<Node> createBaTian(ActivityWindow& window);
std::unique_ptr<Node> createLiBao();
std::unique_ptr<Node> createBuChong();
std::unique_ptr<Node> createHuoYue();
std::unique_ptr<Node> createVipAward();

}  // namespace salient
