#pragma once

#include "client/Widget/Older/GoodsCard1.h"
#include "common/Data/Award.h"

namespace salient {

/// What an older card is filled with to show a reward and its count.
GoodsCard1Fill rewardCard(const Award& reward);

}  // namespace salient
