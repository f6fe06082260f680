#pragma once

#include <vector>

#include "server/Game/Player.h"

namespace salient::server {

/// Who holds a rank of the arena.
struct ArenaPlace {
    int rank = 0;
    Id playerID;
    FIELDS(rank, playerID)
};

/// The arena as one player finds it: the best generated players hold its first ranks, the others the following ones
/// with growing gaps, and he starts below them all. Ranks are only ever swapped.
struct ArenaLadder {
    static constexpr std::string_view kKey = "arenaLadder";

    std::vector<ArenaPlace> places;  ///< The best first.
    FIELDS(places)

    /// That of the player, made when he first asks for it.
    static ArenaLadder& of(Player& player);

    int rankOf(Id playerID) const;

    /// Whom he may challenge: the next six above him, but in the first hundred only the next three. At the top those
    /// below him fill up the three.
    std::vector<ArenaPlace> rivalsAbove(Id playerID) const;
    /// Who may challenge him: the next three below him, if there are so many.
    std::vector<ArenaPlace> rivalsBelow(Id playerID) const;

    void swap(Id one, Id other);
    /// Puts a player at a rank or, if that is held, at the next free one.
    void place(Id playerID, int rank);

private:
    std::ptrdiff_t indexOf(Id playerID) const;
};

}  // namespace salient::server
