#pragma once

#include "common/Data/Row.h"
#include "common/Protocol/Vip.h"

namespace salient {

/// A row of `PayList` as the record that the server sends.
PaySnap payOffer(const Row& row);

}  // namespace salient
