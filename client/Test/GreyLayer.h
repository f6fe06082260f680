#pragma once

#include "engine/Render/ColorLayer.h"

namespace salient {

/// The ground of the test screens.
class GreyLayer : public engine::ColorLayer {
public:
    GreyLayer() : ColorLayer({100, 100, 100}) {}
};

}  // namespace salient
