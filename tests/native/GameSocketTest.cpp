/*
 * Connects a GameSocket to a Peer that plays the server from the test's own thread, and compares
 * the reports that come back. The listener only collects codes and packet numbers. hear() keeps
 * calling deliver() until enough have arrived, then hands them over and empties the list, so a
 * stray report spoils a comparison. await() watches the status without delivering, for tests that
 * need reports to stay queued.
 */
#include "native/GameSocket.h"

#include <gtest/gtest.h>

#include "tests/native/Peer.h"

namespace salient {
namespace {

using test::Peer;
using enum SocketCode;
using Codes = std::vector<SocketCode>;

// value goes in as raw JSON, so callers can slip in broken bytes or deep nesting.
std::string packet(int index, const std::string& value = "1") {
    return Peer::frame(fmt::format(R"({{"_packtype":7,"_packindex":"{}","value":{}}})", index, value));
}

class GameSocketTest : public testing::Test {
protected:
    void open(int port) {
        socket.open("127.0.0.1", port, [this](const SocketReport& report) {
            codes.push_back(report.code);
            if (report.code == Message) indexes.push_back(report.packet.index);
        });
    }

    void connect() {
        open(peer.port());
        peer.accept();
        ASSERT_EQ(hear(1), Codes{Open});
    }

    Codes hear(size_t count) {
        test::repeatUntil([&] { socket.deliver(); }, [&] { return codes.size() >= count; });
        return std::exchange(codes, {});
    }

    void await(const std::function<bool(const GameSocket::Status&)>& condition) {
        test::repeatUntil([] {}, [&] { return !socket.status().working && condition(socket.status()); });
    }

    Peer peer;
    GameSocket socket;
    Codes codes;
    std::vector<int> indexes;
};

TEST_F(GameSocketTest, ReadsFramesHoweverTheyAreSplitOrJoined) {
    connect();
    for (const char byte : packet(1)) peer.write({&byte, 1});
    peer.write(packet(2) + packet(3));
    peer.hangUp();

    EXPECT_EQ(hear(4), (Codes{Message, Message, Message, Closed}));
    EXPECT_EQ(indexes, (std::vector{1, 2, 3}));
}

TEST_F(GameSocketTest, AnUnreadableFrameIsAnErrorThatSparesWhatCameBeforeIt) {
    const std::pair<const char*, std::string> cases[] = {
        {"empty", Peer::frame("")},
        {"not JSON", Peer::frame("{\"n\":")},
        {"not an object", Peer::frame("[1]")},
        {"not UTF-8", packet(1, "\"\xC3\x28\"")},
        {"wrongly typed", Peer::frame(R"({"_packtype":[],"_packindex":{}})")},
        {"deeply nested", packet(1, std::string(10'000, '[') + std::string(10'000, ']'))},
        {"oversized", "\x7F\xFF\xFF\xFF"},
        {"truncated", packet(1).substr(0, 7)},
    };
    for (const auto& [name, bytes] : cases) {
        connect();
        // The good packet has to arrive although the same write brings the bad bytes. Hanging up
        // inside a frame, as after the 7 truncated bytes, is an Error; between frames it would be
        // Closed.
        peer.write(packet(1) + bytes);
        peer.hangUp();
        EXPECT_EQ(hear(2), (Codes{Message, Error})) << name;
    }
}

TEST_F(GameSocketTest, NoServerAndASendWithoutConnectionAreErrors) {
    open(Peer::kDeadPort);
    EXPECT_EQ(hear(1), Codes{Error});
    socket.send("[]");
    EXPECT_EQ(hear(1), Codes{Error});
}

TEST_F(GameSocketTest, APeerThatStopsReadingIsGivenUpWithoutBlockingTheSender) {
    connect();
    const std::string megabyte(1 << 20, ' ');
    // The peer does not read, and as it is driven from this thread, a send() that waited for it
    // would never return.
    for (int i = 0; i < 64; ++i) socket.send(megabyte);
    EXPECT_EQ(hear(1).front(), Error);
    EXPECT_FALSE(socket.status().open);
}

TEST_F(GameSocketTest, AMoveKeepsTheOldServerUntilTheNewOneAnswers) {
    connect();
    socket.move("127.0.0.1", Peer::kDeadPort);
    EXPECT_EQ(hear(1), Codes{MoveFailed});

    Peer other;
    socket.send("farewell");
    socket.move("127.0.0.1", other.port());
    other.accept();
    EXPECT_EQ(hear(1), Codes{Moved});
    // Sent before the move, so it belongs to the old server. That server's hang-up must go unheard
    // from here on: the one Closed below comes from close().
    EXPECT_EQ(peer.readFrame(), "farewell");
    peer.hangUp();

    socket.send("greeting");
    EXPECT_EQ(other.readFrame(), "greeting");
    socket.close();
    EXPECT_EQ(hear(1), Codes{Closed});
}

TEST_F(GameSocketTest, OpeningAgainForgetsWhatTheOldConnectionHadToSay) {
    connect();
    peer.hangUp();
    // The old connection's end is now known but not delivered; connect() fails if its report turns
    // up beside Open.
    await([](const auto& status) { return !status.open; });
    connect();
}

TEST_F(GameSocketTest, CountsARequestUntilItsReplyCanBeDelivered) {
    connect();
    socket.send("[]");
    peer.readFrame();
    // Index 0 does not count as a reply, so the request stays open; 101 does. The count falls
    // before the message comes out, which takes the second deliver() below.
    peer.write(packet(0));
    hear(1);
    EXPECT_EQ(socket.status().unanswered, 1);

    peer.write(packet(101));
    await([](const auto& status) { return status.unanswered == 0; });
    socket.deliver();
    EXPECT_EQ(codes, Codes{});
    socket.deliver();
    EXPECT_EQ(codes, Codes{Message});
}

}  // namespace
}  // namespace salient
