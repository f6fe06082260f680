#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// Builds the next scene, at the moment when the screen is covered.
using SceneMaker = std::function<std::unique_ptr<Scene>()>;

/// The cover that scene changes go behind: it dims the running scene, or closes a door of clouds over it. It takes no
/// touches, and goes with that scene.
class Loading : public Layer {
public:
    static constexpr float kFadeSeconds = 0.2f;

    /// Covers the running scene and calls `change`, which replaces it: in the next frame or, with `showDoor`, once the
    /// clouds have closed and the features' sheets are unloaded. If it has asked for a scene, the clouds open over
    /// that. `change` may outlive the node that asked for it, so it holds nodes only by `Ref`.
    static Loading* createAndRun(std::function<void()> change, bool showDoor = false);
    /// The usual change: to the scene that `next` makes, through a fade.
    static Loading* goTo(SceneMaker next, float fadeSeconds = kFadeSeconds, bool showDoor = false);

    /// Closed clouds that swallow every touch, and open and go once their scene has fully entered.
    static std::unique_ptr<Layer> createAndOpen();
    /// Removes the latest cover, if it is still there: for a scene that was covered by a push, not replaced.
    static void release();

    /// Says in the middle of the screen that something is loading.
    void loadingAnimation();

private:
    void dim(std::function<void()> change);
    void closeDoor(std::function<void()> change);
};

}  // namespace salient
