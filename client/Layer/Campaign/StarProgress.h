#pragma once

#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Campaign.h"

namespace salient {

/// The bar of a chapter's stars, with its three chests. A chest shakes while it can be claimed, and a tap on any of
/// them opens `AwardGuanQia`. Its middle lies at its position.
class StarProgress : public Node {
public:
    StarProgress();

    void setProgress(int stars, int max);
    /// Asks the server which of that chapter's chests are claimed.
    void awardStatusRequest(int chapterID, Difficulty difficulty);

private:
    void showChests();
    void openAward();

    int starNum_ = 0;
    int chapterID_ = 0;
    Difficulty difficulty_ = Difficulty::Normal;
    std::vector<int> claimed_;  ///< The stars of the chests claimed.
};

}  // namespace salient
