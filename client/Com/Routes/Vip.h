#pragma once

namespace salient::Routes {

/// Opens the recharge and VIP panel in a popup host.
void openVip();

}  // namespace salient::Routes
