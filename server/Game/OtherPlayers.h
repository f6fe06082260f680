#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Random.h"
#include "server/Game/Account.h"

namespace salient::server {

/// The generated players who fill rankings, the arena and guilds: the same in every run and every zone, the strongest
/// first, from the highest levels down to beginners. Each has a commander, a line-up, stages and a purse.
const std::vector<Account>& otherPlayers();

/// Null when no generated player has that id.
const Account* findOtherPlayer(Id playerID);
/// The same, but it also finds the player himself.
const Account* findAccount(const Account& player, Id playerID);

/// The `count` generated players whose `measure` lies nearest to `value`, the nearest first.
std::vector<const Account*> nearestPlayers(std::size_t count, const std::function<int(const Account&)>& measure,
                                           int value);

/// One of the generated players who come nearest to his full strength.
const Account& pickOpponent(const Account& player, base::Random& random);

/// A name for a role, of at most six characters.
std::string randomName(base::Random& random);

}  // namespace salient::server
