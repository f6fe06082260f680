/*
 * Helper functions that take over a layout's parts, switch them on and off, scale icons and tell
 * taps from drags.
 */
#include "client/Widget/Card/CardParts.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/UI/Layout.h"

namespace salient::CardParts {
namespace {

/// A finger that has gone further, in points, was dragging.
constexpr float kTapSlop = 5;

}  // namespace

void adoptLayout(Node& card, std::string_view file) {
    const auto root = ui::loadLayout(file);
    card.setSize(root->size());
    for (Node* part : root->children()) card.add(part->detach());
}

void setVisible(Node& card, std::initializer_list<std::string_view> names, bool visible) {
    for (const std::string_view name : names) card.find(name)->setVisible(visible);
}

void showStars(Node& row, std::string_view prefix, int count) {
    // Stops at the first number without a child, so the names must run on without a gap. A count
    // of 0 hides them all.
    for (int number = 1; Node* star = row.tryChild(fmt::format("{}{}", prefix, number)); ++number) {
        star->setVisible(number <= count);
    }
}

void fitIcon(ui::Image& icon, std::string_view image, Size box) {
    icon.setImage(image);
    // Measured after the new picture is set. A 100 by 50 picture in an 80 by 80 box gets min(0.8,
    // 1.6) = 0.8.
    if (!image.empty()) icon.setScale(std::min(box.width / icon.width(), box.height / icon.height()));
}

// The handlers keep a reference to `area`, so it has to outlive the subscription.
Subscription listenForTap(Node& area, Axis axis, std::function<void(const Touch&)> onTap) {
    return area.listenToTouches({
        .began = [&area](const Touch& touch) { return area.hitTest(touch.location); },
        .ended =
            [&area, axis, onTap = std::move(onTap)](const Touch& touch) {
                const float travel = axis == Axis::Vertical ? touch.travel().y : touch.travel().x;
                if (std::abs(travel) <= kTapSlop && area.hitTest(touch.location)) onTap(touch);
            },
    });
}

}  // namespace salient::CardParts
