#pragma once

#include <array>
#include <vector>

#include "client/Layer/Campaign/HostedPanel.h"
#include "common/Data/Campaign.h"

namespace salient {

/// The three star chests of a chapter, each with its first reward and a button that claims it.
class AwardGuanQia : public HostedPanel {
public:
    struct Chapter {
        int num = 0;  ///< The stars earned.
        int chapID = 0;
        int diff = 0;
        std::vector<int> starArray{};  ///< The thresholds of the chests claimed.
        std::array<int, 3> thresholds = Campaign::kChestStars;
    };

    explicit AwardGuanQia(Chapter chapter);

    /// The thresholds of the chests claimed, also of those that were claimed here.
    const std::vector<int>& claimed() const { return chapter_.starArray; }
    void showClaimed(std::vector<int> thresholds);

private:
    enum class State { Claimable = 1, Claimed = 2, NotReached = 3 };

    State stateOf(int threshold) const;
    void buildCard(Node& card, int threshold, const std::vector<Award>& awards);
    void claim(Node& card, int threshold, const std::vector<Award>& awards);
    static void showState(Node& card, State state);

    Chapter chapter_;
};

}  // namespace salient
