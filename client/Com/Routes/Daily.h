#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

/// What the hub of the daily activities shows. Only `Endless` and `Battlefield` have tabs.
enum class DailyPage { ExperienceCopy = 1, AdvanceCopy, Convoy, Endless, WorldBoss, Battlefield };

/// The hub of the daily activities.
std::unique_ptr<Scene> dailyScene(DailyPage page = DailyPage::Endless);
std::unique_ptr<Scene> battlefieldScene();

enum class RaceResult {
    Defeated = 0,  ///< A boss was too strong.
    Outrun = 1,    ///< Every boss fell, but to the opponent sooner.
    Won = 2,
};
/// The overlay that ends a battlefield race. It reports the end, and has its own way out.
std::unique_ptr<Node> raceSettlement(RaceResult result);

}  // namespace salient::Routes
