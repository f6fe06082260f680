#pragma once

#include <functional>

#include "engine/UI/Widget.h"

namespace salient {

/// What a tap on one of the hub's controls does; the control swells a little under the finger.
void setTap(engine::ui::Widget* widget, std::function<void()> action);

}  // namespace salient
