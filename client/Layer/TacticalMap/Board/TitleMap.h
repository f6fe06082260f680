#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Layer/TacticalMap/Board/TitledConfig.h"
#include "common/Data/Row.h"
#include "common/Rules/Combatant.h"
#include "common/Rules/MapObject.h"

namespace engine {
class TileMap;
}

namespace salient {

/// How far the board may be scrolled: its position stays from `right` to `left` and from `bottom` to `top`.
struct MapMoveSiz {
    float top = 0;
    float bottom = 0;
    float left = 0;
    float right = 0;
};

/// The board of a tactical map: a node as large as the map, which draws the terrain and knows the objects of the map
/// file and which squares are blocked. Units, pickups and overlays are added to it as children, by `MapDepth`.
class TitleMap : public Node {
public:
    /// Loads the map that a `GuanKaTemp` row names. Throws if the file is missing or has no obstacle layer.
    explicit TitleMap(const Row& stage);

    const TitledConfig& titledConfig() const { return config_; }
    /// The tile on which a child of the board stands.
    Tile getTankInTitle(const Node& piece) const { return config_.getTankInTitle(piece.position()); }
    MapMoveSiz getMapMoveSiz() const;
    /// The middles of the lowest and of the highest row that can be walked on.
    std::pair<float, float> walkableHeights() const;

    /// In the order of the file.
    const std::vector<MapObject>& objArr() const { return objArr_; }
    Weather weather() const { return weather_; }
    /// Nothing where the floor does not say.
    std::optional<Terrain> terrainAt(Tile tile) const;

    /// At first it also holds the cells of the file's enemies and obstacles as occupied.
    const BlockedGrid& getBalk() const { return grid_; }
    void setBalk(BlockedGrid grid) { grid_ = std::move(grid); }
    /// Whether a tile cannot be entered, for whatever reason; and whether an enemy or an obstacle is the reason.
    bool isBalk(Tile tile) const { return !grid_.isFree(tile); }
    bool isOccupied(Tile tile) const { return grid_.at(tile) == BlockedGrid::kOccupied; }
    void removeNpcPos(Tile tile) { grid_.set(tile, BlockedGrid::kFree); }

    /// Scatters fuel cans at a point of the board, which later move onto `layer` and fly to the fuel gauge. The
    /// callback runs once for each.
    void createOilIcon(Node& layer, int count, Vec2 point, const std::function<void()>& callback = {});
    /// The rally point, which spreads up and to the right from the cell.
    void createEndNode(MapCell cell);
    /// Its flag, or null.
    const Node* endMarker() const { return endMarker_.get(); }
    /// The line at the left edge of a column.
    void addGoldLine(int column);

private:
    void liftLayers(engine::TileMap& map);
    void readGrid(const engine::TileMap& map);
    void readObjects(const engine::TileMap& map);

    TitledConfig config_;
    Weather weather_;
    BlockedGrid grid_;
    std::vector<std::optional<Terrain>> terrain_;  ///< in the grid's order
    std::vector<MapObject> objArr_;
    Ref<Node> endMarker_;
};

}  // namespace salient
