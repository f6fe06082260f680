/*
 * Shows one cached frame fitted to the widget's bounds, and lets the frame set the size until a
 * size is given.
 */
#include "engine/UI/Image.h"

#include "engine/Render/FrameCache.h"

namespace engine::ui {

Image::Image(std::string_view image, std::optional<Size> size) : keepsSize_(size.has_value()) {
    if (size) setSize(*size);
    setImage(image);
}

void Image::setImage(std::string_view image) {
    frame_ = FrameCache::get(image);
    if (keepsSize_) return;
    setSize(frame_.size);
    // `setSize` can run `onResize`, which sets this flag; clearing it lets the next picture set
    // the size too.
    keepsSize_ = false;
}

void Image::draw(Renderer& renderer, const DrawState& state) {
    frame_.drawFitted(renderer, state, localBounds());
}

}  // namespace engine::ui
