#pragma once

#include <functional>

#include "engine/UI/Widget.h"

namespace salient {

/// How a control swells under the finger and shrinks back.
struct TapBounce {
    float scale = 1.01f;
    float growSeconds = 0.15f;
    float shrinkSeconds = 0.1f;
};

/// That of the rows and goods of a list.
inline constexpr TapBounce kQuickBounce{.growSeconds = 0.05f, .shrinkSeconds = 0.03f};

/// What a tap on a control does, for screens whose controls bounce.
void setTap(engine::ui::Widget* widget, std::function<void()> action, const TapBounce& bounce = {});

}  // namespace salient
