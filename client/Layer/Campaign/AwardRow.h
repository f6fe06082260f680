#pragma once

#include "client/Widget/List/ListView1.h"
#include "common/Data/Award.h"

namespace salient {

/// A row of goods cards that scrolls sideways. A tap on a card shows its details.
class AwardRow : public ListView1<Award> {
public:
    /// `onFill` hears the index of each cell that is drawn.
    AwardRow(std::vector<Award> awards, Size size, float spacing, float cardScale = 1,
             std::function<void(int index)> onFill = nullptr);
};

}  // namespace salient
