/*
 * Plays the remote side of a TCP connection on the loopback interface for a test. The constructor
 * opens a listener, port() tells the code under test where to connect, and accept() must come
 * before write() and readFrame(), which work on the connection it took. Waits for input and the
 * polling loop share one limit, kPatience, and fail through base::require when it runs out.
 */
#pragma once

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <functional>
#include <string>
#include <string_view>
#include <thread>

#include "base/Error.h"

namespace salient::test {

inline constexpr std::chrono::seconds kPatience{20};

/// Runs `step` until `condition` holds; throws if that takes unreasonably long.
inline void repeatUntil(const std::function<void()>& step, const std::function<bool()>& condition) {
    const auto deadline = std::chrono::steady_clock::now() + kPatience;
    // `step` runs once before the condition is first looked at, then again after each pause of a
    // millisecond. The deadline is checked only between steps, so it cannot interrupt a step that
    // blocks.
    for (step(); !condition(); step()) {
        base::require(std::chrono::steady_clock::now() < deadline, "waited in vain");
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

/// The far end of a loopback connection, worked byte by byte from the test's own thread.
class Peer {
public:
    Peer() : listener_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* raw = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof address;
        base::require(bind(listener_, raw, size) == 0 && listen(listener_, 4) == 0, "cannot listen");
        // The port was left at 0, so bind chose a free one; this reads it back into the same
        // address.
        getsockname(listener_, raw, &size);
        port_ = ntohs(address.sin_port);
    }
    ~Peer() {
        hangUp();
        close(listener_);
    }
    Peer(const Peer&) = delete;
    Peer& operator=(const Peer&) = delete;

    /// A port on which nobody listens.
    static constexpr int kDeadPort = 1;

    /// `text` behind its length.
    static std::string frame(std::string_view text) {
        // Four bytes in network order that do not count themselves: "abc" becomes 00 00 00 03 61
        // 62 63.
        const std::uint32_t length = htonl(static_cast<std::uint32_t>(text.size()));
        return std::string(reinterpret_cast<const char*>(&length), sizeof length).append(text);
    }

    int port() const { return port_; }

    void accept() {
        hangUp();
        awaitInput(listener_);
        connection_ = ::accept(listener_, nullptr, nullptr);
        const int on = 1;
        // Lets small writes leave at once instead of waiting for earlier ones to be acknowledged.
        setsockopt(connection_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    }

    // Without MSG_NOSIGNAL, writing to a connection the other side has closed would kill the test
    // process with SIGPIPE.
    void write(std::string_view bytes) const { send(connection_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    /// The text of the next frame.
    std::string readFrame() const {
        std::uint32_t length = 0;
        read(&length, sizeof length);
        std::string text(ntohl(length), '\0');
        read(text.data(), text.size());
        return text;
    }

    void hangUp() {
        // A descriptor of -1 means no connection, so hanging up twice, or before the first
        // accept(), does nothing.
        if (connection_ >= 0) close(connection_);
        connection_ = -1;
    }

private:
    static void awaitInput(int socket) {
        pollfd watched{socket, POLLIN, 0};
        base::require(::poll(&watched, 1, std::chrono::milliseconds(kPatience).count()) == 1, "nothing arrived");
    }

    void read(void* target, size_t size) const {
        awaitInput(connection_);
        // MSG_WAITALL gathers all `size` bytes even if they arrive in pieces, so a smaller count
        // means the stream ended or failed.
        base::require(recv(connection_, target, size, MSG_WAITALL) == static_cast<ssize_t>(size), "connection ended");
    }

    int listener_;
    int connection_ = -1;
    int port_ = 0;
};

}  // namespace salient::test
