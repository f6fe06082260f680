/*
 * Builds actions, which are a duration and a function that starts a run, and the steps that show a
 * run's state at a given time. Starting an action captures what it needs from the node, and each
 * later call of the step receives the time since the start, not since the last frame. Simple
 * actions go through `gradual` or `instant`; `sequence` and `repeat` share `backToBack`, and
 * `spawn` wraps its parts in sequences. `Run::stopped` is shared by all steps of a run, so that a
 * callback can silence those still to come.
 */
#include "engine/Action/Action.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "base/Error.h"
#include "engine/Scene/Node.h"

namespace engine {

// A negative duration becomes 0, so the action is over at once.
Action::Action(float duration, Start start) : duration_(std::max(duration, 0.0f)), start_(std::move(start)) {}

Action::Step Action::start(Run& run) const {
    return start_(run);
}

Action Action::eased(Ease curve) const {
    return eased([curve](float t) { return ease(curve, t); });
}

Action Action::eased(std::function<float(float)> curve) const {
    // The curve works on the share of the duration that has passed, and an infinite duration has
    // no such share.
    base::require(std::isfinite(duration_), "an endless action cannot be eased");
    return {duration_, [inner = *this, curve = std::move(curve)](Run& run) -> Step {
                return [step = inner.start(run), duration = inner.duration(), curve](float seconds, bool last) {
                    // A curve that gives 0.25 at half time shows a 2-second action at 0.5 s when 1
                    // s has passed. The last call goes round the curve, so the end is exact
                    // whatever the curve gives there, and a zero duration is not divided by.
                    step(last ? duration : curve(seconds / duration) * duration, last);
                };
            }};
}

namespace act {
namespace {

using Run = Action::Run;
using Step = Action::Step;

/// `begin` looks at the node and returns a function that shows a progress from 0 to 1.
template <class Begin>
Action gradual(float duration, Begin begin) {
    return {duration, [duration, begin](Run& run) -> Step {
                // `begin` runs when the action starts, so it sees what earlier actions left
                // behind.
                return [duration, apply = begin(run.node)](float seconds, bool last) mutable {
                    // The last call passes exactly 1, free of rounding and of 0 / 0 for a zero
                    // duration.
                    apply(last ? 1 : seconds / duration);
                };
            }};
}

/// Takes a property from its present value to `target`.
template <class Value, class Getter, class Setter>
Action changeTo(float seconds, Value target, Getter get, Setter set) {
    return gradual(seconds, [=](Node& node) {
        return [=, &node, from = Value(std::invoke(get, node))](float t) { set(node, mix(from, target, t)); };
    });
}

/// Moves along `offsetAt(progress)` by differences, so that other movements add to it.
template <class Path>
Action moveAlong(float seconds, Path offsetAt) {
    return gradual(seconds, [offsetAt](Node& node) {
        return [offsetAt, &node, base = node.position(), left = node.position()](float t) mutable {
            // Whatever others moved since the last frame goes into `base`. Moving by 10 from 0,
            // half way sets 5; if another action pushes the node to 7, `base` becomes 2 and the
            // move ends at 12.
            base += node.position() - left;
            node.setPosition(left = base + offsetAt(t));
        };
    });
}

Vec2 jumpOffset(float t, float height, int jumps) {
    // Each jump runs through a phase from 0 to 1, and 4p(1 - p) peaks at 1 in its middle. With
    // height 40 and 2 jumps, t = 0.25 is phase 0.5 and gives 40. At t = 1 the phase wraps to 0, so
    // the node lands.
    const float phase = std::fmod(t * static_cast<float>(jumps), 1.0f);
    return {0, height * 4 * phase * (1 - phase)};
}

template <class Effect>
Action instant(Effect effect) {
    // The effect runs on each call of the step. `backToBack` counts a zero-length action as over
    // on its first call, so there it runs once.
    return {0, [effect](Run& run) -> Step { return [effect, &run](float, bool) { effect(run.node); }; }};
}

/// Plays `actionAt(0)`, `actionAt(1)`, ... back to back; however long a frame, none of them is skipped.
template <class ActionAt>
Step backToBack(Run& run, int count, ActionAt actionAt) {
    // The present action's length is kept at hand, so that an ordinary frame reads nothing but this closure.
    return [=, &run, index = 0, begun = 0.0f, length = 0.0f, step = Step()](double seconds, bool last) mutable {
        // A callback may stop the run in the middle of a frame, so this is tested before each
        // action. With lengths 0.2, 0 and 0.5, a frame at 0.3 s finishes the first two and shows
        // the third at 0.1 s.
        for (; index < count && !run.stopped; ++index) {
            // Started only when its turn comes, so it reads the state that the previous action
            // left.
            if (!step) {
                length = actionAt(index).duration();
                step = actionAt(index).start(run);
            }
            // Compared as floats because the lengths are floats: 0.3 as a double lies just below
            // 0.3f, and the action would otherwise last a frame too long. `last` finishes all that
            // remain.
            const bool over = last || length == 0 || static_cast<float>(seconds) >= begun + length;
            step(over ? length : seconds - begun, over);
            if (!over) return;
            begun += length;
            // An empty step makes the next pass start the next action.
            step = {};
        }
    };
}

}  // namespace

Action moveTo(float seconds, Vec2 position) {
    return changeTo(seconds, position, &Node::position, [](Node& node, Vec2 value) { node.setPosition(value); });
}

Action moveBy(float seconds, Vec2 distance) {
    return moveAlong(seconds, [distance](float t) { return distance * t; });
}

Action jumpTo(float seconds, Vec2 position, float height, int jumps) {
    return gradual(seconds, [=](Node& node) {
        return [=, &node, from = node.position()](float t) {
            // Sets the position outright, so unlike `moveBy` it overrides other movements.
            node.setPosition(mix(from, position, t) + jumpOffset(t, height, jumps));
        };
    });
}

Action scaleTo(float seconds, float scale) {
    return scaleTo(seconds, scale, scale);
}

Action scaleTo(float seconds, float scaleX, float scaleY) {
    return changeTo(
        seconds, Vec2{scaleX, scaleY},
        [](Node& node) {
            return Vec2{node.scaleX(), node.scaleY()};
        },
        [](Node& node, Vec2 value) { node.setScale(value.x, value.y); });
}

Action scaleBy(float seconds, float factor) {
    return {seconds, [=](Run& run) {
                // The target is fixed at the start: a scale of 2 with a factor of 1.5 heads for 3.
                return scaleTo(seconds, run.node.scaleX() * factor, run.node.scaleY() * factor).start(run);
            }};
}

Action rotateTo(float seconds, float degrees) {
    return changeTo(
        seconds, degrees, [=](Node& node) { return degrees - std::remainder(degrees - node.rotation(), 360.0f); },
        [](Node& node, float value) { node.setRotation(value); });
}

Action rotateBy(float seconds, float degrees) {
    return gradual(seconds, [degrees](Node& node) {
        return [degrees, &node, shown = 0.0f](float t) mutable {
            // Adds only the progress made since the last call, so other rotations stay. For 90
            // degrees, going from 0.25 to 0.5 adds 22.5.
            node.setRotation(node.rotation() + degrees * (t - std::exchange(shown, t)));
        };
    });
}

Action fadeTo(float seconds, int opacity) {
    // Mixes in floats and rounds only what is shown, so rounding does not build up over a slow
    // fade.
    return changeTo(seconds, static_cast<float>(opacity), &Node::opacity,
                    [](Node& node, float value) { node.setOpacity(static_cast<int>(std::lround(value))); });
}

Action fadeIn(float seconds) {
    return fadeTo(seconds, 255);
}

Action fadeOut(float seconds) {
    return fadeTo(seconds, 0);
}

Action tintTo(float seconds, Color color) {
    return changeTo(seconds, color, &Node::color, [](Node& node, Color value) { node.setColor(value); });
}

Action tween(float seconds, std::function<void(float)> apply) {
    // Each run gets its own copy of `apply`, so state kept inside it starts afresh, unlike that of
    // `call`.
    return gradual(seconds, [apply = std::move(apply)](Node&) { return apply; });
}

Action delay(float seconds) {
    return gradual(seconds, [](Node&) { return [](float) {}; });
}

Action call(std::function<void()> callback) {
    // Shared, so that a callback with state keeps it from one round of a repeat to the next.
    const auto shared = std::make_shared<std::function<void()>>(std::move(callback));
    return instant([shared](Node&) {
        if (*shared) base::guarded(*shared);
    });
}

Action place(Vec2 position) {
    return instant([position](Node& node) { node.setPosition(position); });
}

Action show() {
    return instant([](Node& node) { node.setVisible(true); });
}

Action hide() {
    return instant([](Node& node) { node.setVisible(false); });
}

Action removeSelf() {
    return instant([](Node& node) { node.removeFromParent(); });
}

Action sequence(std::vector<Action> actions) {
    float duration = 0;
    // Summed in the same order as `begun` in `backToBack`, so both reach the same float total.
    for (const Action& action : actions) duration += action.duration();
    // The list is shared, so copies of the action and its runs do not copy the actions in it.
    return {duration, [all = std::make_shared<const std::vector<Action>>(std::move(actions))](Run& run) {
                return backToBack(run, std::ssize(*all), [all](int index) -> const Action& { return (*all)[index]; });
            }};
}

Action spawn(std::vector<Action> actions) {
    float duration = 0;
    for (Action& action : actions) {
        duration = std::max(duration, action.duration());
        action = sequence({std::move(action)});  // a sequence stays quiet once its own time is up
    }
    return {duration, [actions = std::move(actions)](Run& run) -> Step {
                std::vector<Step> steps;
                for (const Action& action : actions) steps.push_back(action.start(run));
                return [steps = std::move(steps)](double seconds, bool last) {
                    // No test of `run.stopped` is needed here: each step belongs to a sequence,
                    // which tests it before doing anything.
                    for (const Step& step : steps) step(seconds, last);
                };
            }};
}

Action repeat(Action action, int times) {
    return {action.duration() * static_cast<float>(times), [action, times](Run& run) {
                // Every round starts the action anew, so a repeated `moveTo` begins from wherever
                // the node then stands.
                return backToBack(run, times, [action](int) -> const Action& { return action; });
            }};
}

Action forever(Action action) {
    return {std::numeric_limits<float>::infinity(), [action](Run& run) -> Step {
                return [action, &run, step = action.start(run), begun = 0.0](double seconds, bool) mutable {
                    const float round = action.duration();
                    if (seconds - begun >= round) {
                        // Finishes the round exactly on its end before another begins, however
                        // late the frame is.
                        step(round, true);
                        // A callback in the round may have stopped the run, and then no new round
                        // may start.
                        if (run.stopped) return;
                        // Freed first, so that the next round gets the same memory and a crowd stays in order there.
                        step = {};
                        step = action.start(run);
                        // Time beyond a round counts towards the next, unless that would be over at once too.
                        begun = seconds - begun < 2 * round ? begun + round : seconds - round / 2;
                        // A zero-length round has had its turn in this frame; going on would run
                        // its effect again.
                        if (round == 0) return;
                    }
                    step(seconds - begun, false);
                };
            }};
}

std::function<float(float)> powerIn(float rate) {
    // For a positive rate, 0 and 1 stay in place. A rate of 2 turns 0.5 into 0.25, a slow start.
    return [rate](float t) { return std::pow(t, rate); };
}

std::function<float(float)> powerOut(float rate) {
    // The inverse curve: a rate of 2 turns 0.25 into 0.5, a fast start. The rate must not be 0.
    return powerIn(1 / rate);
}

}  // namespace act
}  // namespace engine
