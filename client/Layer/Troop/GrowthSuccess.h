#pragma once

#include "client/Widget/Popup/UpLvSuccess.h"

namespace salient {

struct CardData;
class CoverLayerManager;

/// The success panel of star-up and advance, with the card's figure and the name of its stage, in a host of its own
/// that a tap outside closes. `footer` takes the place of the confirm button.
CoverLayerManager* showGrowthSuccess(const CardData& card, std::string title, std::unique_ptr<Node> footer = nullptr);
/// The same for a new star, which shows below the name.
CoverLayerManager* showStarSuccess(const CardData& card);

}  // namespace salient
