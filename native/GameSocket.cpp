/*
 * Runs the game socket on a thread of its own and hands its events to the frame loop. `GameSocket`
 * lives on the loop; its calls become commands that `Worker` posts to the socket's thread, where a
 * `Connection` looks up the host, connects, writes and reads frames. Reports go back from the
 * connection through `hear` into the outbox, from there under the mutex into the inbox, and
 * `deliver` takes them out for the callback. Apart from what the mutex guards, each of the two
 * threads keeps to its own fields.
 */
#include "native/GameSocket.h"

#include <netinet/tcp.h>

#include <array>
#include <asio/connect.hpp>
#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <deque>
#include <mutex>
#include <thread>

#include "base/Error.h"
#include "common/Protocol/Frame.h"

namespace salient {
namespace {

using asio::ip::tcp;

constexpr std::chrono::seconds kConnectTimeout{10};
constexpr std::chrono::seconds kFarewellTimeout{2};
// The system would keep trying for a quarter of an hour when nothing arrives any more.
constexpr unsigned kSilenceTimeoutMs = 30'000;
// A peer that leaves this much unread has stopped reading.
constexpr size_t kMaxBacklog = size_t{16} << 20;

using Io = std::shared_ptr<asio::io_context>;

// One TCP connection, kept alive by its outstanding operations. It reports `Open`, then any number of `Message`s,
// then `Error` or `Closed`; or `Error` alone. Everything happens on the socket's thread.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    using Listener = std::function<void(Connection&, SocketReport)>;

    Connection(const Io& io, Listener listener) : socket_(*io), deadline_(*io), listener_(std::move(listener)) {}

    bool isOpen() const { return open_; }
    int unanswered() const { return unanswered_; }

    // Looking the host up may take the system long, and cannot be interrupted. So it has a thread of its own, for which
    // nobody waits, and which keeps `io` for as long as it needs it.
    void connect(const Io& io, const std::string& host, int port) {
        // Started before the look-up, so the ten seconds cover both the look-up and the
        // connecting.
        giveUpAfter(kConnectTimeout);
        std::thread([io, host, port, self = shared_from_this()]() mutable {
            asio::error_code error;
            asio::io_context own;
            const auto endpoints = tcp::resolver(own).resolve(host, std::to_string(port), error);
            // Moved on, not copied: a reference left behind could be the last one and destroy the
            // connection on this thread.
            asio::post(*io, [self = std::move(self), error, endpoints] { self->reach(endpoints, error); });
        }).detach();
    }

    void send(const std::string& frame) {
        // Measures only what waits behind the write under way. Before the connection stands,
        // frames gather here too, and `opened` sends them.
        if (backlog_.size() + frame.size() > kMaxBacklog) return end(SocketCode::Error, "the peer does not read");
        ++unanswered_;
        backlog_ += frame;
        write();
    }

    // Falls silent at once, but still writes what was sent, and waits for the peer to close: closing with unread
    // input would reset the connection and could cost the peer the last request.
    void leave() {
        // Cleared first, so that neither the `end` below nor a later one reports. Frames of a
        // connection not yet open are dropped.
        listener_ = nullptr;
        if (!open_) return end(SocketCode::Closed, "");
        giveUpAfter(kFarewellTimeout);
        write();
    }

private:
    void giveUpAfter(std::chrono::seconds timeout) {
        deadline_.expires_after(timeout);
        deadline_.async_wait([self = shared_from_this()](auto cancelled) {
            if (!cancelled) self->fail(asio::error::timed_out);
        });
    }

    void reach(const tcp::resolver::results_type& endpoints, asio::error_code error) {
        // After `end` has run, `fail` does nothing, so a late result simply stops here.
        if (error || ended_) return fail(error);
        asio::async_connect(socket_, endpoints,
                            [self = shared_from_this()](auto failure, const auto&) { self->opened(failure); });
    }

    void opened(asio::error_code error) {
        if (error || ended_) return fail(error);
        deadline_.cancel();
        socket_.set_option(tcp::no_delay(true), error);
        setsockopt(socket_.native_handle(), IPPROTO_TCP, TCP_USER_TIMEOUT, &kSilenceTimeoutMs,
                   sizeof kSilenceTimeoutMs);
        // Has to precede the report: `Worker::hear` drops a current connection that is not open.
        open_ = true;
        report({SocketCode::Open, "open"});
        read();
        write();
    }

