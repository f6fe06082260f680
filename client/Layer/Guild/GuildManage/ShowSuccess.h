#pragma once

#include <string>

#include "client/Widget/Popup/CoverLayerManager.h"

namespace salient {

/// Celebrates a guild's new level. A tap outside the panel closes it.
class ShowSuccess : public CoverLayerManager {
public:
    ShowSuccess(int oldLevel, int newLevel, int oldLimit, int newLimit, const std::string& guildName);
};

}  // namespace salient
