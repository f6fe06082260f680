#pragma once

#include <vector>

#include "common/Protocol/Guild.h"

/// The mark of the guild, which the server raises for a boss that can be attacked.
namespace salient::GuildRed {

/// Lowers it if that can be said of none of them, and then gives false.
bool update(const std::vector<BossSnap>& bosses);
/// The same after asking for them, because a mate may have slain the last.
void ask();

}  // namespace salient::GuildRed
