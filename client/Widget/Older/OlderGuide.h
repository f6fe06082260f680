#pragma once

#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

/// The older campaign page as the popups opened from it see it. Until the player has learnt to deploy his troops, it
/// points at what he should press next, and the popups move its pointer on. The page derives from this beside its
/// layer class.
class OlderGuide {
public:
    /// The page's tag on the running scene.
    static constexpr int kTag = 8014;

    HelpSlot helpLayer;

    /// Points at `target` in place of whatever the page has pointed at. `parent` covers the screen and receives the
    /// overlay. Does nothing without the page, and once the lesson is over.
    static void pointAt(Cue cue, GuidePoint target, Node& parent);

    virtual ~OlderGuide() = default;
};

}  // namespace salient
