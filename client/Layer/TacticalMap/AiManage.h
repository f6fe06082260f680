#pragma once

#include <functional>
#include <optional>
#include <span>

#include "client/Com/Engine.h"
#include "common/Rules/AStar.h"
#include "common/Rules/AttackRange.h"

namespace salient {

class ExpandNpc;
class TitleMap;

/// Where to attack from, and the way there: the attacker's own cell alone if it stands there already.
struct Approach {
    Tile stand;
    Path path;
};

/// Plans and makes the moves of the tactical map. It keeps no state; the board and the path finder outlive it.
class AiManage {
public:
    AiManage(const TitleMap& tmap, const AStar& aStar) : tmap_(tmap), aStar_(aStar) {}

    /// The first offset of a range whose tile is free on the board and can be reached, on `balkList` if given. The
    /// range must be the same above and below.
    std::optional<Approach> findMovePos(std::span<const RangeOffset> atkRect, Tile from, Tile target,
                                        Heading heading = Heading::Right, const BlockedGrid* balkList = nullptr) const;

    /// Writes every enemy's `reAtkPath` for this round. Only those plan who live, have been attacked and have not
    /// acted yet, each around the destinations of those before it.
    void playerAiDefault(std::span<const Ref<ExpandNpc>> enemies, const ExpandNpc& activeUnit) const;

    /// Takes the first cell out of the path and moves the unit there; if it is blocked, empties the path instead. A
    /// dead or pinned unit keeps its path. The callback is an action of the unit, so it never runs inside this call.
    void npcMoveOne(ExpandNpc& unit, Path& path, std::function<void()> callback = {}) const;

private:
    const TitleMap& tmap_;
    const AStar& aStar_;
};

}  // namespace salient
