#pragma once

#include "engine/Render/Renderer.h"

namespace engine {

/// Shows its children only within its own size or, once it has a stencil, only where that draws.
class ClippingNode : public Node {
public:
    explicit ClippingNode(Size size = {});

    /// Takes a node, usually a `DrawNode` or a `Sprite`, and returns it. It is placed like a child and may be changed
    /// at any time, but it is no child: it is never shown and runs no actions.
    template <class T>
    T* setStencil(std::unique_ptr<T> stencil, MaskRule rule = {}) {
        rule_ = rule;
        stencil_ = std::move(stencil);
        return static_cast<T*>(stencil_.get());
    }

protected:
    void drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) override;
    /// For touches a stencil counts as its bounding rectangle, and an inverted one hides nothing.
    bool clipsChildrenAt(Vec2 world) const override;

private:
    std::unique_ptr<Node> stencil_;
    MaskRule rule_;
};

}  // namespace engine
