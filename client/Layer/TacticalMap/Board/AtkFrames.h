#pragma once

#include <span>

#include "client/Layer/TacticalMap/Board/TitledConfig.h"
#include "common/Rules/AttackRange.h"

namespace salient {

/// Marks the squares that the active unit can attack, its preferred one apart. Put it at the unit's position.
class TankAtkFrame : public Node {
public:
    explicit TankAtkFrame(const TitledConfig& config) : config_(config) {}

    /// Builds the markers on the first call; another range needs another overlay.
    void reSetFrame(const AttackRange& range);
    /// Does nothing before the markers are built.
    void setVisi(bool visible);

private:
    TitledConfig config_;
};

/// Marks the squares that enemies can attack. It lies at the board's origin.
class NpcAtkFrame : public Node {
public:
    explicit NpcAtkFrame(const TitledConfig& config) : config_(config) {}

    /// Moves an enemy's markers to its position; they are built when it is first named.
    void reSetFrame(int npcMapIndext, std::span<const RangeOffset> atkRect, Vec2 position);
    void removeFrame(int npcMapIndext) { removeChild(npcMapIndext); }

private:
    TitledConfig config_;
};

}  // namespace salient
