/*
 * Runs the server's network side on one background thread. A door accepts a client, its connection
 * cuts the bytes into frames, and the loop parses each payload, applies an injected fault if one
 * matches, and otherwise lets the world serve it. Pushes for other roles go out before the reply
 * does. The world, the connections and the faults are shared without a lock, so outside code has
 * to reach them through the work it gives to run.
 */
#include "server/Frame/Sockets.h"

#include <algorithm>
#include <asio.hpp>
#include <deque>
#include <future>
#include <thread>

#include "base/Clock.h"
#include "base/Error.h"
#include "common/Protocol/Frame.h"

namespace salient::server {
namespace {

using asio::ip::tcp;
using namespace std::chrono_literals;

constexpr auto kTick = 100ms;
// A tick of 100 ms makes a catching up about every 10 seconds, and 30 of those make a save about
// every 5 minutes.
constexpr int kTicksPerCatchUp = 100;
/// What time has changed unseen is saved at every such catching up, and when the player leaves.
constexpr int kCatchUpsPerSave = 30;
constexpr auto kAcceptPause = 200ms;
/// A peer that lets this much pile up has stopped reading.
constexpr std::size_t kMaxUnsent = 4 * kMaxFramePayload;

/// The ports of the last run, by zone id; that of the login socket under 0.
struct Ports {
    static constexpr std::string_view kKey = "ports";
    std::map<int, int> byZone;
    FIELDS(byZone)
};

/// One client. It lives as long as a read or a write is pending on its socket.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    using Receiver = std::function<void(Connection&, const std::string& payload)>;
    using Closer = std::function<void(const Session&)>;

    Connection(tcp::socket socket, int zoneID, Receiver receiver, Closer closer)
        : session{.zoneID = zoneID},
          socket_(std::move(socket)),
          receiver_(std::move(receiver)),
          closer_(std::move(closer)) {}

    Session session;
    int muted = 0;  ///< The requests that were swallowed.

    bool isOpen() const { return socket_.is_open() && !isLeaving_; }

    // The handler's shared pointer is what keeps the connection alive, as the loop holds only weak
    // ones. One read is pending at a time, and receive starts the next.
    void read() {
        socket_.async_read_some(asio::buffer(received_), [self = shared_from_this()](auto error, std::size_t size) {
            if (error || !base::guarded([&] { self->receive(size); })) self->close();
        });
    }

    void send(std::string_view bytes) {
        if (!isOpen() || bytes.empty()) return;
        // Measured before the new bytes are added and without those already being written, so a
        // single large batch still goes out.
        if (unsent_.size() > kMaxUnsent) return close();
        unsent_ += bytes;
        // An empty sending_ means that no write is pending. Otherwise the handler of the pending
        // write picks up unsent_.
        if (sending_.empty()) write();
    }

    void send(const std::vector<Packet>& packets) {
        std::string bytes;
        for (const Packet& packet : packets) bytes += encodeFrame(packet.dump());
        send(bytes);
    }

    /// Loses its player to another connection, and closes once all this has been sent.
    void leave(const std::vector<Packet>& lastWords) {
        // Has to come before isLeaving_ is set, since send drops everything once the connection no
        // longer counts as open.
        send(lastWords);
        // With no role left, closing this connection later does not save the player, who now
        // belongs to another one.
        session = {};
        isLeaving_ = true;
    }

    // Safe to repeat: closing cancels the pending read, whose handler calls this again and finds
    // the socket closed. So the closer hears of each connection once.
    void close() {
        if (!socket_.is_open()) return;
        asio::error_code ignored;
        socket_.shutdown(tcp::socket::shutdown_both, ignored);
        socket_.close(ignored);
        closer_(session);
    }

private:
    void receive(std::size_t size) {
        frames_.feed({received_.data(), size});
        // Asked again before each frame, because serving one may close the connection or hand its
        // player over. The frames behind it are then dropped.
        for (std::optional<std::string> payload; isOpen() && (payload = frames_.next());) receiver_(*this, *payload);
        // The whole frames ahead of the broken one have been served by now.
        if (frames_.isBroken()) close();
        if (isOpen()) read();
    }

    void write() {
        // The buffer being written must stay untouched until the handler runs, so later bytes
        // gather in unsent_ and go out together in the next write.
        sending_ = std::exchange(unsent_, {});
        asio::async_write(socket_, asio::buffer(sending_), [self = shared_from_this()](auto error, std::size_t) {
            self->sending_.clear();
            if (error) return self->close();
            if (!self->unsent_.empty()) return self->write();
            // Reached only when nothing is left to send, so the last words get out before the
            // socket closes.
            if (self->isLeaving_) self->close();
        });
    }

