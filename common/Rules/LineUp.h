#pragma once

#include <span>
#include <vector>

#include "common/Protocol/Formation.h"

// The player's order of his line-up: those who come first in it go where not everybody can.
namespace salient::LineUp {

/// So many go to a tactical map or into a race. A hired unit is always one of them.
inline constexpr int kUnitsOnAMap = 6;

constexpr int ownUnitsOnAMap(bool hasHired) {
    return kUnitsOnAMap - (hasHired ? 1 : 0);
}

/// A new line-up in the order of the one that it replaces. A newcomer has the place of the one whose slot he takes, or
/// else the last.
std::vector<FormationGridSnap> inOrderOf(std::span<const FormationGridSnap> former,
                                         std::vector<FormationGridSnap> lineUp);

}  // namespace salient::LineUp
