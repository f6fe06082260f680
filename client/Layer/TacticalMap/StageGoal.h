#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "common/Data/Row.h"
#include "common/Rules/MapObject.h"

namespace salient {

class WayAhead;

/// When a tactical map is won and when it is lost, by its row of `GuanKaTemp`.
class StageGoal {
public:
    /// How the run stands at the end of a round.
    struct Standing {
        bool isCleared = false;  ///< Every enemy has been placed, and none is left.
        int enemiesLeft = 0;
        int enemiesPassed = 0;  ///< Those of them who are out of reach for good.
        int killNpcPoint = 0;
        bool isOutOfFuel = false;  ///< The fuel does not pay for another round.
    };

    StageGoal(const Row& stage, std::span<const MapObject> objects);

    /// Reaching the end area wins too, but only after its talk.
    bool isWon(const Standing& standing) const;
    bool isInEndArea(MapCell cell) const;
    /// Why the stage can't be won any more, in words for the player. Empty while it can.
    std::string_view whyHopeless(const Standing& standing, const WayAhead& way) const;
    bool isLost(int roundsPlayed) const { return roundLimit_ && roundsPlayed >= *roundLimit_; }
    /// What the player is asked to do. Empty if the map alone cannot be won.
    std::string words() const;
    /// Running dry is this stage's aim, and brings no boss.
    bool wantsFuelSpent() const { return winIndext_ == Win::SpendFuel; }

    /// Where to walk when nothing else is left: the first boss line, or any cell of the end area, the upper left first.
    const std::vector<MapCell>& endCells() const { return endCells_; }
    std::optional<int> lastBossLine() const { return lastBossLine_; }
    int goldLineColumn() const { return demand_; }

private:
    bool leadsOn(const WayAhead& way) const;

    /// The column `winCondition`. The first, and any other, cannot be won on the map.
    enum class Win { Boss = 1, ReachArea = 2, KillAll = 3, KillPoints = 4, SpendFuel = 5 };

    Win winIndext_;
    int demand_ = 0;  ///< The first number of `winDemand`.
    std::optional<int> roundLimit_;
    std::vector<MapCell> endCells_;
    std::optional<int> lastBossLine_;
};

}  // namespace salient
