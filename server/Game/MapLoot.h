#pragma once

#include <set>
#include <string_view>
#include <vector>

#include "common/Data/Award.h"

namespace salient {
struct MapObject;
}

namespace salient::server {

/// What can be picked up on a tactical map: the pickups that lie there, what its random ones may turn into, and what
/// its enemies may drop.
class MapLoot {
public:
    explicit MapLoot(std::string_view mapID);

    /// Whether one run can have brought all of this.
    bool canGive(const std::vector<Award>& pickups) const;
    int mostCoins() const { return mostCoins_; }

private:
    using Kind = std::pair<Constant::TYPETAB, int>;

    void addObject(const MapObject& object);
    void addSource(const std::vector<int>& itemIDs);

    /// The awards of which each place or enemy gives one at most.
    std::vector<std::set<Kind>> sources_;
    int mostCoins_ = 0;
};

}  // namespace salient::server
