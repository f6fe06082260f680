#pragma once

#include <string>

#include "client/Widget/Popup/CoverLayerManager.h"

namespace salient {

/// A yes-or-no window with a title and any content. Only its buttons close it.
class ConfWindow : public CoverLayerManager {
public:
    struct Desc {
        /// Goes to the middle of the window's inner panel.
        std::unique_ptr<Node> content;
        std::string title;
        /// Runs at once, and then the window closes.
        std::function<void()> callYes;
        /// Runs when the window has closed, whichever button closed it.
        std::function<void()> callNo;
        std::optional<Size> size;
    };

    /// Shows one on the running scene. Both callbacks are dropped with `owner`.
    static ConfWindow* create(const Owner& owner, Desc desc) {
        return runningScene().emplace<ConfWindow>(owner, std::move(desc));
    }
    ConfWindow(const Owner& owner, Desc desc);

    /// For a hint to point at.
    Node* yesButton() const { return find("btn_yes"); }
};

}  // namespace salient
