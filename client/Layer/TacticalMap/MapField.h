#pragma once

#include <vector>

#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "common/Rules/MapObject.h"

namespace salient {

class MinMapUIPanel;

/// Everything on the board but the line-up: it places enemies, pickups, obstacles and stairs, tells what the active
/// unit has stepped on, and clears away what has fallen.
class MapField {
public:
    MapField(MinMapUIPanel& map, MapPieces& pieces) : map_(map), pieces_(pieces) {}

    /// Takes the map's marks at once. Its pieces appear one after another once the map shows.
    void placeObjects();
    /// Puts a monster on a cell, without counting it among the enemies.
    ExpandNpc& addMonster(int monsterID, const MapObject& object);

    bool isCleared() const { return unplaced_ == 0 && pieces_.npclist.empty(); }
    int killNpcPoint() const { return killNpcPoint_; }
    /// The enemies whom the army can never hurt again, and the pickups that it can never reach: it does not turn back,
    /// and neither do they. Whoever keeps to a shield that has been passed counts, too.
    int enemiesPassed() const;
    int pickupsPassed() const;

    /// The mine under the active unit, if any.
    Item* standInMine() const;
    /// Collects the pickups under the active unit.
    void collectPickups();
    /// Plays a mine out without harm.
    void clearMine(Item& mine);
    /// Counts a move; pickups whose time is up are collected where they lie.
    void agePickups();
    /// Takes the active unit through the stairs that it stands on. False if there are none.
    bool takeStairs();
    /// Begins the talk of the active unit's tile, if it has one.
    void checkTalk();

    /// Removes the enemies and obstacles that are down, and leaves their drops.
    void sweep();
    /// Marks the tiles of enemies and obstacles as occupied, for the board and the path finder.
    void refreshOccupancy();
    /// Sorts the active unit and the enemies by how low they stand.
    void allZOrder();
    /// Hides whatever is far from the active unit, and shows the rest.
    void cull();

private:
    void place(const MapObject& object);
    void placeEnemy(int monsterID, const MapObject& object);
    void placePickup(int itemID, MapCell cell, bool hidden);
    void placeRandomPickup(const MapObject& marker);
    void layDown(std::unique_ptr<Item> item, MapCell cell);
    void collectIf(const std::function<bool(Item&)>& isDue);
    void bury(ExpandNpc& enemy);
    Tile tileOf(const Node& piece) const;

    MinMapUIPanel& map_;
    MapPieces& pieces_;
    std::vector<MapObject> talkCells_;
    int unplaced_ = 0;
    int npcMapIndext_ = 0;
    int killNpcPoint_ = 0;
};

}  // namespace salient
