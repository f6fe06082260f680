#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Math/Color.h"
#include "engine/Math/Ease.h"
#include "engine/Math/Geometry.h"
#include "engine/Scene/Pooled.h"

namespace engine {

class Node;

/// The description of something that a node does over time. A plain value: copy it, keep it, run it on many nodes.
///
///     panel->run(act::sequence({act::scaleTo(0.3, 1).eased(Ease::BackOut), act::call([this] { shown(); })}));
///
/// An action reads the node's state when its turn comes, not when it is made, and ends exactly on its target.
class Action {
public:
    /// One performance of an action.
    struct Run {
        Node& node;
        bool stopped = false;  ///< set by a callback that stops the node's actions, so that no later step follows
    };
    class Step;
    using Start = std::function<Step(Run&)>;

    Action(float duration, Start start);

    /// In seconds; infinite for an endless action.
    float duration() const { return duration_; }
    Step start(Run& run) const;

    /// The same action with its time bent by a curve.
    Action eased(Ease curve) const;
    Action eased(std::function<float(float)> curve) const;

private:
    float duration_;
    Start start_;
};

/// Holds a function that shows the state `seconds` into an action. The final call, which always comes, has `last` set.
/// Only an endless action may be so old that a float can't tell one frame from the next.
class Action::Step {
public:
    Step() = default;
    template <std::invocable<float, bool> Show>
    requires(!std::same_as<Show, Step>) Step(Show show) : closure_(new ClosureOf<Show>(std::move(show))) {}

    explicit operator bool() const { return closure_ != nullptr; }
    void operator()(double seconds, bool last) const { closure_->show(seconds, last); }

private:
    struct Closure : Pooled {
        virtual ~Closure() = default;
        virtual void show(double seconds, bool last) = 0;
    };

    template <class Show>
    struct ClosureOf final : Closure {
        explicit ClosureOf(Show function) : function(std::move(function)) {}
        void show(double seconds, bool last) override { function(seconds, last); }

        Show function;
    };

    std::unique_ptr<Closure> closure_;
};

/// The actions. Times are seconds and come first. The `...By` forms add to whatever else moves the node meanwhile.
namespace act {

Action moveTo(float seconds, Vec2 position);
Action moveBy(float seconds, Vec2 distance);
Action jumpTo(float seconds, Vec2 position, float height, int jumps = 1);
Action scaleTo(float seconds, float scale);
Action scaleTo(float seconds, float scaleX, float scaleY);
Action scaleBy(float seconds, float factor);
/// Takes the shorter way round.
Action rotateTo(float seconds, float degrees);
Action rotateBy(float seconds, float degrees);
Action fadeTo(float seconds, int opacity);
Action fadeIn(float seconds);
Action fadeOut(float seconds);
Action tintTo(float seconds, Color color);
/// Calls `apply` each frame with the progress from 0 to 1.
Action tween(float seconds, std::function<void(float progress)> apply);

Action delay(float seconds);
/// The callback may stop its node's actions or remove its node.
Action call(std::function<void()> callback);
Action place(Vec2 position);
Action show();
Action hide();
Action removeSelf();

/// One after another.
Action sequence(std::vector<Action> actions);
/// All at once, for as long as the longest lasts.
Action spawn(std::vector<Action> actions);
Action repeat(Action action, int times);
/// Ends at most one round a frame.
Action forever(Action action);

/// Curves for `eased`: t to the power of `rate`, and of 1 / `rate`.
std::function<float(float)> powerIn(float rate);
std::function<float(float)> powerOut(float rate);

}  // namespace act
}  // namespace engine
