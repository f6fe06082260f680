#pragma once

#include <map>
#include <span>
#include <utility>

#include "client/Layer/TacticalMap/Board/TitledConfig.h"
#include "common/Data/Row.h"

namespace salient {

/// The fog: a cloud over every square, and a flag above the clouds wherever an enemy starts. It hides nothing from the
/// rules. On a stage without fog it is empty and does nothing.
class TitleMapTop : public Node {
public:
    TitleMapTop(const Row& stage, const TitledConfig& config);

    /// Flags an enemy's first cell.
    void addSil(MapCell cell);
    /// Lifts the clouds and takes the flags of these tiles, for good.
    void visible(std::span<const Tile> tiles);
    bool covers(Tile tile) const { return element_.contains({tile.x, tile.y}); }

private:
    using ByTile = std::map<std::pair<int, int>, Ref<Node>>;

    void layClouds();

    TitledConfig config_;
    ByTile element_;  ///< the clouds that have not lifted
    ByTile silhouette_;
};

}  // namespace salient