    tcp::socket socket_;
    Receiver receiver_;
    Closer closer_;
    std::array<char, 16 << 10> received_{};
    FrameReader frames_{kMaxRequestPayload};
    std::string sending_;
    std::string unsent_;
    bool isLeaving_ = false;
};

/// A list of lists of numbers is a shape that no field of any reply has.
void damage(Packet& reply) {
    // A copy to walk over, because the loop replaces the members of the body itself.
    const base::Json sound = reply.body;
    for (const auto& member : sound.members())
        reply.body.set(member.key, base::Json::array({base::Json::array({0, 0})}));
}

}  // namespace

// Everything that lives on the network thread. Handlers capture this object or a door in it, so
// the thread must be stopped and joined before any of it goes away.
class Sockets::Loop {
public:
    Loop(World& world, bool watchesClock) : world_(world), watchesClock_(watchesClock) {
        Documents documents(world.store, Id{});
        std::map<int, int>& ports = documents.get<Ports>().byZone;
        // Runs up to and including the number of zones, since 0 is the login socket. Three zones
        // give the ids 0 to 3, and the port of zone 3 lands in zonePorts[2].
        for (int zoneID = 0; zoneID <= std::ssize(world.zones); ++zoneID) {
            // A zone without a remembered port asks for 0, which lets the system choose a free
            // one. The port really taken is put back into the document and saved below.
            ports[zoneID] = listen(ports[zoneID], zoneID);
            (zoneID == 0 ? loginPort : world.zonePorts[zoneID - 1]) = ports[zoneID];
        }
        documents.save();
        world.isPlaying = [this](Id roleID) { return connectionOf(roleID) != nullptr; };
        // Starts at 1 because a count of 0 means a save, which is first due after a full round.
        if (watchesClock) tick(1);
        // Started last, so that all the setup above is done before a handler can run. When an
        // exception escapes from a handler, run is entered again and goes on with the remaining
        // work.
        thread_ = std::thread([this] {
            while (!context.stopped()) base::guarded([this] { context.run(); });
        });
    }

    ~Loop() {
        // Only after the join may this thread touch the connections and the world. Closing then
        // saves the players' time if the clock is watched, so the world must outlive the loop.
        context.stop();
        thread_.join();
        for (const auto& connection : openConnections()) connection->close();
    }

    // Declared ahead of the acceptors and timers that use it, and therefore destroyed after them.
    asio::io_context context;
    int loginPort = 0;
    std::vector<Fault> faults;

    // Returns owning pointers, so a caller may close connections while it walks the list. One that
    // is leaving is not among them.
    std::vector<std::shared_ptr<Connection>> openConnections() const {
        std::vector<std::shared_ptr<Connection>> open;
        for (const auto& weak : connections_) {
            if (auto connection = weak.lock(); connection && connection->isOpen()) open.push_back(connection);
        }
        return open;
    }

    /// The one on which a role plays, or null.
    std::shared_ptr<Connection> connectionOf(Id roleID) const {
        const auto open = openConnections();
        const auto found = std::ranges::find(open, roleID, [](const auto& each) { return each->session.roleID; });
        return found != open.end() ? *found : nullptr;
    }

    int editPlayers(const std::function<void(Player&)>& change) {
        int count = 0;
        for (const auto& connection : openConnections()) {
            // A client that has not entered the game yet has no player to change and is not
            // counted.
            if (!connection->session.roleID) continue;
            connection->send(world_.edit(connection->session, change));
            deliver();
            ++count;
        }
        return count;
    }

    void showPlayers(const std::function<void(Player&)>& read) {
        for (const auto& connection : openConnections()) {
            if (connection->session.roleID) world_.show(connection->session, read);
        }
    }

    World::Settlement settlePayment(std::string_view payID, std::string_view secret) {
        return world_.settlePayment(payID, secret);
    }

    /// Serves the delayed requests that are due at `nowMs`, and returns how many are left.
    int release(std::int64_t nowMs) {
        // Takes the whole list out first, so that requests not yet due can be put back, in their
        // old order, while it is being walked.
        for (Delayed& request : std::exchange(delayed_, {})) {
            if (!request.connection->isOpen()) continue;
            if (request.dueMs <= nowMs) {
                // Goes straight to serve and past takeFault, so a delayed request is not struck a
                // second time.
                request.connection->send(serve(*request.connection, request.header, request.fields));
            } else {
                delayed_.push_back(std::move(request));
            }
        }
        return static_cast<int>(delayed_.size());
    }

private:
    struct Delayed {
        // Owning, so the connection outlasts the wait even if its socket closes. Such a request is
        // then discarded.
        std::shared_ptr<Connection> connection;
        PackHeader header;
        base::Json fields;
        std::int64_t dueMs;
    };

    /// A port that clients connect to.
    struct Door {
        int zoneID;
        tcp::acceptor acceptor;
        asio::steady_timer pause;
    };

