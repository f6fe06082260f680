/*
 * Finds the head bar that is in view, and keeps other popups out of sight while the window is on
 * the scene. onEnter hides the veils above the top bar's level and remembers them in hidden_, and
 * onExit shows just those again. A popup that was already invisible is therefore left as it was.
 */
#include "client/Widget/Popup/HostingWindow.h"

#include <ranges>

namespace salient {
namespace {

/// Screens on a scene have bars of their own: the one drawn last is in view.
HeadBar* topBarIn(const Node& node) {
    // Later children are searched first, each with its whole subtree, before an earlier sibling
    // gets its turn.
    for (Node* child : node.children() | std::views::reverse) {
        if (!child->isVisible()) continue;
        if (auto* bar = dynamic_cast<HeadBar*>(child)) return bar;
        if (HeadBar* bar = topBarIn(*child)) return bar;
    }
    return nullptr;
}

}  // namespace

HostingWindow::HostingWindow()
    : Window(
          {.back = "", .size = {550, 488}, .isClose = false, .layer = OverlayZ::kUnderTopBar, .color = Color::Clear}) {}

HeadBar* HostingWindow::bar() {
    return topBarIn(runningScene());
}

void HostingWindow::onEnter() {
    for (Node* other : runningScene().children()) {
        if (other == this || !other->isVisible() || !dynamic_cast<Veil*>(other)) continue;
        if (other->z() <= OverlayZ::kTopBar) continue;
        other->setVisible(false);
        hidden_.emplace_back(other);
    }
}

void HostingWindow::onExit() {
    // The list is emptied as it is taken, so that a later onEnter starts afresh. A popup may have
    // gone in the meantime, hence the check for null.
    for (const Ref<Node>& popup : std::exchange(hidden_, {})) {
        if (popup) popup->setVisible(true);
    }
}

}  // namespace salient