    void write() {
        if (!open_ || !writing_.empty()) return;
        if (backlog_.empty()) {
            asio::error_code ignored;
            // Everything is written. Only a connection that is leaving closes its sending side,
            // which tells the peer that nothing more will come.
            if (!listener_) socket_.shutdown(tcp::socket::shutdown_send, ignored);
            return;
        }
        // The buffer must not change while it is being written, so new frames gather in
        // `backlog_`. At most one write runs at a time, which keeps the frames in order.
        writing_.swap(backlog_);
        asio::async_write(socket_, asio::buffer(writing_), [self = shared_from_this()](auto error, size_t) {
            if (error) return self->fail(error);
            self->writing_.clear();
            self->write();
        });
    }

    void read() {
        socket_.async_read_some(asio::buffer(buffer_), [self = shared_from_this()](auto error, size_t size) {
            // An end between two frames is a normal close; one within a frame falls through to the
            // error.
            if (error == asio::error::eof && !self->frames_.isMidFrame())
                return self->end(SocketCode::Closed, "closed");
            if (error) return self->fail(error);
            if (!self->take({self->buffer_.data(), size})) return self->end(SocketCode::Error, "unreadable frame");
            self->read();
        });
    }

    bool take(std::string_view bytes) {
        // A read may bring half a frame or several. The loop ends when more bytes are needed or
        // the stream is broken, and the last line tells which.
        frames_.feed(bytes);
        while (const auto text = frames_.next()) {
            auto packet = Packet::parse(*text);
            if (!packet) return false;
            // Pushes answer no request. The count stops at 0 should there be more replies than
            // requests.
            if (!packet->isPush() && unanswered_ > 0) --unanswered_;
            report({.code = SocketCode::Message, .packet = std::move(*packet)});
        }
        return !frames_.isBroken();
    }

    void fail(asio::error_code error) { end(SocketCode::Error, error.message()); }

    void end(SocketCode code, const std::string& reason) {
        // The first reason wins. Closing the socket makes outstanding operations fail, and their
        // handlers come here again.
        if (std::exchange(ended_, true)) return;
        open_ = false;
        asio::error_code ignored;
        deadline_.cancel();
        socket_.close(ignored);
        report({code, reason});
        listener_ = nullptr;
    }

    void report(SocketReport report) {
        // A copy, since the listener may send this connection away.
        if (const Listener listener = listener_) listener(*this, std::move(report));
    }

    tcp::socket socket_;
    asio::steady_timer deadline_;
    Listener listener_;
    FrameReader frames_;
    std::array<char, size_t{1} << 16> buffer_{};
    std::string writing_;
    std::string backlog_;
    int unanswered_ = 0;
    bool open_ = false;
    bool ended_ = false;
};

}  // namespace

// The socket's thread. It carries out the loop's commands in order, and publishes reports and status together, so
// that an exchange never looks finished before its outcome can be delivered.
class GameSocket::Worker {
public:
    Worker() : thread_([this] { run(); }) {}
    ~Worker() { io_->stop(); }

    void open(const std::string& host, int port) {
        // Raises `epoch_` at once, while `workerEpoch_` follows when the command runs. Until then
        // the numbers differ, say 2 and 1, and `publish` discards what the old connection still
        // reports.
        forgetReports();
        command([=, this] {
            ++workerEpoch_;
            leave(next_);
            leave(current_);
            current_ = connect(host, port);
        });
    }

    void move(const std::string& host, int port) {
        command([=, this] {
            leave(next_);
            next_ = connect(host, port);
        });
    }

    void send(std::string frame) {
        command([this, frame = std::move(frame)] {
            // The copy keeps the connection alive, as `send` may end it and `hear` then clears
            // `current_`. One still connecting accepts frames too.
            if (const auto connection = current_) return connection->send(frame);
            outbox_.push_back({SocketCode::Error, "not connected"});
        });
    }

    void close() {
        command([this] {
            // `leave` makes connections silent, so the report is made here.
            if (current_) outbox_.push_back({SocketCode::Closed, "closed"});
            leave(next_);
            leave(current_);
        });
    }

    size_t waitingReports() const {
        const std::lock_guard lock(mutex_);
        return inbox_.size();
    }

