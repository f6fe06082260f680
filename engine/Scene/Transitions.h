#pragma once

#include "engine/Scene/Scene.h"

/// The stock transitions, for `Director::replaceScene` and `pushScene`.
namespace engine::transition {

/// Fades the old scene into a colour, and the new one out of it.
std::unique_ptr<Transition> fade(float seconds, Color through = Color::Black);

/// The old scene folds away in strips from the bottom up.
std::unique_ptr<Transition> fadeUp(float seconds);

/// The new scene pushes the old one out. It comes from the side that `from` points to: {1, 0} is the right.
std::unique_ptr<Transition> slideIn(float seconds, Vec2 from);

}  // namespace engine::transition

namespace engine {

/// Draws both scenes, one over the other, until `finish` is called.
class TransitionByOrder : public Transition {
public:
    /// With `isIn` the incoming scene lies on top, else the outgoing one. `begun` is called when it begins.
    TransitionByOrder(std::function<void()> begun, bool isIn);

private:
    void onEnter() override;
    void draw(Renderer& renderer, const DrawState& state) override;

    std::function<void()> begun_;
    bool isIn_;
};

}  // namespace engine
