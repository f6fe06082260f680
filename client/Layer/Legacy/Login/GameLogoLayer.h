#pragma once

#include "engine/Render/ColorLayer.h"

namespace salient {

/// The empty ground of a logo.
class GameLogoLayer : public engine::ColorLayer {
public:
    GameLogoLayer() : ColorLayer(engine::Color::White) {}
};

}  // namespace salient
