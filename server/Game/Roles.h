#pragma once

#include <string_view>

#include "server/Frame/Visit.h"

namespace salient::server {

/// Whether a role may start with that commander.
bool isStartingLeader(int tempID);

/// Whether the id names an avatar of `IconTemp`.
bool isAvatar(std::string_view headIcon);

/// Letters, digits and Chinese characters only: names end up inside texts with separators and markup.
bool isLegalName(std::string_view name);

/// Gives a role that was just created all that it starts with, and announces `RoleCreated`.
void furnishRole(Player& player, int leaderTempID);

/// Makes that commander the role's only one; its camp and its first cards follow him.
void chooseStartingLeader(Account& account, int leaderTempID);

/// The tutorial steps that a role has done.
struct GuideProgress {
    static constexpr std::string_view kKey = "guide";
    std::vector<int> steps;
    FIELDS(steps)
};

/// Marks the main tutorial and every later hint as done.
void skipTutorial(Player& player);

}  // namespace salient::server
