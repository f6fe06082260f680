#pragma once

#include <deque>

#include "client/Layer/TacticalMap/Board/TitledConfig.h"

namespace salient {

/// A route drawn on the board, a piece on each of its cells. It lies at the board's origin.
class PathNode : public Node {
public:
    /// The path begins with the cell that it starts from.
    PathNode(const Path& path, const TitledConfig& config);

    /// Fades the first piece that is left, but never the last of all.
    void visiPath();

private:
    std::deque<Node*> pieces_;
};

}  // namespace salient
