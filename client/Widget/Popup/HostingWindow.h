#pragma once

#include "client/Com/Routes/Bars.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

/// An unseen window under the top bar that is in view, for a feature that covers the screen and closes by that bar's
/// back button. It keeps touches from the screen beneath, and hides the popups over it for as long as it stays.
class HostingWindow : public Window {
public:
    HostingWindow();

    /// Shows `content` in a new one, and returns the content.
    template <class T>
    static T* open(std::unique_ptr<T> content) {
        constexpr int kContentTag = 2;
        const HeadBar* borrowed = bar();
        Node& host = borrowed ? *borrowed->parent() : runningScene();
        return host.emplace<HostingWindow>()->add(std::move(content), {}, kContentTag);
    }

    /// The top bar in view, whose back button the content takes over; null where there is none.
    static HeadBar* bar();

protected:
    void onEnter() override;
    void onExit() override;

private:
    std::vector<Ref<Node>> hidden_;
};

}  // namespace salient
