/*
 * Draws the way between two scenes by visiting the outgoing one, the incoming one or both. The
 * timed kinds share one course: an action queued at construction moves `progress_`, each `draw`
 * only reads it, and the last step calls `finish`. `TransitionByOrder` has no clock of its own.
 */
#include "engine/Scene/Transitions.h"

#include <algorithm>
#include <cmath>

#include "engine/Render/Renderer.h"
#include "engine/Scene/Director.h"

namespace engine {
namespace {

/// A transition that lasts a given time.
class TimedTransition : public Transition {
protected:
    explicit TimedTransition(float seconds) {
        // Both steps are actions of this node, so stopping its actions would also drop the call to
        // `finish`.
        run(act::sequence({act::tween(seconds, [this](float t) { progress_ = t; }), act::call([this] { finish(); })}));
    }
    float progress() const { return progress_; }

private:
    float progress_ = 0;
};

class Fade : public TimedTransition {
public:
    Fade(float seconds, Color through) : TimedTransition(seconds), through_(through) {}

private:
    void draw(Renderer& renderer, const DrawState& state) override {
        (progress() < 0.5f ? outgoing() : incoming()).visit(renderer, state);
        // Rises from 0 to 1 at halfway, where the scenes change places unseen, and falls back: at
        // progress 0.25 it is 0.5, an alpha of 127.
        const float cover = 1 - std::abs(2 * progress() - 1);
        renderer.fill({.globalZ = std::numeric_limits<int>::max()}, renderer.view(),
                      through_.withAlpha(static_cast<int>(255 * cover)));
    }

    Color through_;
};

class FadeUp : public TimedTransition {
public:
    explicit FadeUp(float seconds) : TimedTransition(seconds) {}

private:
    void draw(Renderer& renderer, const DrawState& state) override {
        constexpr int kStrips = 12;
        constexpr float kFolding = 3;  // how many strips are folding at any one time
        const Rect view = renderer.view();
        const float pitch = view.size.height / kStrips;
        // Runs on past the last strip so that it too can close: strip 11 is gone at 14. At
        // progress 0.4 this is 6: strips 0 to 3 are gone, 4 has a third left, 5 two thirds.
        const float front = progress() * (kStrips + kFolding);

        // Each band shows one scene only, so that neither's global z can reach over the other.
        float bottom = view.bottom();
        // Fills from the end of the last band up to `top`, so calls must come in rising order.
        const auto band = [&](Scene& scene, float top) {
            if (top <= bottom) return;
            const auto clip = renderer.clip(state, {view.left(), bottom, view.size.width, top - bottom});
            scene.visit(renderer, state);
            bottom = top;
        };
        for (int strip = 0; strip < kStrips; ++strip) {
            const float left = std::clamp(1 - (front - static_cast<float>(strip)) / kFolding, 0.0f, 1.0f);
            const float middle = view.bottom() + (static_cast<float>(strip) + 0.5f) * pitch;
            if (left == 0) continue;
            band(incoming(), middle - left * pitch / 2);
            // Strips above a whole one are whole too, so one outgoing band takes them all and
            // later calls return at once.
            band(outgoing(), left == 1 ? view.top() : middle + left * pitch / 2);
        }
        band(incoming(), view.top());
    }
};

class SlideIn : public TimedTransition {
public:
    SlideIn(float seconds, Vec2 from) : TimedTransition(seconds), from_(from) {}

private:
    void draw(Renderer& renderer, const DrawState& state) override {
        const Vec2 way = renderer.view().size.at(from_);
        const float done = ease(Ease::QuadOut, progress());
        const auto show = [&](Scene& scene, Vec2 offset) {
            const DrawState moved{state.toWorld * Affine::from(offset, 0, {1, 1})};
            // Moves with the scene, so that what overhangs its edge does not show over the other.
            const auto clip = renderer.clip(moved, renderer.view());
            scene.visit(renderer, moved);
        };
        // The two stay one `way` apart: from {1, 0} at progress 0.5, `done` is 0.75, so they lie
        // at -0.75 and 0.25 of the width.
        show(outgoing(), way * -done);
        show(incoming(), way * (1 - done));
    }

    Vec2 from_;
};

}  // namespace

std::unique_ptr<Transition> transition::fade(float seconds, Color through) {
    return std::make_unique<Fade>(seconds, through);
}

std::unique_ptr<Transition> transition::fadeUp(float seconds) {
    return std::make_unique<FadeUp>(seconds);
}

std::unique_ptr<Transition> transition::slideIn(float seconds, Vec2 from) {
    return std::make_unique<SlideIn>(seconds, from);
}

TransitionByOrder::TransitionByOrder(std::function<void()> begun, bool isIn) : begun_(std::move(begun)), isIn_(isIn) {}

void TransitionByOrder::onEnter() {
    if (begun_) begun_();
}

void TransitionByOrder::draw(Renderer& renderer, const DrawState& state) {
    (isIn_ ? outgoing() : incoming()).visit(renderer, state);
    // Above whatever global z the lower scene uses.
    (isIn_ ? incoming() : outgoing()).visit(renderer, {state.toWorld, state.tint, std::numeric_limits<int>::max()});
}

}  // namespace engine
