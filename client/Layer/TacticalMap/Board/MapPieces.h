#pragma once

#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Occupation.h"

namespace salient {

class Block;
class ExpandNpc;
class Item;
class Role;
class Stairs;
struct HitArgs;
struct Skill;

/// What a unit can shoot at: another unit or an obstacle.
class MapTarget {
public:
    virtual Node& node() = 0;
    /// The arm that it counts as when a counter to it is sought.
    virtual Occupation occupation() const = 0;
    /// Dead, destroyed or without hit points.
    virtual bool isDown() const = 0;
    /// Under the aura of a shield obstacle.
    virtual bool isShielded() const = 0;
    /// `skill` is null for a normal attack.
    virtual void takeHit(Role& attacker, const Skill* skill, const HitArgs& args) = 0;

protected:
    ~MapTarget() = default;
};

/// Remembers a target from frame to frame, as `Ref` does a node.
class TargetRef {
public:
    TargetRef(MapTarget& target) : node_(&target.node()) {}

    explicit operator bool() const { return static_cast<bool>(node_); }
    MapTarget& operator*() const { return dynamic_cast<MapTarget&>(*node_); }
    MapTarget* operator->() const { return &**this; }

private:
    Ref<Node> node_;
};

/// Everything in play on the board, in the order of placing. The map panel keeps the lists; the others read them.
struct MapPieces {
    std::vector<Ref<ExpandNpc>> herolist;  ///< The line-up: the unit of card slot n is entry n - 1.
    Ref<ExpandNpc> tank;                   ///< The active unit.
    std::vector<Ref<ExpandNpc>> npclist;
    std::vector<Ref<Item>> itemlist;
    std::vector<Ref<Block>> blocklist;
    std::vector<Ref<Stairs>> JumpList;
};

/// The map panel as pickups and obstacles see it. It outlives them.
class MapHost {
public:
    /// The layer over the screen that holds the board. Collected pickups fly across it.
    virtual Node& panel() = 0;
    virtual const MapPieces& pieces() const = 0;

    virtual void oilPlus(int amount) = 0;
    /// The active unit loses so many hit points.
    virtual void rangeTank(double amount) = 0;
    /// A destroyed obstacle leaves the board.
    virtual void dropItem() = 0;

protected:
    ~MapHost() = default;
};

/// Gives a piece a new parent and keeps its place on the screen.
inline void moveOnto(Node& layer, Node& piece, int z) {
    const Vec2 place = layer.toLocal(piece.worldPosition());
    layer.add(piece.detach(), z)->setPosition(place);
}

}  // namespace salient
