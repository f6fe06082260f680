#pragma once

#include "client/Widget/Older/OlderPanel.h"

namespace salient {

/// Explains what a commander's affinity with an arm means.
class PropertyTipsLayer : public OlderPanel {
public:
    PropertyTipsLayer();
};

}  // namespace salient
