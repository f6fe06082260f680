#pragma once

#include "client/Widget/Popup/Window.h"

namespace salient {

/// An unseen window under the top bar, for a feature that covers the screen and closes by the bar's back button.
/// It keeps touches from the screen beneath.
class HostingWindow : public Window {
public:
    HostingWindow()
        : Window({.back = "",
                  .size = {550, 488},
                  .isClose = false,
                  .layer = OverlayZ::kUnderTopBar,
                  .color = Color::Clear}) {}

    /// Shows `content` in a new one on the running scene, and returns the content.
    template <class T>
    static T* open(std::unique_ptr<T> content) {
        constexpr int kContentTag = 2;
        return runningScene().emplace<HostingWindow>()->add(std::move(content), {}, kContentTag);
    }
};

}  // namespace salient
