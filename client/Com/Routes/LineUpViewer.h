#pragma once

#include <optional>
#include <string>
#include <vector>

#include "common/Protocol/Qualifying.h"

namespace salient {

/// Whose line-up is shown, as the list that led there knows him. What is not given is not shown.
struct ViewedPlayer {
    std::string name;
    int level = 0;
    std::string headIcon{};
    std::optional<int> rank{};
    std::optional<int> winNumber{};
    std::optional<int> fight{};
    std::optional<int> customValue{};           ///< Shown in place of the fight value,
    std::optional<std::string> customString{};  ///< and under this caption.
};

struct ViewedCommander {
    std::string leaderName;
    int leaderID = 0;  ///< His template.
    int camp = 0;
};

namespace Routes {

/// Shows another player's line-up and commander over the running scene.
void openLineUpViewer(const ViewedPlayer& player, const LookFormationRequest::Reply& lineUp);
/// The same for a computer's army of monsters.
void openLineUpViewer(const ViewedPlayer& player, const std::vector<int>& monsterIDs, const ViewedCommander& commander);
/// Asks the server for a player's line-up and shows it, or says that he has none.
void lookUpLineUp(const LookFormationRequest& request, const ViewedPlayer& player);

}  // namespace Routes
}  // namespace salient
