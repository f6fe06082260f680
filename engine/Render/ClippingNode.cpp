/*
 * Clips a subtree to the node's rectangle or to what its stencil draws, and judges touches by
 * rectangles alone.
 */
#include "engine/Render/ClippingNode.h"

namespace engine {

ClippingNode::ClippingNode(Size size) {
    setSize(size);
}

void ClippingNode::drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) {
    const auto drawStencil = [&] { stencil_->visit(renderer, {.toWorld = state.toWorld}); };
    // Kept in a named local, so that it outlives the drawing of the subtree.
    const Renderer::Clip clip = stencil_ ? renderer.clip(rule_, drawStencil) : renderer.clip(state, Rect{{}, size()});
    Node::drawTree(renderer, state, forChildren);
}

bool ClippingNode::clipsChildrenAt(Vec2 world) const {
    if (!stencil_) return !Rect{{}, size()}.contains(toLocal(world));
    return !rule_.inverted && !stencil_->bounds().contains(toLocal(world));
}

}  // namespace engine
