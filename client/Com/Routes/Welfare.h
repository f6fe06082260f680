#pragma once

namespace salient::Routes {

/// Shows the daily-liveness popup in a popup host that outside taps close.
void openLiveness();
void openSignIn();
enum class TimedReward { Online = 1, EightDays = 2 };
/// Opens the list of rewards for the time spent online, or for the first eight days. Closing it sends
/// `NET_NEWTASK_EIGHTDAYLOGIN_CLOSE`.
void openTimedRewards(TimedReward kind);
/// Shows the activity window on its first page.
void openActivityWindow();
/// Shows the special events in a popup host that outside taps do not close.
void openSpecialEvents();

}  // namespace salient::Routes
