#pragma once

#include <optional>
#include <string>

#include "engine/Render/Renderer.h"

namespace engine {

/// The borders of a nine-slice picture, in points: they keep their size while the middle stretches.
struct Insets {
    float left = 0, top = 0, right = 0, bottom = 0;

    bool operator==(const Insets&) const = default;
};

/// A picture: a part of a texture, and its size in points. A plain value that keeps its texture alive.
/// `FrameCache` gives one for a name; an empty one draws nothing.
struct Frame {
    std::string name;
    TexturePtr texture;
    TextureArea area;
    Size size;
    std::optional<Insets> insets;  ///< where the artist meant it to be sliced

    /// All of a texture that has `scale` pixels to the point. Throws if no picture could.
    static Frame whole(TexturePtr texture, float scale = 1);
    /// The part at `rect`, in points from the top left.
    Frame part(const Rect& rect) const;
    explicit operator bool() const { return texture != nullptr; }

    /// Stretches the picture over `rect`.
    void draw(Renderer& renderer, const DrawState& state, const Rect& rect, Blend blend = Blend::Normal) const;
    /// Covers `rect` with nine slices, cut at its insets or, if it has none, in thirds.
    void drawSliced(Renderer& renderer, const DrawState& state, const Rect& rect, Blend blend = Blend::Normal) const;
    /// Covers `rect` as the artist meant it: sliced if the picture has insets, else stretched.
    void drawFitted(Renderer& renderer, const DrawState& state, const Rect& rect) const {
        insets ? drawSliced(renderer, state, rect) : draw(renderer, state, rect);
    }
};

}  // namespace engine
