/*
 * Makes small motions in two ways. A shake is a named child node with its own timer, so a second
 * call finds the one at work and aims it anew. Text effects are actions built around a shared
 * pulse, which the caller runs on its node.
 */
#include "client/Effect/EffectManager.h"

#include "base/Random.h"
#include "common/Data/ParseNumber.h"

namespace salient::EffectManager {
namespace {

/// The state of a shake. It is a child of the node that it shakes, and so ends with it.
class Shaker : public Node {
public:
    static constexpr const char* kName = "shaker";

    Shaker() {
        setName(kName);
        Director::get().scheduler().every(this, kInterval, [this] { jolt(); });
    }

    void aim(float seconds, float strength) {
        duration_ = seconds;
        strength_ = strength;
    }

private:
    static constexpr float kInterval = 0.03f;

    void jolt() {
        // Read at the first jolt, since the constructor runs before there is a parent. `aim`
        // leaves `jolts_` alone, so a new aim cannot take a displaced position for the place of
        // rest.
        if (jolts_ == 0) rest_ = parent()->position();
        const float elapsed = static_cast<float>(jolts_++) * kInterval;
        // A duration of zero or less ends at the first jolt, which also keeps the division below
        // from dividing by zero.
        if (elapsed > duration_ || duration_ <= 0) {
            parent()->setPosition(rest_);
            removeFromParent();
            return;
        }
        const auto sign = [] { return base::Random::cosmetics().between(0, 1) * 2 - 1; };
        const Vec2 corner{sign(), sign()};
        // The offset shrinks evenly: with 0.5 seconds and strength 8, it is 8 * 0.2 / 0.5 = 3.2
        // points on each axis after 0.3 seconds.
        parent()->setPosition(rest_ + corner * (strength_ * (duration_ - elapsed) / duration_));
    }

    float duration_ = 0;
    float strength_ = 0;
    int jolts_ = 0;
    Vec2 rest_;
};

// Shared by the pulse and the delays beside it, so that the lift and the text change begin just as
// the peak is reached.
constexpr float kSwellSeconds = 0.1f;

Action pulse(float peak) {
    std::vector<Action> steps{act::scaleTo(kSwellSeconds, peak)};
    for (const float scale : {0.8f, 1.1f, 0.9f, 1.0f}) steps.push_back(act::scaleTo(0.07f, scale));
    return act::sequence(std::move(steps));
}

Action flutter(float firstRise, float secondRise, std::function<void()> callback) {
    // Rise and fade both last one second (0.1 + 0.38 + 0.52 and 0.38 + 0.62); change them
    // together.
    const Action rise = act::sequence(
        {act::delay(kSwellSeconds), act::moveBy(0.38f, {0, firstRise}), act::moveBy(0.52f, {0, secondRise})});
    const Action fade = act::sequence({act::fadeTo(0.38f, 255), act::fadeTo(0.62f, 0)});
    const Action all = act::spawn({rise, pulse(1.2f), fade});
    return callback ? act::sequence({all, act::call(std::move(callback))}) : all;
}

}  // namespace

void Shake(Node* node, float seconds, float strength) {
    auto* shaker = node->tryChild<Shaker>(Shaker::kName);
    (shaker ? shaker : node->emplace<Shaker>())->aim(seconds, strength);
}

bool isShaking(const Node* node) {
    return node->tryChild<Shaker>(Shaker::kName) != nullptr;
}

float shockSeconds(std::string_view text) {
    std::string digits(text);
    // Takes off the unit, so "0.3s" is parsed as "0.3".
    std::erase(digits, 's');
    return parseNumber<float>(digits).value_or(kShakeSeconds);
}

Action getFlutterAction(std::function<void()> callback) {
    return flutter(44, 40, std::move(callback));
}

Action getFlutterAction1(std::function<void()> callback) {
    return flutter(68, 60, std::move(callback));
}

Action getChangeTextAction(std::function<void()> change) {
    return act::spawn({pulse(1.4f), act::sequence({act::delay(kSwellSeconds), act::call(std::move(change))})});
}

}  // namespace salient::EffectManager
