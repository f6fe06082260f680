#pragma once

#include <functional>

#include "client/Com/Engine.h"

namespace salient {

/// The wait overlay: dims the screen behind a spinner and takes every touch. If nobody has removed it after 30 seconds
/// of real time, it shows a toast and removes itself.
class LoadingWidget : public Layer {
public:
    /// Its place on a scene: above every screen, below toasts.
    static constexpr int kZ = 20000;

    explicit LoadingWidget(std::function<void()> onTimeOut = nullptr);
};

}  // namespace salient
