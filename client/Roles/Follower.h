#pragma once

#include <functional>
#include <string>

#include "client/Roles/UnitFigure.h"

namespace salient {

/// A smaller copy of a unit, drawn beside it as its child. It does what the unit does, up to half a second late, and
/// deals no hits. Once dead it obeys no order.
class Follower : public UnitFigure {
public:
    Follower(std::string_view file, float scale, Occupation occupation);

    void followStand();
    void followRun();
    void followFastRun();
    void followShoot();
    void followUseSkill(const std::string& animation);
    void followHurt();
    void followWin();
    void followLanding(bool isrun);
    /// Falls, and leaves the scene two seconds later.
    void followDead();

    bool isDead() const { return ani_state() == AniState::Dead; }

protected:
    Node* ground() const override { return parent() ? parent()->parent() : nullptr; }

private:
    void startRunning(std::string_view animation);
    void afterHesitating(std::function<void()> step);

    /// Holds the timers, which must outlast `stopAllActions` on the follower.
    Node* clock_;
};

}  // namespace salient
