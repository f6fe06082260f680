#pragma once

#include <functional>
#include <optional>

#include "client/Global/OpenControl.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

/// The way into a feature from a menu entry or a building.
struct Entrance {
    std::optional<OpenControl::func> gate;
    std::function<void()> open;
    std::function<bool()> isMarked;
    /// Reported when the player goes in.
    std::optional<int> trackingStep;

    bool isOpen(OpenControl::Tip tip = OpenControl::Tip::Silent) const;
    bool hasRedPoint() const { return isMarked && isMarked(); }
    /// Goes in, or says why the feature is locked and gives false.
    bool enter() const;
};

/// The usual `open`: a change of scene behind the loading cover.
std::function<void()> toScene(SceneMaker next, float fadeSeconds = Loading::kFadeSeconds);

}  // namespace salient
