/*
 * Sends a looping skeleton from one point to another, in an arc or a straight line. A caller turns
 * the skill's number into a kind with `kindOf` and hands that to `launch`, which places the node,
 * runs the action built by `flight` and then calls back. All kinds take `kFlightSeconds`, so the
 * callback's timing doesn't depend on the kind.
 */
#include "client/Effect/Flyer.h"

#include "base/Random.h"
#include "client/Effect/EffectSkeleton.h"
#include "common/Rules/Skill.h"

namespace salient {
namespace {

constexpr int kArcPath = 2;
constexpr int kPlainPath = 3;
/// Makes the eased line slow at first and fastest at the end.
constexpr float kLineEaseRate = 0.28f;
constexpr float kArcStartAngle = -15;
constexpr float kArcEndAngle = 25;
constexpr int kLowestArc = 50;
constexpr int kHighestArc = 150;

}  // namespace

Flyer::Flyer(std::string_view id, bool isright) : Flyer(SkeletonCue::parse(id), isright) {}

Flyer::Flyer(const SkeletonCue& cue, bool isright) : Skeleton(skeletonFile(cue.name)) {
    if (isright) setRotation(180);
    setAnimation(cue.action, true);
}

// An empty optional equals neither constant, so a missing number gives `LINE`, as does a number
// other than 2 or 3.
Constant::Flyer Flyer::kindOf(std::optional<int> flightPath) {
    if (flightPath == kArcPath) return Constant::Flyer::JUMP;
    return flightPath == kPlainPath ? Constant::Flyer::PURE_LINE : Constant::Flyer::LINE;
}

void Flyer::launch(Vec2 from, Vec2 to, Constant::Flyer flytype, std::function<void()> callback) {
    setPosition(from);
    run(act::sequence({flight(to, flytype), act::call(std::move(callback))}));
}

Action Flyer::flight(Vec2 to, Constant::Flyer flytype) {
    if (flytype == Constant::Flyer::JUMP) {
        // An arc tilts from -15 to 25 degrees; the turn and the jump share one duration, so both
        // end on arrival.
        setRotation(kArcStartAngle);
        const auto height = static_cast<float>(base::Random::cosmetics().between(kLowestArc, kHighestArc));
        return act::spawn({act::rotateTo(kFlightSeconds, kArcEndAngle), act::jumpTo(kFlightSeconds, to, height)});
    }
    const Action line = act::moveTo(kFlightSeconds, to);
    return flytype == Constant::Flyer::LINE ? line.eased(act::powerOut(kLineEaseRate)) : line;
}

}  // namespace salient
