/*
 * Opens by growing the inner view and closes by shrinking the whole panel, then calls the host
 * back. setView has to come before open, which uses the view unchecked.
 */
#include "client/Widget/Older/OlderPanel.h"

#include "client/Widget/Popup/Window.h"

namespace salient {
namespace {

constexpr float kPanelSeconds = 0.2f;
constexpr int kClosing = 1;

}  // namespace

void OlderPanel::setView(Node& view) {
    view_ = &view;
    view.setScale(0);
}

void OlderPanel::open() {
    setVisible(true);
    // A panel that was only hidden still has the scale 0 that closing left on it.
    setScale(1);
    view_->run(act::scaleTo(kPanelSeconds, 1));
}

void OlderPanel::close() {
    // A second call while the panel shrinks must not run the callback twice.
    if (hasAction(kClosing)) return;
    const auto leave = [this] {
        // Puts the view back to its start, so that a reopened panel grows again.
        view_->setScale(0);
        if (isClean_) {
            removeFromParent();
        } else {
            setVisible(false);
        }
        onClose_();
    };
    run(act::sequence({act::scaleTo(kPanelSeconds, 0), act::call(leave)}), kClosing);
}

void OlderPanel::setOnCloseTap(Owner owner, std::function<void()> callback, bool isClean) {
    onClose_ = {std::move(owner), std::move(callback)};
    isClean_ = isClean;
}

void OlderPanel::host(std::unique_ptr<OlderPanel> panel, std::function<void()> onClosed) {
    constexpr int kPanelTag = 2;
    Window* window = Window::create({.back = "", .size = {550, 488}, .isClose = false});
    OlderPanel* shown = window->add(std::move(panel), {}, kPanelTag);
    shown->setOnCloseTap(window, [window, onClosed = std::move(onClosed)] {
        window->removeMe();
        if (onClosed) onClosed();
    });
    shown->open();
}

}  // namespace salient
