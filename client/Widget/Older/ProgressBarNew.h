#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// A bar from a layout, whose fill "Image_2" is uncovered by resizing the clipping panel "Image/Panel_2" around it.
/// Amounts are fractions of the full width; it starts at 0.75.
class ProgressBarNew : public Node {
public:
    /// `layout` is the name of a file in res/ccsui/, without ".json".
    explicit ProgressBarNew(std::string_view layout);

    void setPercent(float fraction);
    /// Moves a hundredth a frame, from the previous goal to this one.
    void runTo(float fraction);

protected:
    void onExit() override;

private:
    void showFill(float fraction);

    Node* slipPanel_;
    Size fullSize_;
    float goal_ = 0.75f;
    float reached_ = goal_;
};

}  // namespace salient
