/*
 * Draws one picture over the node's whole area, stretched or in slices; a new frame sets the size,
 * except that a sliced one keeps the size it had.
 */
#include "engine/Render/Sprite.h"

#include "engine/Render/FrameCache.h"

namespace engine {

Sprite::Sprite(std::string_view image) : Sprite(FrameCache::get(image)) {}

Sprite::Sprite(Frame frame) {
    setAnchor(Anchor::Center);
    Sprite::setFrame(std::move(frame));
}

void Sprite::setImage(std::string_view image) {
    setFrame(FrameCache::get(image));
}

void Sprite::setFrame(Frame frame) {
    frame_ = std::move(frame);
    setSize(frame_.size);
}

void Sprite::draw(Renderer& renderer, const DrawState& state) {
    frame_.draw(renderer, flipped(state), {{}, size()}, blend_);
}

DrawState Sprite::flipped(DrawState state) const {
    // Sends x to width - x before the node's own placing: at width 100, x = 10 lands on 90.
    if (flippedX_) state.toWorld = state.toWorld * Affine{.a = -1, .tx = width()};
    return state;
}

NineSlice::NineSlice(std::string_view image, std::optional<Size> size) : Sprite(image) {
    if (size) setSize(*size);
}

void NineSlice::setFrame(Frame frame) {
    const Size kept = size();
    Sprite::setFrame(std::move(frame));
    // There is nothing to keep in an empty size, so the picture's stays.
    if (kept != Size{}) setSize(kept);
}

void NineSlice::draw(Renderer& renderer, const DrawState& state) {
    frame().drawSliced(renderer, flipped(state), {{}, size()}, blend());
}

}  // namespace engine
