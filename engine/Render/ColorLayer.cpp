/*
 * Fills the node's rectangle; colour and alpha are kept as the node's own, and reach `draw`
 * through its state.
 */
#include "engine/Render/ColorLayer.h"

#include "engine/Render/Renderer.h"

namespace engine {

ColorLayer::ColorLayer(Color color) {
    setColor(color);
    setOpacity(color.a);
}

ColorLayer::ColorLayer(Color color, Size size) : ColorLayer(color) {
    setSize(size);
}

void ColorLayer::draw(Renderer& renderer, const DrawState& state) {
    renderer.fill(state, Rect{{}, size()});
}

}  // namespace engine
