#pragma once

#include <memory>

#include "client/Com/Engine.h"

namespace salient {

/// The bar that follows a battlefield race, as the tactical map that carries it sees it.
class RaceBar : public Node {
public:
    /// How far the army has come, from 0 to 1.
    virtual void showProgress(float ratio) = 0;
    /// Brings down the towers of a boss, counted from 1.
    virtual void showBossBeaten(int bossIndex) = 0;
};

namespace Routes {

/// The tactical map of a stage of `GuanKaTemp`, to replace the running scene. What is being played begins with it, and
/// the stage's `mapType` tells the mode. Throws when the stage has no row or no map.
std::unique_ptr<Scene> tacticalMapScene(int stageID);
/// Another attempt at the map that is being played. Its auto-battle ticket stays good.
std::unique_ptr<Scene> tacticalMapAgain();

/// Made by the battlefield race, for its map.
std::unique_ptr<RaceBar> raceBar(int bossCount);

}  // namespace Routes
}  // namespace salient