    /// Sends the pushes of the last request to the other roles that it concerns. Those who are not in the game miss
    /// them.
    void deliver() {
        // Emptying the world's list while taking it keeps a push from being sent twice.
        for (const Delivery& delivery : std::exchange(world_.deliveries, {})) {
            if (const auto connection = connectionOf(delivery.roleID)) connection->send(std::vector{delivery.packet});
        }
    }

    /// Listens on the wanted port or, when that is taken, on a free one, and returns the port.
    int listen(int wantedPort, int zoneID) {
        Door& door = doors_.emplace_back(Door{zoneID, acceptorAt(wantedPort), asio::steady_timer(context)});
        accept(door);
        // Asks the socket, because the port differs from the wanted one when that was 0 or taken.
        return door.acceptor.local_endpoint().port();
    }

    /// A server that starts at the same moment may bind the same port, but only one of them can then listen there.
    tcp::acceptor acceptorAt(int port) try {
        return tcp::acceptor(context, tcp::endpoint(asio::ip::make_address(Server::kHost), port));
    } catch (const asio::system_error&) {
        // Port 0 already means any free port, so a failure there has no fallback and goes to the
        // caller. This also ends the recursion after one more try.
        if (port == 0) throw;
        return acceptorAt(0);
    }

    void accept(Door& door) {
        door.acceptor.async_accept([this, &door](asio::error_code error, tcp::socket socket) {
            if (error) return acceptLater(door);
            // Waits for the next client before setting this one up, so that trouble with one does
            // not shut the door.
            accept(door);
            // Sends small packets at once instead of holding them back to fill a segment. A
            // failure is ignored, as the connection works without it.
            socket.set_option(tcp::no_delay(true), error);
            auto connection =
                std::make_shared<Connection>(std::move(socket), door.zoneID, std::bind_front(&Loop::receive, this),
                                             std::bind_front(&Loop::saveTime, this));
            // Pruned here, where the list grows, so that ended connections do not pile up in it.
            std::erase_if(connections_, [](const auto& weak) { return weak.expired(); });
            connections_.push_back(connection);
            connection->read();
        });
    }

    /// An error may last. Without a free descriptor, say, the next attempt would fail at once.
    void acceptLater(Door& door) {
        door.pause.expires_after(kAcceptPause);
        door.pause.async_wait([this, &door](asio::error_code) { accept(door); });
    }

    void receive(Connection& connection, const std::string& payload) {
        const std::optional<base::Json> fields = base::Json::tryParse(payload);
        const std::optional<PackHeader> header = fields ? readHeader(*fields) : std::nullopt;
        // Without a handler index there is no way to answer.
        if (!header || header->index == 0) return connection.close();
        // Looked up after the header has been checked, so a malformed message does not use up a
        // fault.
        const std::optional<Fault> fault = takeFault(header->type);
        if (fault) return strike(*fault, connection, *header, *fields);
        connection.send(serve(connection, *header, *fields));
    }

    std::vector<Packet> serve(Connection& connection, PackHeader header, const base::Json& fields) {
        // Remembered because serving may change the session's role. Going from none to role 7
        // turns out any other connection of role 7, while a further request as role 7 skips the
        // search.
        const Id formerRole = connection.session.roleID;
        std::vector<Packet> packets = world_.serve(connection.session, header, fields);
        if (const Id role = connection.session.roleID; role && role != formerRole) {
            // Pushes go to one connection, so a role plays on one at a time.
            for (const auto& other : openConnections()) {
                if (other.get() != &connection && other->session.roleID == role)
                    other->leave({warn({"您的账号已在别处登录", Warning::TakenOver})});
            }
        }
        // Comes after the takeover, so that pushes to this role find the new connection and not
        // the old one.
        deliver();
        return packets;
    }

    // Picks the first match in the order of injection. A fault without a request name strikes
    // every request, even one that has no handler.
    std::optional<Fault> takeFault(PackType type) {
        const Handler* handler = Registry::findHandler(type);
        const auto match = std::ranges::find_if(faults, [&](const Fault& fault) {
            return fault.request.empty() || (handler && fault.request == handler->name);
        });
        if (match == faults.end()) return std::nullopt;
        // A copy, because the entry may be erased on the next line.
        const Fault fault = *match;
        // A fault with two strikes goes from 2 to 1 and stays, then from 1 to 0 and is erased. One
        // that lasts until healed is not counted down.
        if (match->times != Fault::kUntilHealed && --match->times <= 0) faults.erase(match);
        return fault;
    }

