#pragma once

#include <string>

#include "common/Protocol/Qualifying.h"

namespace salient {

/// Whose line-up is shown, as the list that led there knows him.
struct ViewedPlayer {
    int rank = 0;
    std::string name;
    int level = 0;
    std::string headIcon;
    std::string customString;  ///< What the list ranks by,
    int customValue = 0;       ///< and his amount of it.
};

namespace Routes {

/// Shows another player's line-up and commander over the running scene.
void openLineUpViewer(const ViewedPlayer& player, const LookFormationRequest::Reply& lineUp);

}  // namespace Routes
}  // namespace salient
