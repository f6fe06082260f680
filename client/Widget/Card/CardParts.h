#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>

#include "client/Com/Engine.h"
#include "common/Data/Id.h"
#include "engine/UI/Image.h"

// The building blocks that the cards share.
namespace salient {

/// What an older card is asked to show: a template, or one particular troop card. `CardId{}` is nothing.
class CardId {
public:
    CardId(int tempID = 0) : tempID_(tempID) {}
    CardId(Id soldierID) : soldierID_(soldierID) {}

    /// 0 or none, unless it is of that kind.
    int tempID() const { return tempID_; }
    Id soldierID() const { return soldierID_; }

    explicit operator bool() const { return tempID_ != 0 || soldierID_; }
    bool operator==(const CardId&) const = default;

private:
    int tempID_ = 0;
    Id soldierID_;
};

namespace CardParts {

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

}  // namespace CardParts
}  // namespace salient
