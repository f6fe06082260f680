#pragma once

#include "client/Com/Routes/Endless.h"

namespace salient {

/// The floor, the bonuses and the stars of a run of the endless challenge, centred on its position.
class WuxianInfoPanel : public Node {
public:
    explicit WuxianInfoPanel(const WuxianInfo& info);
};

}  // namespace salient
