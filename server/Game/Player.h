#pragma once

#include <vector>

#include "base/Random.h"
#include "server/Frame/Documents.h"
#include "server/Frame/Registration.h"
#include "server/Game/Account.h"

namespace salient::server {

/// A push for a role that is not the one a request works on.
struct Delivery {
    Id roleID;
    Packet packet;
};

/// A role during one request. A handler simply changes the `Account` that this is. When it returns, the derived values
/// (hit points, fight values, command points in use) are worked out again, everything is committed, and the client is
/// sent the pushes for whatever differs: currencies, level, cards, skills, fragments, commanders, items, stages,
/// achievements, VIP.
class Player : public Account {
public:
    Player(Store& store, int zoneID, Id roleID, base::Random& random);
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    /// A feature's own state of this role, which is saved and rolled back with the rest:
    ///
    ///     struct Purchases { static constexpr std::string_view kKey = "purchases"; int today = 0; FIELDS(today) };
    ///     ++player.state<Purchases>().today;
    template <class State>
    State& state() {
        return own_.get<State>();
    }

    /// A state that all roles of the zone share, saved and rolled back in the same way. See docs/server.md.
    template <class State>
    State& shared() {
        return zone_.get<State>();
    }

    /// The server's generator. The client's are never used here.
    base::Random& random() { return random_; }

    /// Sends a push after those of the account's changes, before the reply.
    template <class Push>
    void push(const Push& record) {
        beforeReply_.push_back(Packet::push(record));
    }
    template <class Push>
    void pushAfterReply(const Push& record) {
        afterReply_.push_back(Packet::push(record));
    }

    /// Sends a push to any role of the zone, if he is in the game, once the request is committed. The player himself
    /// gets it after the reply.
    template <class Push>
    void pushTo(Id roleID, const Push& record) {
        if (roleID == this->record.playerID) return pushAfterReply(record);
        toOthers_.push_back({roleID, Packet::push(record)});
    }

    /// Calls every listener of the event, now.
    template <class Event>
    void announce(const Event& event) {
        for (const Listener& listener : Registry::listeners(typeid(Event))) listener(*this, &event);
    }

    /// Works the derived values out now, for a handler that needs them after a change.
    void settle();

private:
    friend class Visit;

    Documents own_;
    Documents zone_;
    base::Random& random_;
    Account before_;   ///< As the client knows it.
    Account settled_;  ///< As it was when the derived values were last right.
    std::vector<Packet> beforeReply_;
    std::vector<Packet> afterReply_;
    std::vector<Delivery> toOthers_;
};

}  // namespace salient::server
