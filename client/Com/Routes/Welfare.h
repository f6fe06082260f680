#pragma once

namespace salient::Routes {

/// Shows the daily-liveness popup in a popup host that outside taps close.
void openLiveness();
void openSignIn();
/// Shows the activity window on its first page.
void openActivityWindow();
/// Shows the special events in a popup host that outside taps do not close.
void openSpecialEvents();

}  // namespace salient::Routes
