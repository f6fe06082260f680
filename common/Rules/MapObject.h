#pragma once

#include <map>
#include <optional>
#include <string>

#include "common/Rules/Grid.h"

namespace salient {

/// An entry of a map's object group "obj". Its name says what it is; see docs/tactical-maps.md.
struct MapObject {
    enum class Kind {
        Start,
        Talk,
        BossLine,
        EndMarker,
        Stairs,
        Pickup,
        RandomPickup,
        RandomEnemy,
        Obstacle,
        Nothing,
        Enemy,  ///< Its name is its id in `MonsterTemp`.
    };
    using Properties = std::map<std::string, std::string, std::less<>>;

    /// What every enemy is worth on a map that is won by points.
    static constexpr int kPointsPerKill = 10;

    static MapObject parse(std::string name, MapCell cell, const Properties& properties);

    /// Whether its cell counts as occupied before anything has been placed.
    bool occupiesAtLoad() const;

    std::string name;
    Kind kind = Kind::Nothing;
    MapCell cell;

    std::optional<int> itemID;  ///< A pickup, an obstacle or the group of a random marker.
    std::string res;            ///< The skeleton of a random pickup's box.
    bool hidden = false;        ///< The property `visible`, which reads the other way round.
    bool stand = false;         ///< An enemy that never walks.
    int jd = 0;                 ///< An enemy's advance stage.
    int Duihualiu = 0;          ///< A talk cell's talk.
    int bossid = 0;             ///< A boss line's `GuanKaBOSS` row.
    MapCell jump;               ///< Where stairs lead.
};

}  // namespace salient