    void strike(const Fault& fault, Connection& connection, PackHeader header, const base::Json& fields) {
        switch (fault.kind) {
            case Fault::Kind::Drop: return connection.close();
            // The request takes effect but its reply is lost, whereas Drop closes before anything
            // is served.
            case Fault::Kind::Cut: serve(connection, header, fields); return connection.close();
            // Neither served nor answered. The count shows up in withheld.
            case Fault::Kind::Mute: ++connection.muted; return;
            // Answers without asking the world, so the request changes nothing.
            case Fault::Kind::Refuse: return connection.send(answerRefusal(header, {"服务器繁忙，请稍后再试"}));
            // A well-formed frame whose payload is no JSON, so the client fails at parsing and not
            // at framing.
            case Fault::Kind::Garble: return connection.send(encodeFrame("\xff{garbled"));
            case Fault::Kind::Delay:
                delayed_.push_back(
                    {connection.shared_from_this(), header, fields, base::Clock::nowMs() + fault.delayMs});
                return;
            case Fault::Kind::Damage: {
                std::vector<Packet> packets = serve(connection, header, fields);
                // Only the reply bears the request's index, so pushes in the same batch stay
                // intact.
                damage(*std::ranges::find(packets, header.index, &Packet::index));
                return connection.send(packets);
            }
        }
    }

    void tick(int count) {
        timer_.expires_after(kTick);
        timer_.async_wait([this, count](asio::error_code) {
            // Set up again before the work, so that an exception below does not stop the clock.
            // The count runs from 0 to 2999: 100, 200 and so on up to 2900 let time pass, and 0
            // also saves.
            tick((count + 1) % (kTicksPerCatchUp * kCatchUpsPerSave));
            release(base::Clock::nowMs());
            if (count % kTicksPerCatchUp == 0) passTime(count == 0);
        });
    }

    /// A player whose saved state is damaged does not hold up the others.
    void passTime(bool isSaved) {
        for (const auto& connection : openConnections()) {
            const Session& session = connection->session;
            if (!session.roleID) continue;
            base::guarded([&] {
                // An edit that changes nothing still saves what time has done to the player.
                connection->send(isSaved ? world_.edit(session, [](Player&) {}) : world_.passTime(session));
                deliver();
            });
        }
    }

    /// Without a watch on the clock, none has passed since the last request.
    void saveTime(const Session& session) {
        if (watchesClock_ && session.roleID) base::guarded([&] { world_.edit(session, [](Player&) {}); });
    }

    World& world_;
    const bool watchesClock_;
    // A deque, because the pending handlers hold references to doors, and adding one at the end
    // does not move the others.
    std::deque<Door> doors_;
    std::vector<std::weak_ptr<Connection>> connections_;
    std::vector<Delayed> delayed_;
    asio::steady_timer timer_{context};
    std::thread thread_;
};

Sockets::Sockets(World& world, bool watchesClock) : loop_(std::make_unique<Loop>(world, watchesClock)) {}

Sockets::~Sockets() = default;

void Sockets::run(const std::function<void()>& work) {
    // Waits until the network thread has done the work, and rethrows here what it threw. Called
    // from that thread itself, it would wait forever.
    asio::post(loop_->context, std::packaged_task<void()>(work)).get();
}

int Sockets::loginPort() const {
    return loop_->loginPort;
}

void Sockets::inject(Fault fault) {
    // A misspelt name fails here instead of leaving a fault that never strikes.
    base::require(fault.request.empty() || Registry::hasHandler(fault.request), "the server does not serve {}",
                  fault.request);
    loop_->faults.push_back(std::move(fault));
}

void Sockets::heal() {
    loop_->faults.clear();
    // No due time lies beyond the largest number, so all that was delayed is served now, on
    // connections that are still open.
    loop_->release(std::numeric_limits<std::int64_t>::max());
}

void Sockets::dropConnections() {
    for (const auto& connection : loop_->openConnections()) connection->close();
}

int Sockets::withheld() {
    // Serves what has come due first, so only requests still waiting count. Two of those, with 1
    // and 3 muted on open connections, make 6. What a closed connection swallowed is no longer
    // counted.
    int count = loop_->release(base::Clock::nowMs());
    for (const auto& connection : loop_->openConnections()) count += connection->muted;
    return count;
}

bool Sockets::settlePayment(std::string_view payID, std::string_view secret) {
    const World::Settlement settlement = loop_->settlePayment(payID, secret);
    if (!settlement.role) return false;
    // A player who is offline misses only the packets. The result is still true, because the
    // settlement has named a role.
    if (const auto connection = loop_->connectionOf(settlement.role)) connection->send(settlement.packets);
    return true;
}

int Sockets::editPlayers(const std::function<void(Player&)>& change) {
    return loop_->editPlayers(change);
}

void Sockets::showPlayers(const std::function<void(Player&)>& read) {
    loop_->showPlayers(read);
}

}  // namespace salient::server
