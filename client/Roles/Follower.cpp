/*
 * Plays a unit's orders on its smaller copy after a random pause. Most order methods record the
 * new state at once and leave the animation to a timer on clock_, so a later order is checked
 * against what was last ordered, not what is already drawn. Death is the exception: it shows at
 * once, drops whatever is still waiting and uses the same clock to time the removal.
 */
#include "client/Roles/Follower.h"

#include "base/Random.h"

namespace salient {
namespace {

using namespace UnitAnimation;

constexpr int kLongestHesitation = 50;  // hundredths of a second
constexpr float kCorpseSeconds = 2;

}  // namespace

Follower::Follower(std::string_view file, float scale, Occupation occupation)
    : UnitFigure(file, scale, occupation, {.weakened = 0.7f, .wreck = 0.6f, .ghost = 0.7f}), clock_(emplace<Node>()) {}

void Follower::afterHesitating(std::function<void()> step) {
    // The cast comes before the division, so a draw of 25 waits 0.25 s instead of being cut to 0.
    clock_->delay(static_cast<float>(base::Random::cosmetics().between(0, kLongestHesitation)) / 100, std::move(step));
}

void Follower::followStand() {
    if (isDead()) return;
    // A start that it still owes would otherwise leave it running beside a unit that has halted.
    if (ani_state() == AniState::Run) clock_->stopAllActions();
    settle();
}

void Follower::followRun() {
    startRunning(kRun);
}

void Follower::followFastRun() {
    startRunning(kDash);
}

void Follower::startRunning(std::string_view animation) {
    if (isDead() || ani_state() == AniState::Run) return;
    setState(AniState::Run);
    // The lambda keeps only a view, so the text must outlive the pause. A name held in a
    // std::string has to be copied, as followUseSkill does.
    afterHesitating([this, animation] {
        setAnimation(animation, true);
        // Another order may have changed the state during the pause; this brings it back in line
        // with the loop that now starts.
        setState(AniState::Run);
    });
}

void Follower::followShoot() {
    if (isDead()) return;
    setState(AniState::Shoot);
    afterHesitating([this] { setAnimation(onTheMove(kShoot)); });
}

void Follower::followUseSkill(const std::string& animation) {
    if (isDead()) return;
    setState(AniState::Skill);
    afterHesitating([this, animation] { setAnimation(onTheMove(animation)); });
}

void Follower::followHurt() {
    // A flinch does not cut off a shot. The state changes only when the flinch starts, so until
    // then the follower still counts as doing what it did before.
    if (isDead() || ani_state() == AniState::Shoot || ani_state() == AniState::RunShoot) return;
    afterHesitating([this] {
        setAnimation(kHurt);
        setState(AniState::Hurt);
    });
}

void Follower::followWin() {
    if (isDead()) return;
    setState(AniState::Win);
    afterHesitating([this] {
        setRunning(false);
        setAnimation(kWin, true);
        setState(AniState::Win);
    });
}

void Follower::followLanding(bool isrun) {
    if (isDead()) return;
    setState(AniState::Landing);
    setAnimation(kLanding);
    setRunning(isrun);
}

void Follower::followDead() {
    if (isDead()) return;
    setState(AniState::Dead);
    fall();
    removeWeakened();
    showRemains();
    // Must come before the delay below: it drops animations still waiting to play on the corpse,
    // and afterwards it would cancel the removal too.
    clock_->stopAllActions();
    clock_->delay(kCorpseSeconds, [this] { removeFromParent(); });
}

}  // namespace salient
