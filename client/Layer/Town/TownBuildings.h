#pragma once

#include <map>
#include <optional>
#include <string_view>

#include "client/Scene/Entrance.h"

namespace salient {

/// The tags of the buildings' nodes in the front layer.
enum class BuildingTag { Army = 1, BlackMarket, Mailbox, Supply, Shop, Leaderboard, Plane, Baolei, Duobao, Fuben };

struct TownBuilding {
    std::string_view skeleton;
    std::string_view title;
    Entrance entrance;
    /// It shows the task mark while an open task leads to this jump id.
    std::optional<int> taskJump{};
};

extern const std::map<BuildingTag, TownBuilding> TownBuildingTable;
/// The decorations' skeletons, by the tags of their nodes.
extern const std::map<int, std::string_view> TownDecorTable;

/// The one building that is bought, with diamonds and from a VIP level on.
namespace BlackMarket {

bool isBought();
bool hasVipLevel();
/// Opens the shop, offers it for sale or says what is missing.
void visit();

}  // namespace BlackMarket
}  // namespace salient
