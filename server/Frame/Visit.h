#pragma once

#include <memory>
#include <string>
#include <vector>

#include "server/Frame/Store.h"
#include "server/Game/Player.h"

namespace salient::server {

class World;

/// What the server knows of one connection.
struct Session {
    int zoneID = 0;    ///< 0 on the login socket.
    std::string user;  ///< Set once a token has been checked.
    Id roleID;         ///< Set once the player is in the game.
};

/// One request as a transaction, seen from the login road, where there may be no player yet.
class Visit {
public:
    Visit(World& world, Session session);

    World& world;
    Session session;  ///< Changes to it count only if the request is not refused.

    /// The player who is in the game on this connection; refuses when there is none.
    Player& player();

    /// What the client is told about a role's state.
    enum class Telling { Nothing, Changes };
    /// Loads a role and lets it catch up with the clock. A request works on one role at most.
    Player& open(Id roleID, Telling telling);
    /// A new role of the session's user, still empty.
    Player& create(std::string_view name);

    /// Saves everything, and returns what to send: the pushes and, among them, the reply.
    std::vector<Packet> commit(std::optional<Packet> reply = std::nullopt);
    /// The same if anybody is to be told of something. Otherwise it forgets everything.
    std::vector<Packet> commitNews();

private:
    /// Works out what follows from the request.
    void conclude();
    std::vector<Packet> describe(std::optional<Packet> reply);
    void save();

    Store::Transaction transaction_;
    std::unique_ptr<Player> player_;
    Telling telling_ = Telling::Nothing;
};

}  // namespace salient::server
