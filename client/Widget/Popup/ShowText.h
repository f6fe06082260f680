#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// A toast: a short text in the middle of the screen that holds still, rises and is gone. It takes no touches.
class ShowText : public Layer {
public:
    static constexpr int kTag = 99995;
    static constexpr float kHoldSeconds = 1;

    /// Shows it on the running scene, in place of any older toast.
    static ShowText* createAndRun(std::string_view text, float holdSeconds = kHoldSeconds);

    ShowText(std::string_view text, float holdSeconds);
};

}  // namespace salient
