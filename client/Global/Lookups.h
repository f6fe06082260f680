#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "common/Data/Id.h"
#include "common/Data/Key.h"
#include "common/Rules/GuildRules.h"

namespace salient {

struct MemberSnap;

/// The `iconType` of `IconTemp`.
enum class IconType { Avatar = 0, GuildEmblem = 1 };

/// Small lookups for what many screens display.
namespace Tool {

/// The avatar of the signed-in player, and of a head-icon id; the default picture for an id without a row.
std::string getPlayerIcon();
std::string getAvatartPathByID(Key headIcon);
/// The pictures of one type, by their ids.
std::map<int, std::string> getAvatarList(IconType type = IconType::Avatar);

/// A camp's flag; the fourth camp's for any other code.
std::string_view getGuojiBackground(int camp);

/// The name of an attribute code; empty for an unknown one.
std::string getPropertyDesByType(Key code);

/// A player's job, by default the signed-in player's. Nothing for one who is not among the members.
std::optional<GuildJob> getJob(std::span<const MemberSnap> members, std::optional<Id> playerID = {});

/// Whether the reward of a main-line task waits to be claimed.
bool getTaskReward();

constexpr int getVipLevel() {
    return 10;
}

}  // namespace Tool
}  // namespace salient
