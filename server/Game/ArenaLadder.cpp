/*
 * Keeps a list of ranks and their holders in a player's own state, sorted by rank. It is built
 * when the player has no place in it yet, and reused after that. The other methods search it for a
 * player by id and throw when he has no place; those that change it keep it sorted, which the
 * choice of rivals relies on.
 */
#include "server/Game/ArenaLadder.h"

#include <algorithm>
#include <cmath>

#include "base/Error.h"
#include "server/Game/OtherPlayers.h"

namespace salient::server {
namespace {

constexpr int kLeaders = 20;  ///< They hold the first ranks without a gap.
constexpr double kLowestRank = 3000;

constexpr int kHighRank = 100;
constexpr int kRivals = 3;
constexpr int kRivalsBelowHighRanks = 6;

}  // namespace

ArenaLadder& ArenaLadder::of(Player& player) {
    auto& ladder = player.state<ArenaLadder>();
    // A damaged save may name somebody whom nobody knows.
    std::erase_if(ladder.places, [&](const ArenaPlace& place) { return !findAccount(player, place.playerID); });
    if (findBy(ladder.places, &ArenaPlace::playerID, player.record.playerID)) return ladder;
    ladder.places.clear();
    const auto& others = otherPlayers();
    // Rank 20 multiplied by this once for each player after the leaders makes 3000. With 120
    // others it is about 1.051, so 1000 is followed by about 1051.
    const double growth = std::pow(kLowestRank / kLeaders, 1.0 / (std::ssize(others) - kLeaders));
    double rank = 0;
    const auto append = [&](Id playerID) {
        // The fraction is carried along and a step is at least 1, so no two players round to the
        // same rank.
        rank = std::max(rank + 1, std::ssize(ladder.places) < kLeaders ? 0 : rank * growth);
        ladder.places.push_back({static_cast<int>(std::lround(rank)), playerID});
    };
    for (const Account& other : others) append(other.record.playerID);
    append(player.record.playerID);
    return ladder;
}

std::ptrdiff_t ArenaLadder::indexOf(Id playerID) const {
    const auto place = std::ranges::find(places, playerID, &ArenaPlace::playerID);
    base::require(place != places.end(), "player {} has no rank in the arena", playerID);
    return place - places.begin();
}

int ArenaLadder::rankOf(Id playerID) const {
    return places[indexOf(playerID)].rank;
}

std::vector<ArenaPlace> ArenaLadder::rivalsAbove(Id playerID) const {
    const auto own = places.begin() + indexOf(playerID);
    const int wanted = own->rank <= kHighRank ? kRivals : kRivalsBelowHighRanks;
    std::vector<ArenaPlace> rivals(own - std::min<std::ptrdiff_t>(wanted, own - places.begin()), own);
    // The second in the arena has one player above him, so the two below him are added.
    const int missing = std::max(0, kRivals - static_cast<int>(rivals.size()));
    rivals.insert(rivals.end(), own + 1, own + 1 + missing);
    return rivals;
}

std::vector<ArenaPlace> ArenaLadder::rivalsBelow(Id playerID) const {
    const auto next = places.begin() + indexOf(playerID) + 1;
    return {next, next + std::min<std::ptrdiff_t>(kRivals, places.end() - next)};
}

void ArenaLadder::swap(Id one, Id other) {
    // Only the holders trade places; the ranks stay put, so the list remains sorted.
    std::swap(places[indexOf(one)].playerID, places[indexOf(other)].playerID);
}

void ArenaLadder::place(Id playerID, int rank) {
    places.erase(places.begin() + indexOf(playerID));
    // His old rank is free by now. With 5, 6 and 8 held, a wish for 5 ends at 7, before the 8.
    auto next = std::ranges::lower_bound(places, rank, {}, &ArenaPlace::rank);
    while (next != places.end() && next->rank == rank) ++next, ++rank;
    places.insert(next, {rank, playerID});
}

}  // namespace salient::server
