#pragma once

#include "client/Widget/Older/OlderPanel.h"

namespace salient {

/// The window for passing on a troop's type, which never got any content.
class Inheritance : public OlderPanel {
public:
    Inheritance();
};

}  // namespace salient
