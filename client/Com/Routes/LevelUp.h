#pragma once

#include <memory>

#include "client/Com/Engine.h"

namespace salient {

/// What a rise in the player's level has brought.
struct LevelUpInfo {
    int lastlv = 0;
    int curlv = 0;
    int lastOnBattle = 0;  ///< Open slots of the line-up.
    int curOnBattle = 0;
    int lastControl = 0;  ///< Command points.
    int curControl = 0;

    bool showOnBattle() const { return curOnBattle != lastOnBattle; }
    bool showControl() const { return curControl > lastControl; }
};

/// The level-up popup as its hosts see it. They place it, take its touches and close it.
class LevelUpPopup : public Layer {
public:
    virtual bool isAnimating() const { return false; }
    /// Jumps to the end of the animation.
    virtual void quickEndAnimation() {}
};

namespace Routes {

std::unique_ptr<LevelUpPopup> levelUpPopup(const LevelUpInfo& info);

}  // namespace Routes
}  // namespace salient