    SocketReport takeReport() {
        const std::lock_guard lock(mutex_);
        SocketReport report = std::move(inbox_.front());
        inbox_.pop_front();
        return report;
    }

    Status status() const {
        const std::lock_guard lock(mutex_);
        Status status = status_;
        // With 3 commands given and 2 published as done, the socket counts as working, even if its
        // last status said otherwise.
        status.working |= commandsDone_ != commandsGiven_;
        return status;
    }

private:
    void forgetReports() {
        const std::lock_guard lock(mutex_);
        ++epoch_;
        inbox_.clear();
    }

    template <class Command>
    void command(Command action) {
        ++commandsGiven_;
        asio::post(*io_, [this, action = std::move(action)] {
            // Counted before the action, so that one which throws does not leave `working` set for
            // good.
            ++commandsRun_;
            action();
        });
    }

    void run() {
        // Without it the context would stop as soon as nothing was outstanding.
        const auto keepRunning = asio::make_work_guard(*io_);
        while (!io_->stopped()) {
            base::guarded([this] { io_->run_one(); });
            publish();
        }
    }

    void publish() {
        const std::lock_guard lock(mutex_);
        if (workerEpoch_ == epoch_) std::ranges::move(outbox_, std::back_inserter(inbox_));
        outbox_.clear();
        commandsDone_ = commandsRun_;
        status_.open = current_ && current_->isOpen();
        status_.working = next_ || (current_ && !status_.open);
        status_.unanswered = current_ ? current_->unanswered() : 0;
    }

    std::shared_ptr<Connection> connect(const std::string& host, int port) {
        auto connection = std::make_shared<Connection>(io_, std::bind_front(&Worker::hear, this));
        connection->connect(io_, host, port);
        return connection;
    }

    void hear(Connection& from, SocketReport report) {
        if (&from == next_.get()) {
            const bool arrived = report.code == SocketCode::Open;
            if (arrived) std::swap(current_, next_);
            // After the swap `next_` holds the old connection, which is sent off; if the move
            // failed, it holds the failed one, for which `leave` has nothing more to do.
            leave(next_);
            report.code = arrived ? SocketCode::Moved : SocketCode::MoveFailed;
        } else if (!from.isOpen()) {
            current_.reset();
        }
        outbox_.push_back(std::move(report));
    }

    static void leave(std::shared_ptr<Connection>& slot) {
        if (const auto connection = std::exchange(slot, nullptr)) connection->leave();
    }

    const Io io_ = std::make_shared<asio::io_context>();

    // The socket thread's own.
    std::shared_ptr<Connection> current_;
    std::shared_ptr<Connection> next_;  // The target of a move under way.
    std::vector<SocketReport> outbox_;
    int workerEpoch_ = 0;
    std::uint64_t commandsRun_ = 0;

    // The loop's own.
    std::uint64_t commandsGiven_ = 0;

    mutable std::mutex mutex_;
    std::deque<SocketReport> inbox_;
    Status status_;
    int epoch_ = 0;  // Counts the calls of `open`.
    std::uint64_t commandsDone_ = 0;

    // Last, so that it starts when the other members exist and is joined before they go.
    std::jthread thread_;
};

GameSocket::GameSocket() : worker_(std::make_unique<Worker>()) {}
GameSocket::~GameSocket() = default;

void GameSocket::open(const std::string& host, int port, SocketCallback callback) {
    callback_ = std::move(callback);
    // The worker's `open` empties the inbox, so nothing counted before is there to take.
    ripe_ = 0;
    worker_->open(host, port);
}

void GameSocket::move(const std::string& host, int port) {
    worker_->move(host, port);
}

void GameSocket::send(std::string_view text) {
    worker_->send(encodeFrame(text));
}

void GameSocket::close() {
    worker_->close();
}

void GameSocket::deliver() {
    const SocketCallback callback = callback_;
    while (ripe_ > 0) {
        // Comes before the callback, which may call `open` and set the count to 0; that ends the
        // loop.
        --ripe_;
        SocketReport report = worker_->takeReport();
        if (callback) base::guarded(callback, std::move(report));
    }
    // What has arrived waits for the next call: if three reports come in between, one call counts
    // them and the next delivers them.
    ripe_ = worker_->waitingReports();
}

GameSocket::Status GameSocket::status() const {
    return worker_->status();
}

}  // namespace salient
