/*
 * Answers small display questions from the data tables and the signed-in player's state. Nothing
 * is cached or changed here: each call looks its answer up afresh. Most lookups have a fallback
 * for a missing row, so a screen gets a default picture, an empty text or no value.
 */
#include "client/Global/Lookups.h"

#include <algorithm>

#include "client/Global/PlayerInfo.h"
#include "client/Global/TaskRow.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Guild.h"

namespace salient::Tool {
namespace {

constexpr int kFirstAvatar = 1;

}  // namespace

std::string getPlayerIcon() {
    const std::string& headIcon = PlayerInfo::state.player.headIcon;
    // A player without an icon gets avatar 1. That id goes through the table as well, so the
    // default picture still applies if it has no row.
    return headIcon.empty() ? getAvatartPathByID(kFirstAvatar) : getAvatartPathByID(headIcon);
}

std::string getAvatartPathByID(Key headIcon) {
    const Row* row = DataManager::getDataItemByTwoKey("IconTemp", "iconType", IconType::Avatar, "tempID", headIcon);
    return row ? row->text("headIcon") : "res/not_package/player_avatar/default.png";
}

std::map<int, std::string> getAvatarList(IconType type) {
    std::map<int, std::string> paths;
    for (const Row* row : DataManager::getDataInsertTable("IconTemp", "iconType", type)) {
        // The map sorts the pictures by id. If two rows share an id, the later one replaces the
        // earlier.
        paths[row->integer("tempID")] = row->text("headIcon");
    }
    return paths;
}

std::string_view getGuojiBackground(int camp) {
    switch (Constant::COUNTRY{camp}) {
        case Constant::COUNTRY::GERMANY: return "res/not_package/flag/deguoguoqi.png";
        case Constant::COUNTRY::RUSSIA: return "res/not_package/flag/sulianguoqi.png";
        case Constant::COUNTRY::AMERICA: return "res/not_package/flag/meiguoguoqi.png";
        default: return "res/not_package/flag/zhongguoguoqi.png";
    }
}

std::string getPropertyDesByType(Key code) {
    const Row* row = DataManager::getDataItem("PropertyDesc", "tempID", code);
    return row ? row->text("desc") : "";
}

std::optional<GuildJob> getJob(std::span<const MemberSnap> members, std::optional<Id> playerID) {
    // Without a `playerID` the search is for the signed-in player.
    const auto member = std::ranges::find(members, playerID.value_or(PlayerInfo::state.player.playerID),
                                          [](const MemberSnap& member) { return member.snap.playerID; });
    if (member == members.end()) return std::nullopt;
    const GuildJob job{member->jobWeight};
    // `jobWeight` is a plain number from the server. One outside the range from Leader to Member
    // gives no job, so an empty answer doesn't prove that the player is not a member.
    return job >= GuildJob::Leader && job <= GuildJob::Member ? std::optional(job) : std::nullopt;
}

bool getTaskReward() {
    return std::ranges::any_of(PlayerInfo::state.newTaskSnaps, [](const TaskEntry& task) {
        // Finished is `finish` 1 and unclaimed is `reward` 0. A task that meets both but is not a
        // main-line one doesn't count.
        return task.reward == 0 && task.finish == 1 && isMainTask(task);
    });
}

}  // namespace salient::Tool
