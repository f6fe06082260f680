#pragma once

#include <functional>
#include <string>

#include "client/Widget/Overlay.h"

namespace salient {

/// The banner that announces an encounter with another player. It takes every touch, and removes itself.
class ZhaoyuStartLayer : public Veil {
public:
    struct Args {
        std::string name = "未知玩家";
        int level = 1;
        std::function<void()> callback;  ///< Runs once the banner has gone.
    };

    explicit ZhaoyuStartLayer(Args args);
};

}  // namespace salient
