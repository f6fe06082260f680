#pragma once

#include <functional>
#include <vector>

#include "base/Random.h"
#include "server/Frame/Visit.h"
#include "server/Server.h"

namespace salient::server {

/// The game behind the sockets: it turns a request into the packets that answer it. For one thread.
class World {
public:
    explicit World(const Options& options);

    Store store;
    base::Random random;
    std::vector<Zone> zones;
    std::vector<int> zonePorts;  ///< By position in `zones`.
    const bool takesPayments;
    /// The pushes of committed requests to other roles, for whoever holds the connections to take and send.
    std::vector<Delivery> deliveries;
    /// Whether a role is in the game on any connection. Whoever holds the connections sets it.
    std::function<bool(Id roleID)> isPlaying = [](Id) { return false; };

    /// Serves a request in one transaction. One that is unknown, malformed, turned down or failed is refused.
    std::vector<Packet> serve(Session& session, PackHeader header, const base::Json& fields);
    /// Changes the player of a session outside any request, and returns the pushes. A refusal throws an error.
    std::vector<Packet> edit(const Session& session, const std::function<void(Player&)>& change);
    /// Tells the player of a session what the clock has changed. What changes unseen is left for the next request.
    std::vector<Packet> passTime(const Session& session);
    /// Shows the player of a session, caught up with the clock. What `read` changes is forgotten.
    void show(const Session& session, const std::function<void(Player&)>& read);

    /// Grants what a payment notice is for, in the game or not. `role` is who ordered it; nobody if the notice is
    /// forged, unknown or repeated, and grants nothing.
    struct Settlement {
        Id role;
        std::vector<Packet> packets;
    };
    Settlement settlePayment(std::string_view payID, std::string_view secret);

    /// Makes a ready-made account unless it exists, and issues a token for it.
    Credentials prepareAccount(std::string_view name);
    /// Until this world ends, the identities that ask for a token get these users instead of their own: each the one
    /// that it had before or, in the order of their first asking, the next. Once all have been lent, a newcomer gets
    /// the last whose borrower has not come yet, who has him back the next time. All that come after every user was
    /// given get the last as well.
    void lendUsers(std::vector<std::string> users);
    /// A token for the user behind a device or a channel's session id.
    std::string issueToken(std::string_view identity);

private:
    std::vector<Packet> answer(const Handler& handler, Session& session, PackHeader header, const base::Json& fields);
    const std::string& userLentTo(const std::string& borrower);

    std::vector<std::string> lentUsers_;
    std::map<std::string, std::string> loans_;  ///< The users lent since then, by borrower.
};

/// The push that tells the player why.
Packet warn(const Refusal& refusal);
/// The warning and the refused reply.
std::vector<Packet> answerRefusal(PackHeader request, const Refusal& refusal);

}  // namespace salient::server
