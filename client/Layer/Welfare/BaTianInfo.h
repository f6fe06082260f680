#pragma once

namespace salient::BaTianInfo {

/// Shows what one of the first eight days will bring, in a popup host that outside taps do not close.
void show(int day);

}  // namespace salient::BaTianInfo
