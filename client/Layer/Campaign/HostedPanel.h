#pragma once

#include <functional>

#include "client/Widget/Popup/Window.h"

namespace salient {

/// A popup of the campaign. It brings its own frame, so the window that hosts it only dims the screen.
///
///     HostedPanel::open<GetStarTips>(stage)->grow();
class HostedPanel : public Node {
public:
    /// Makes a `T` and shows it at full size in a new window on the running scene.
    template <class T, class... Args>
    static T* open(Args&&... args) {
        constexpr int kContentTag = 2;
        auto panel = std::make_unique<T>(std::forward<Args>(args)...);
        return Window::create({.back = "", .isClose = false})->add(std::move(panel), {}, kContentTag);
    }

    /// Has it grow from nothing.
    void grow();

    /// The callback runs once it has shrunk away.
    void setOnCloseTap(Owner owner, std::function<void()> callback) { onClose_ = {owner, std::move(callback)}; }

protected:
    /// The layout's widget named `closeButton` closes it.
    HostedPanel(std::string_view layout, std::string_view closeButton);

    Node& bg() const { return *bg_; }

private:
    void close();

    Ref<Node> bg_;
    OwnedCallback onClose_;
    bool isClosing_ = false;
};

}  // namespace salient
