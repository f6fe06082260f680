#pragma once

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "common/Protocol/Notice.h"
#include "common/Protocol/Snapshot.h"
#include "server/Frame/World.h"

namespace salient::server {

/// A ready-made account in the game, served without sockets, on a virtual clock that stands at noon.
class TestPlayer {
public:
    static constexpr std::int64_t kHourMs = 3'600'000;
    static constexpr std::int64_t kDayMs = 24 * kHourMs;

    explicit TestPlayer(std::string_view account = "new", const Options& options = {}) : world(options) {
        base::Clock::setVirtual(20'000 * kDayMs + 12 * kHourMs);
        world.isPlaying = [this](Id roleID) { return session.roleID == roleID; };
        credentials = world.prepareAccount(account);
        session.zoneID = credentials.zoneID;
        snapshot = enter();
    }
    ~TestPlayer() { base::Clock::useSystem(); }

    World world;
    Session session;
    Credentials credentials;
    EnterGameRequest::Reply snapshot;
    std::vector<Packet> packets;  ///< What answered the last request or edit, in order.

    EnterGameRequest::Reply enter() {
        return ask(EnterGameRequest{.accountID = credentials.username,
                                    .roleID = credentials.roleID,
                                    .token = credentials.token,
                                    .zoneID = credentials.zoneID});
    }

    template <class Request>
    typename Request::Reply ask(const Request& request) {
        constexpr int kIndex = 101;
        packets = world.serve(session, {Request::kType, kIndex}, getPack(request, kIndex));
        return findBy(packets, &Packet::index, kIndex)->template as<typename Request::Reply>().value();
    }

    /// The pushes of one type among `packets`.
    template <class Push>
    std::vector<Push> pushes() const {
        std::vector<Push> records;
        for (const Packet& packet : packets) {
            if (packet.isPush() && packet.type == Push::kType) records.push_back(packet.as<Push>().value());
        }
        return records;
    }

    /// Why the last request was refused; empty if it was not.
    std::string warning() const {
        const auto warnings = pushes<WarningNotify>();
        return warnings.empty() ? "" : warnings.front().tip;
    }

    void edit(const std::function<void(Player&)>& change) { packets = world.edit(session, change); }

    /// The account as it is stored.
    Account account() { return Player(world.store, session.zoneID, session.roleID, world.random); }
};

}  // namespace salient::server
