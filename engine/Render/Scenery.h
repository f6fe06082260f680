#pragma once

#include <vector>

#include "engine/Scene/Node.h"

namespace engine {

/// A node for very many children that stay about where they are put and keep their z, such as the tiles of a long map.
/// A frame costs only as much as the children near the screen.
class Scenery : public Node {
protected:
    void drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) override;

private:
    /// The children that reach into `area_`, chosen when there were `counted_` in all.
    std::vector<Ref<Node>> nearby_;
    Rect area_;
    std::size_t counted_ = 0;
};

}  // namespace engine
