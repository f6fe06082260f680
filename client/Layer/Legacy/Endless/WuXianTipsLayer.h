#pragma once

#include "client/Widget/Popup/Window.h"

namespace salient {

/// The rules of the endless challenge.
class WuXianTipsLayer : public Window {
public:
    WuXianTipsLayer();
};

}  // namespace salient
