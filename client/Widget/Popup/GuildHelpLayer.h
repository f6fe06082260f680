#pragma once

#include <string>

#include "client/Widget/Popup/CoverLayerManager.h"

namespace salient {

/// The popup for a titled text of any length: help pages and notices. Only its close button closes it.
class GuildHelpLayer : public CoverLayerManager {
public:
    /// Shows it on the running scene.
    static GuildHelpLayer* create(std::string title, std::string text);

    GuildHelpLayer(std::string title, std::string text);
};

}  // namespace salient
