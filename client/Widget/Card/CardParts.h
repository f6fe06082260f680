#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>

#include "client/Com/Engine.h"
#include "engine/UI/Image.h"

/// The building blocks that the cards share.
namespace salient::CardParts {

/// Gives `card` the size and the children of a layout's root.
void adoptLayout(Node& card, std::string_view file);

void setVisible(Node& card, std::initializer_list<std::string_view> names, bool visible);
/// Shows the first `count` of the children named `prefix` followed by 1, 2, ..., and hides the others.
void showStars(Node& row, std::string_view prefix, int count);

/// Shows a picture as large as it fits into a box.
void fitIcon(ui::Image& icon, std::string_view image, Size box);

/// The direction in which a finger must hold still, since the card's list scrolls that way.
enum class Axis { Horizontal, Vertical };

/// Calls `onTap` for a tap on `area`, and lets the touch through to whatever lies behind.
Subscription listenForTap(Node& area, Axis axis, std::function<void(const Touch&)> onTap);

}  // namespace salient::CardParts
