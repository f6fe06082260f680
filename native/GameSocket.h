#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "common/Protocol/Codec.h"

namespace salient {

/// What the game socket has to report.
enum class SocketCode {
    Open = 1,
    Message = 2,  ///< A reply or a push has arrived.
    Error = 3,    ///< No connection could be made, it broke, or the peer sent something unreadable.
    Closed = 4,
    Moved = 6,  ///< The socket now leads to another server.
    MoveFailed = 7,
};

struct SocketReport {
    SocketCode code{};
    std::string reason{};  ///< For the log.
    Packet packet{};       ///< What arrived, with `SocketCode::Message`.
};

using SocketCallback = std::function<void(SocketReport)>;

/// One connection to a game server. Reading, writing and parsing happen on a thread of its own, so no peer can
/// hold up the caller; reports wait, in the order of their arrival, for `deliver`.
class GameSocket {
public:
    /// Where the connection stands, whether or not that has been delivered yet.
    struct Status {
        bool working = false;  ///< It is connecting, or has yet to act on a call.
        bool open = false;
        int unanswered = 0;  ///< Requests sent on this connection, less the replies that came.
    };

    GameSocket();
    ~GameSocket();

    /// Starts afresh: reports of the earlier connection that have not been delivered never will be.
    void open(const std::string& host, int port, SocketCallback callback);
    void move(const std::string& host, int port);
    void send(std::string_view text);
    void close();

    /// Calls back with the reports that were already waiting at the last call. Called once a frame, it thus hands
    /// over no reply before the frame of its request has been played to the end.
    void deliver();
    Status status() const;

private:
    class Worker;
    std::unique_ptr<Worker> worker_;
    SocketCallback callback_;
    size_t ripe_ = 0;  ///< How many reports the next delivery hands over.
};

}  // namespace salient
