#pragma once

#include "client/Widget/Popup/Window.h"

namespace salient {

/// Shows the rewards and the gold collected on the tactical map so far.
class PickupWindow : public Window {
public:
    PickupWindow();
};

}  // namespace salient
