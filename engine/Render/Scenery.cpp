/*
 * Draws only the children near the view, from a list that outlasts the frame. The list covers the
 * view plus a margin, so small movements reuse it and just visit its entries.
 */
#include "engine/Render/Scenery.h"

#include <algorithm>

#include "engine/Render/Renderer.h"

namespace engine {
namespace {

/// How far the view may move before the children are chosen anew.
constexpr float kSlack = 100;

bool covers(const Rect& outer, const Rect& inner) {
    return outer.left() <= inner.left() && outer.right() >= inner.right() && outer.bottom() <= inner.bottom() &&
           outer.top() >= inner.top();
}

}  // namespace

void Scenery::drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) {
    const auto toLocal = state.toWorld.inverse();
    if (!toLocal) return;
    const Rect view = toLocal->apply(renderer.view());
    const bool hasLostOne = std::ranges::any_of(nearby_, [](const Ref<Node>& child) { return !child; });
    // A view 960 wide gives an area 1160 wide, so it can move 100 to either side before all
    // children are looked through again. An emptied entry or a changed count also forces this.
    if (hasLostOne || counted_ != childCount() || !covers(area_, view)) {
        counted_ = childCount();
        area_ = {view.left() - kSlack, view.bottom() - kSlack, view.size.width + 2 * kSlack,
                 view.size.height + 2 * kSlack};
        nearby_.clear();
        for (Node* child : children()) {
            if (child->bounds().intersects(area_)) nearby_.emplace_back(child);
        }
    }
    for (const Ref<Node>& child : nearby_) child->visit(renderer, forChildren);
}

}  // namespace engine
