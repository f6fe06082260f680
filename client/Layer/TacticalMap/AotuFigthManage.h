#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "common/Rules/AttackRange.h"

namespace salient {

class AiManage;
class AStar;
class TitleMap;

/// The map panel as auto-play sees it. Slots are those of the card bar, from 1.
class AutoPlayHost {
public:
    /// Each plans a walk for the ghost of `walker`, keeps it as the pending path and says whether there is one.
    virtual bool findTouchTitlePath(Tile from, Tile to, const ExpandNpc& walker) = 0;
    virtual bool findTouchNpcPath(Tile from, Tile target, const ExpandNpc& walker, const AttackRange& range) = 0;
    /// Walks the pending path.
    virtual void heroGo() = 0;
    /// Where to walk when nothing is left to attack, the best cell first. None if that does not help to win.
    virtual std::vector<MapCell> endCells() const = 0;

    /// Makes a slot's unit the active one. True if nothing was switched: it is active already, or dead.
    virtual bool change(int slot) = 0;
    /// Hands the controls back to the player.
    virtual void autoPass() = 0;

protected:
    ~AutoPlayHost() = default;
};

/// Plays the tactical map for the player. It only chooses whom to attack, with which unit and where to go: the unit
/// that needs least fuel walks, and the one that counters the target takes over on arrival. The panel does the rest.
class AotuFigthManage {
public:
    /// All of them outlive it.
    AotuFigthManage(MapHost& mapLayer, AutoPlayHost& pilot, const TitleMap& tmap, const AStar& aStar,
                    const AiManage& mover)
        : mapLayer_(mapLayer), pilot_(pilot), tmap_(tmap), aStar_(aStar), mover_(mover) {}

    /// Whether it would find a move now.
    bool hasMove() const;
    /// Turns auto-play on and starts the next move. If there is none, a message box says so and auto-play ends.
    void startAotu();
    /// Switches to the unit chosen for the target, or to `slot`, and calls back when the switch has been seen.
    void changeHero(std::function<void()> callback, std::optional<int> slot = {});
    /// Tells the player that he has to go on by himself, or to begin again.
    static void tellNoWay();

private:
    struct Goal;
    struct Move;

    std::optional<Move> nextMove() const;
    std::vector<Goal> plushList() const;
    const ExpandNpc* attackerOf(const Goal& goal) const;
    std::vector<const ExpandNpc*> checkYouShi(const MapTarget& target) const;
    void changeToMinOil(std::function<void()> callback);
    void findMovePos();
    void findBattPos();
    bool checkTitlePath(Tile tile);

    const MapPieces& pieces() const { return mapLayer_.pieces(); }
    const ExpandNpc& walker() const;
    Tile activeTile() const;

    MapHost& mapLayer_;
    AutoPlayHost& pilot_;
    const TitleMap& tmap_;
    const AStar& aStar_;
    const AiManage& mover_;
    std::optional<int> minIndext_;     ///< the slot that walks
    std::optional<int> changeIndext_;  ///< the slot that takes over on arrival
};

}  // namespace salient
