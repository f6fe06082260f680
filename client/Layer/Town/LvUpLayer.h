#pragma once

#include "client/Com/Routes/LevelUp.h"

namespace salient {

/// The level-up popup: an animation over a dimmed screen, then the player's portrait and name with the old level and
/// the new. Its host takes the taps and closes it.
class LvUpLayer : public LevelUpPopup {
public:
    explicit LvUpLayer(const LevelUpInfo& info);

    /// True until the host ends the animation, so that the first tap never closes the popup.
    bool isAnimating() const override { return !isEnded_; }
    void quickEndAnimation() override;

private:
    Ref<Node> details_;
    bool isEnded_ = false;
};

}  // namespace salient
