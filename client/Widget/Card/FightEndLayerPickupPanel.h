#pragma once

#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Award.h"

namespace salient {

/// One card of a strip of rewards.
struct RewardEntry {
    Award award;
    bool isMapGet = false;  ///< It was picked up on the tactical map, and says so.

    bool operator==(const RewardEntry&) const = default;
};

/// A row of reward cards that stands on its lower left corner. An arrow beyond either end scrolls it by a card, and
/// shows only while there are more cards that way.
class FightEndLayerPickupPanel : public Node {
public:
    static constexpr Size kDefaultSize{315, 90};

    explicit FightEndLayerPickupPanel(std::vector<RewardEntry> entries, Size size = kDefaultSize);

    /// The left arrow and the right, for a caller that wants them elsewhere.
    Node* bt1() const { return child("bt1"); }
    Node* bt2() const { return child("bt2"); }
};

}  // namespace salient
