#pragma once

namespace salient::Routes {

/// Puts the achievements on the running scene at z 999, under its top bar.
void openAchievements();

}  // namespace salient::Routes
