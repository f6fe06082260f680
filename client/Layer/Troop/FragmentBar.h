#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// Shows in the node "panel2" of a layout how many fragments the player has of a troop, against the price of the star
/// after `star`. At the highest star the bar is full. Answers whether they are enough for a next one.
bool showFragments(Node& layout, int tempID, int star);

}  // namespace salient
