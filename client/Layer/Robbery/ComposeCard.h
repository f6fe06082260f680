#pragma once

#include "client/Widget/Popup/CoverLayerManager.h"

namespace salient {

/// Shows a piece of commander equipment that has just been composed. A tap beside it closes it.
/// `runningScene().emplace<ComposeCard>(id)` opens it.
class ComposeCard : public CoverLayerManager {
public:
    explicit ComposeCard(int itemTempID);
};

}  // namespace salient
