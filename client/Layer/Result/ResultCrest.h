#pragma once

#include "client/Widget/SkeletonPlayer.h"

namespace salient {

/// The banner of a victory or a defeat over a sheet of paper, in its place on the screen.
class ResultCrest : public SkeletonPlayer {
public:
    explicit ResultCrest(bool isWin);

    /// Unfolds, with so many stars, and then stays. Any number but 1 to 3 shows a badge in their place.
    void showStars(int stars);
    /// Cuts that short.
    void loop();
    /// Unfolds with a banner that only says that the battle is over.
    void showEnd();

    /// Covers the sheet, for what is written on it.
    Node* paper() const { return paper_; }

private:
    void unfold(std::string animation);

    Node* paper_;
    std::string animation_;
};

}  // namespace salient
