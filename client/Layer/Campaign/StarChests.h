#pragma once

#include <array>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Campaign.h"

namespace salient {

class AwardGuanQia;

/// What the two bars of a chapter's stars have in common: they know which of its three chests are claimed, and open
/// `AwardGuanQia` for the others.
class StarChests : public Node {
public:
    /// Asks the server which of that chapter's chests are claimed, and then shows them anew, also in the open popup.
    void awardStatusRequest(int chapterID, Difficulty difficulty);

protected:
    /// So many stars open each chest.
    using Thresholds = std::array<int, 3>;
    explicit StarChests(const Thresholds& thresholds);

    virtual void showChests() = 0;

    const Thresholds& thresholds() const { return thresholds_; }
    /// Whether the player has the stars for a chest and has not claimed it.
    bool waits(std::size_t chest) const;
    void openAward();

    int starNum_ = 0;  ///< The stars earned.

private:
    Thresholds thresholds_;
    int chapterID_ = 0;
    Difficulty difficulty_ = Difficulty::Normal;
    std::vector<int> claimed_;  ///< The stars of the chests claimed.
    Ref<AwardGuanQia> popup_;
};

}  // namespace salient
