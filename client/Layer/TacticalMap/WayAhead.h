#pragma once

#include <vector>

#include "common/Rules/Grid.h"

namespace salient {

class MinMapUIPanel;

/// Where an army that never turns back can still come to, at best: whatever it can shoot at may fall, and whoever
/// pursues it may leave his tile.
class WayAhead {
public:
    explicit WayAhead(const MinMapUIPanel& map);

    /// The tiles that it can stand on, its own among them.
    const std::vector<Tile>& tiles() const { return tiles_; }
    /// Whether it can take a step or a shot. Without either no round passes any more, and nobody else moves.
    bool canAct() const { return canAct_; }

private:
    void spread(Tile from);
    Tile landing(Tile step) const;
    bool isInRange(Tile target) const;

    const MinMapUIPanel& map_;
    BlockedGrid grid_;
    std::vector<Tile> tiles_;
    bool canAct_ = false;
};

}  // namespace salient
