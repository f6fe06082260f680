#pragma once

#include "engine/Render/Frame.h"

namespace engine {

/// One picture, anchored at its centre. It takes the size of its picture; `setSize` stretches it.
class Sprite : public Node {
public:
    /// `image` is a name for `FrameCache`; without one the sprite is empty.
    explicit Sprite(std::string_view image = {});
    explicit Sprite(Frame frame);

    void setImage(std::string_view image);
    virtual void setFrame(Frame frame);
    const Frame& frame() const { return frame_; }

    /// Mirrors the picture, but not the children.
    void setFlippedX(bool flipped) { flippedX_ = flipped; }
    void setBlend(Blend blend) { blend_ = blend; }
    Blend blend() const { return blend_; }

protected:
    void draw(Renderer& renderer, const DrawState& state) override;
    /// `state`, mirrored within the node's size as the flips ask.
    DrawState flipped(DrawState state) const;

private:
    Frame frame_;
    Blend blend_ = Blend::Normal;
    bool flippedX_ = false;
};

/// A sprite whose corners keep their shape at any size. It keeps that size when its picture changes.
class NineSlice : public Sprite {
public:
    /// Without a size it takes its picture's. The corners are where its art's insets say.
    explicit NineSlice(std::string_view image = {}, std::optional<Size> size = {});

    void setFrame(Frame frame) override;

protected:
    void draw(Renderer& renderer, const DrawState& state) override;
};

}  // namespace engine
