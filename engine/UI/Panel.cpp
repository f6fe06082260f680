/*
 * Draws a container's fill beneath its background and, if clipping is on, holds its children to
 * its bounds for both drawing and touches.
 */
#include "engine/UI/Panel.h"

#include "engine/Render/FrameCache.h"

namespace engine::ui {

Panel::Panel(Size size) {
    setAnchor(Anchor::BottomLeft);
    setSize(size);
}

void Panel::setBackground(std::string_view image) {
    background_ = FrameCache::get(image);
}

void Panel::draw(Renderer& renderer, const DrawState& state) {
    if (fill_.a > 0) renderer.fill(state, localBounds(), fill_);
    background_.drawFitted(renderer, state, localBounds());
}

void Panel::drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) {
    if (!clips_) return Widget::drawTree(renderer, state, forChildren);
    // The clip lasts as long as this variable, so it must stay in scope until the whole tree is
    // drawn.
    const auto clip = renderer.clip(state, localBounds());
    Widget::drawTree(renderer, state, forChildren);
}

// True where children are cut off. For an empty panel that is everywhere, whatever `contains` says
// about its edges.
bool Panel::clipsChildrenAt(Vec2 world) const {
    return clips_ && (localBounds().isEmpty() || !localBounds().contains(toLocal(world)));
}

}  // namespace engine::ui
