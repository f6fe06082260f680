#pragma once

#include "client/Com/Engine.h"
#include "common/Rules/FightStarCheck.h"

namespace engine {
class Skeleton;
}

namespace salient {

/// The three stars of a running stage: first those that a win would bring now, then the outlines of those that can
/// still be won. The others break, and are whole again should their conditions be. About 110 by 36 points, centred on
/// its position.
class FightStarUI : public Node {
public:
    FightStarUI();

    int curStar() const { return stars_.won; }
    void show(StarStanding stars);

private:
    engine::Skeleton* animation_;
    StarStanding stars_{.won = FightStarCheck::kMaxStars};
};

}  // namespace salient
