#pragma once

#include <memory>

#include "engine/Render/Renderer.h"

namespace engine {

/// Pixels of the surface drawn to, from its lower left corner.
struct Viewport {
    int x = 0;
    int y = 0;
    PixelSize size;
};

/// Turns a renderer's record into pixels with OpenGL ES 2. It lives within the life of a current context that has an
/// 8-bit stencil buffer, and keeps copies of the textures drawn most recently on the card.
class Rasterizer {
public:
    Rasterizer();
    ~Rasterizer();

    /// How many textures to a draw call suit this graphics card: for `Renderer::finish`.
    int bestTextureUnits() const;
    /// Draws a finished record into `viewport`. The rest of the surface turns black.
    void draw(const Renderer& renderer, const Viewport& viewport);
    /// Reads back what was drawn.
    Bitmap read(const Viewport& viewport) const;

private:
    class Card;
    std::unique_ptr<Card> card_;
};

}  // namespace engine
