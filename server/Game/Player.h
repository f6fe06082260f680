#pragma once

#include <vector>

#include "base/Random.h"
#include "server/Frame/Documents.h"
#include "server/Frame/Registration.h"
#include "server/Game/Account.h"

namespace salient::server {

/// A role during one request. A handler simply changes the `Account` that this is. When it returns, the derived values
/// (hit points, fight values, command points in use) are worked out again, everything is committed, and the client is
/// sent the pushes for whatever differs: currencies, level, cards, skills, fragments, commanders, items, stages,
/// achievements, VIP.
class Player : public Account {
public:
    Player(Store& store, Id roleID, base::Random& random);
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
    base::Random& random_;
    Account before_;   ///< As the client knows it.
    Account settled_;  ///< As it was when the derived values were last right.
    std::vector<Packet> beforeReply_;
    std::vector<Packet> afterReply_;
};

}  // namespace salient::server
