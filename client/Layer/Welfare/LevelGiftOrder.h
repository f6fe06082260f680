#pragma once

#include <vector>

namespace salient {

/// Those of the gifts' levels, in their order, that are left to the player after the ones he has taken. The gifts above
/// level 100 only show one at a time, once that of level 100 is taken.
std::vector<int> levelGiftsLeft(const std::vector<int>& gifts, const std::vector<int>& taken);

}  // namespace salient
