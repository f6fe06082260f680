#pragma once

#include <functional>

#include "client/Widget/Overlay.h"

namespace salient {

/// Announces a floor of the endless challenge. It takes every touch, and removes itself.
class WuXianStartLayer : public Veil {
public:
    struct Args {
        int level = 1;  ///< The floor,
        int type = 1;   ///< and its difficulty.
        OwnedCallback callback;
    };

    explicit WuXianStartLayer(Args args);
};

}  // namespace salient
