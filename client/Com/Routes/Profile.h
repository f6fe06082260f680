#pragma once

namespace salient::Routes {

/// Each shows its panel in a popup host that outside taps do not close.
void openProfile();
void openSettings();

}  // namespace salient::Routes
