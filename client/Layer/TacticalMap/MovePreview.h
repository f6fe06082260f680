#pragma once

#include <optional>

#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "common/Rules/AttackRange.h"

namespace engine {
class Skeleton;
}

namespace salient {

class MinMapUIPanel;
class PathNode;

/// The move that a first tap, or auto-play, has planned, and all that shows it: the route, a ghost of the unit at its
/// end, the tag that asks for the second tap, and the fuel that it will cost.
class MovePreview {
public:
    explicit MovePreview(MinMapUIPanel& map);

    /// Plan a walk to a tile, or to where `range` reaches a target. Without a way the tile flashes and nothing is
    /// planned. The ghost copies `walker`, unless there is one already.
    bool findTouchTitlePath(Tile from, Tile to, const ExpandNpc& walker);
    bool findTouchNpcPath(Tile from, Tile target, const ExpandNpc& walker, const AttackRange& range);
    /// Whether the planned move is the one that a tap on this tile asks for.
    bool isSelected(Tile tile) const { return selected_ == tile; }

    /// Hands the planned path over to be walked; the route and the ghost stay. Empty if nothing is planned.
    Path takePath();
    /// The route fades behind the unit, and the ghost goes as the last step begins.
    void showStepTaken(bool isLast);
    void clear();

private:
    /// Gives whether any enemy would be hit from the path's end.
    bool plan(Tile from, Tile selected, Path path, const ExpandNpc& walker, std::string_view tag);
    void placeGhost(const ExpandNpc& walker, MapCell cell);
    void showNoPath(Tile tile);
    void removeGhost();
    void removeRoute();

    MinMapUIPanel& map_;
    engine::Skeleton* confirm_;
    Node* noPath_;
    Ref<PathNode> pathNode_;
    Ref<ExpandNpc> ghost_;
    std::optional<Tile> selected_;
    Path path_;
};

}  // namespace salient
