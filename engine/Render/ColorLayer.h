#pragma once

#include "engine/Scene/Scene.h"

namespace engine {

/// A layer filled with the node's colour at the node's opacity, so fading and tinting it work as on any node.
class ColorLayer : public Layer {
public:
    /// Covers the design area. The colour's alpha becomes the opacity.
    explicit ColorLayer(Color color = Color::Clear);
    ColorLayer(Color color, Size size);

protected:
    void draw(Renderer& renderer, const DrawState& state) override;
};

}  // namespace engine
