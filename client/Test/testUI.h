#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// A playground of widgets. It makes one of each kind, to see that they can be made, and keeps only the tactical map's
/// info panel and a frame.
class testUI : public Node {
public:
    testUI();
};

}  // namespace salient
