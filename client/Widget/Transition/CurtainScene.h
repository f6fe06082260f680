#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// A scene that stands between two others. It closes over the old one, and later opens over the new one; both times
/// the scene behind it is drawn too, for as long as the curtain says.
class CurtainScene : public Scene {
protected:
    /// Replaces the running scene with `curtain`.
    static void lower(std::unique_ptr<CurtainScene> curtain);

    /// Begins to hide the old scene, and calls `finishMoving` when that is done.
    virtual void close() = 0;
    /// The old scene is gone.
    virtual void onClosed() = 0;
    /// Begins to uncover the next scene, and calls `finishMoving` when that is done.
    virtual void open() = 0;

    /// Replaces this scene with `next`, opening over it; unless another change of scene has overtaken this one.
    void raise(std::unique_ptr<Scene> next);
    void finishMoving();

private:
    void onEnter() final;
    void onEnterTransitionFinish() final;
    void replaceSceneBy(std::unique_ptr<Scene> scene, std::unique_ptr<engine::Transition> movement);

    Ref<engine::Transition> movement_;
    bool hasClosed_ = false;
};

}  // namespace salient
