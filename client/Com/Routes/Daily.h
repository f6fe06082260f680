#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

enum class DailyPage { Endless = 4, Battlefield = 6 };

/// The hub of the daily activities.
std::unique_ptr<Scene> dailyScene(DailyPage page = DailyPage::Endless);
std::unique_ptr<Scene> battlefieldScene();

}  // namespace salient::Routes
