// The server as a client meets it: over real sockets and real HTTP.

#include "server/Server.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <ctime>
#include <future>
#include <thread>

#include "base/Error.h"
#include "base/File.h"
#include "base/StartError.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Account.h"
#include "common/Protocol/Frame.h"
#include "common/Protocol/Guide.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Sign.h"
#include "server/Frame/Secrets.h"
#include "server/Game/Awards.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

using base::Json;

/// A blocking client. A read that waits ten seconds counts as a closed socket.
class Peer {
public:
    // The socket opens in the initializer, so the constructor that logs in can delegate here and
    // find a connection ready.
    explicit Peer(int port) : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
        const timeval patience{10, 0};
        setsockopt(socket_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        const sockaddr_in address{AF_INET, htons(port), {htonl(INADDR_LOOPBACK)}, {}};
        EXPECT_EQ(connect(socket_, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    }
    // Connects through the other constructor, enters the game at once and keeps the reply as the
    // player's state at login. Pushes that arrive ahead of that reply are dropped, since ask
    // listens to none.
    explicit Peer(const Credentials& who) : Peer(who.port) {
        snapshot = *ask(EnterGameRequest{{}, who.username, who.roleID, who.token, who.zoneID});
    }
    ~Peer() { close(socket_); }

    EnterGameRequest::Reply snapshot;

    // MSG_NOSIGNAL turns a write to a socket the server has closed into an error instead of a
    // SIGPIPE, which would end the test process. The error is ignored here; the closed socket
    // shows at the next reply.
    void write(std::string_view bytes) { ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    // Does not wait for an answer, so several requests can be under way at once. Tests that do
    // this give each its own index and recognise the reply by it.
    template <class Request>
    void send(const Request& request, int index = 101) {
        write(encodeFrame(getPack(request, index).dump()));
    }

    /// The next reply; nothing when the socket closes or a frame is garbled.
    std::optional<Packet> reply(const std::function<void(const Packet&)>& onPush = [](const Packet&) {}) {
        // Frames already buffered are used up before the socket is read again, as one recv may
        // bring several frames or only part of one. What is left over stays in frames_ for the
        // next call.
        for (char bytes[4096];;) {
            while (const auto payload = frames_.next()) {
                auto packet = Packet::parse(*payload);
                // A payload that does not parse ends the wait with nothing and a reply ends it
                // with itself; after a push the wait goes on.
                if (!packet || !packet->isPush()) return packet;
                onPush(*packet);
            }
            // Zero means the server closed the connection, a negative size an error or the expired
            // timeout. Callers cannot tell these apart.
            const ssize_t size = recv(socket_, bytes, sizeof bytes, 0);
            if (size <= 0) return std::nullopt;
            frames_.feed({bytes, static_cast<std::size_t>(size)});
        }
    }

    // Takes the first packet that is not a push as the answer and compares no index, so no earlier
    // reply may still be outstanding on this socket.
    template <class Request>
    std::optional<typename Request::Reply> ask(const Request& request) {
        send(request);
        const auto packet = reply();
        return packet ? packet->template as<typename Request::Reply>() : std::nullopt;
    }

private:
    int socket_;
    FrameReader frames_;
};

struct Answer {
    // Stays 0 when no HTTP response arrives at all, for example when the connection is refused.
    long status = 0;
    std::string body;
    Json json() const { return Json::parse(body, "the answer"); }
};

Answer get(const std::string& url) {
    Answer answer;
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
    curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
    // The asterisk switches proxies off for all hosts; a proxy set in the environment would
    // otherwise receive these local requests.
    curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, "*");
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer.body);
    // The plus turns the lambda into a plain function pointer, which a variadic C function can
    // take. The third argument is the number of bytes, and returning anything else would make curl
    // abort the transfer.
    curl_easy_setopt(
        curl.get(), CURLOPT_WRITEFUNCTION, +[](char* bytes, std::size_t, std::size_t size, void* body) {
            static_cast<std::string*>(body)->append(bytes, size);
            return size;
        });
    curl_easy_perform(curl.get());
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &answer.status);
    return answer;
}

Answer root(const Server& server) {
    return get(fmt::format("http://{}:{}/GblConfigServlet", Server::kHost, server.httpPort()));
}

// Finds the address through the root configuration, as a client does, and names the device in the
// query.
std::string deviceToken(const Server& server, const std::string& device) {
    return get(root(server).json()["shortcutPath"].text() + "?imei=" + device).json()["msg"].text();
}

TEST(Server, LeadsFromTheRootConfigurationToAZone) {
    Server server;
    const std::string token = deviceToken(server, "device-1");
    Peer login(root(server).json()["loginPort"].integer());
    EXPECT_TRUE(login.ask(ServerListRequest{.groupID = "1"})->refused);
    EXPECT_FALSE(login.ask(ServerListRequest{})->server.empty()) << "the older start screen asks so";
    const std::string user = login.ask(TokenLoginRequest{.token = token})->username;
    const auto zones = Tool::stringSplit(login.ask(ServerListRequest{})->server, '|');
    ASSERT_EQ(zones.size(), 3U);

    // Zone IDs count from 1 and the list from 0, and the port is the tenth field of an entry: zone
    // 2 is read from zones[1], field at(9).
    const auto roles = [&](int zoneID) {
        Peer zone(std::stoi(Tool::stringSplit(zones[zoneID - 1], ',').at(9)));
        return *zone.ask(RolesRequest{.token = token, .username = user, .zoneID = zoneID});
    };
    EXPECT_EQ(roles(2).result, 1);
    EXPECT_TRUE(roles(3).refused) << "under maintenance";
    // The device decides the user: a new token for device-1 leads back to the same name, one for
    // device-2 does not.
    EXPECT_EQ(login.ask(TokenLoginRequest{.token = deviceToken(server, "device-1")})->username, user);
    EXPECT_NE(login.ask(TokenLoginRequest{.token = deviceToken(server, "device-2")})->username, user);
    EXPECT_EQ(get(root(server).json()["sidPath"].text() + "?imei=device-1").json()["suc"], 0);
}

TEST(Server, KeepsProgressAndPortsButNoSecretAcrossARestart) {
    const base::TemporaryFolder folder;
    const Options options{.saveFile = folder.path() / "save.db"};
    Credentials who;
    int gold = 0;
    {
        // The block destroys this server before the second one opens the same save file, so that
        // only the file carries anything over.
        Server server(options);
        who = server.useAccount("new");
        who.token = deviceToken(server, "secret-device");
        Peer peer(who);
        gold = peer.snapshot.player->gold;
        EXPECT_EQ(peer.ask(BuyPowerRequest{})->result, 1);
        // Asks for one coin more than the player owns, together with a diamond, so the edit fails
        // as a whole and must leave no trace in the save.
        const auto overspend = [](Player& player) { take(player, {diamonds(1), coins(player.record.money + 1)}); };
        EXPECT_THROW(server.editPlayer(overspend), base::Error);
        // Searches each file in the folder, not just save.db, so that whatever the database keeps
        // beside it is covered too.
        for (const auto& file : std::filesystem::directory_iterator(folder.path())) {
            const std::string bytes = *base::readFile(file);
            EXPECT_TRUE(bytes.find(who.token) == bytes.npos && bytes.find("secret-device") == bytes.npos);
        }
    }
    Server server(options);
    who.token = server.useAccount("new").token;
    EXPECT_EQ(Peer(who).snapshot.player->gold, gold - 50) << "the purchase is kept, the refused change is not";
}

TEST(Server, WhoIsThrownOutByAnotherLoginIsToldAndLosesNoTime) {
    base::Clock::setVirtual(1'000'000);
    Server server({.watchesClock = false});
    const Credentials who = server.useAccount("new");
    Peer first(who);
    const int left = first.ask(OnlineLeftTimeRequest{})->left;
    base::Clock::advance(60'000);
    Peer second(who);
    // The clock advances in milliseconds and left counts seconds, so 60'000 makes 60 less. Had the
    // takeover discarded the first connection's time, left would not have dropped.
    EXPECT_EQ(second.ask(OnlineLeftTimeRequest{})->left, left - 60);
    std::vector<WarningNotify> warnings;
    // No request is open on this socket, so the call merely hands over the pushes until the
    // connection ends; its empty result is of no interest.
    first.reply([&](const Packet& push) {
        if (push.type == WarningNotify::kType) warnings.push_back(push.as<WarningNotify>().value());
    });
    ASSERT_EQ(warnings.size(), 1U);
    EXPECT_EQ(warnings[0].type, Warning::TakenOver);
    EXPECT_FALSE(second.ask(GetAllMailRequest{})->refused);
    // The clock is shared by the whole process, and a later test would otherwise start in virtual
    // time.
    base::Clock::useSystem();
}

TEST(Server, SurvivesBadInput) {
    Server server;
    const Credentials who = server.useAccount("new");
    // The frame is made for a payload one byte above the limit but cut to 100 bytes, so the rest
    // of it never arrives.
    const std::string tooLarge = encodeFrame(std::string(kMaxRequestPayload + 1, ' ')).substr(0, 100);
    for (const std::string& bytes :
         {std::string("\x7f\xff\xff\xff"), tooLarge, encodeFrame("\xff\xfe"), encodeFrame(std::string(10000, '[')),
          encodeFrame("{}"), encodeFrame(getPack(BuyPowerRequest{}, 0).dump())}) {
        // Each input gets a connection of its own, since a reply of nothing is expected to be the
        // end of it. The last input is a proper request, but with index 0 and from a peer that has
        // not entered the game.
        Peer peer(who.port);
        peer.write(bytes);
        EXPECT_FALSE(peer.reply());
    }
    // From here on one connection serves to the end: a refused request must leave it usable.
    Peer peer(who);
    EXPECT_TRUE(peer.ask(SendMailRequest{})->refused) << "nobody serves it";
    EXPECT_TRUE(peer.ask(NewGuideRequest{})->refused) << "its field is unset";
    Json wronglyTyped = getPack(BuyPowerRequest{}, 7);
    wronglyTyped.push("surplus");
    const std::string joined = encodeFrame(wronglyTyped.dump()) + encodeFrame(getPack(GetAllGuideRequest{}, 8).dump());
    // Sent byte by byte, the two frames never line up with the server's reads. The first has a
    // surplus element and must be refused, and the second must still be answered under its own
    // index, 8.
    for (const char byte : joined) peer.write({&byte, 1});
    EXPECT_TRUE(peer.reply()->refused);
    EXPECT_EQ(peer.reply()->index, 8);
}

TEST(Server, RestsWhileNoDescriptorIsFreeAndThenGoesOn) {
    Server server({.watchesClock = false});
    const std::string token = server.useAccount("new").token;
    // The sanitizer needs descriptors itself when it first sees a type. Once the server has begun a second task, it has
    // seen the end of the first.
    server.heal();
    rlimit usual{};
    getrlimit(RLIMIT_NOFILE, &usual);
    // dup returns the lowest free number, and the limit is set just above it. If that is 20, the
    // limit becomes 21 and one more descriptor fits, which the Peer's socket takes, leaving the
    // server none for accepting it.
    const int nextFree = dup(0);
    close(nextFree);
    const rlimit oneMore{static_cast<rlim_t>(nextFree) + 1, usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &oneMore);

    Peer peer(server.loginPort());
    // std::clock measures the processor time of the whole process, server threads included.
    // Sleeping costs next to nothing, while a loop that keeps retrying would use up about the full
    // half second.
    const std::clock_t before = std::clock();
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    const double busySeconds = static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC;
    // The usual limit must be back before the request, because the waiting connection can be
    // accepted only then.
    setrlimit(RLIMIT_NOFILE, &usual);
    EXPECT_LT(busySeconds, 0.25);
    EXPECT_EQ(peer.ask(TokenLoginRequest{.token = token}).value().result, 1);
}

TEST(Store, ADamagedFileIsRefusedAndLeftAsItIs) {
    const base::TemporaryFolder folder;
    const auto file = folder.path() / "save.db";
    {
        Store store(file);
        // A hundred documents of 1000 characters make the file large enough for the later cut to
        // remove real content.
        for (int owner = 0; owner < 100; ++owner) store.writeDocument(Id{owner}, "text", std::string(1000, 'x'));
    }
    // A copy of a save in use, with its write-ahead log, of which half the file is lost.
    Store store(file);
    store.writeDocument(Id{}, "text", "later");
    const auto copy = folder.path() / "copy.db";
    const auto copiedLog = folder.path() / "copy.db-wal";
    std::filesystem::copy_file(file, copy);
    std::filesystem::copy_file(folder.path() / "save.db-wal", copiedLog);
    std::filesystem::resize_file(copy, std::filesystem::file_size(copy) / 2);
    // Compares both files byte for byte, so an attempt to repair the copy or to work its log into
    // it would be noticed as well.
    const auto contents = [&] { return std::pair(*base::readFile(copy), *base::readFile(copiedLog)); };
    const auto damaged = contents();
    EXPECT_THROW(Store{copy}, base::StartError);
    EXPECT_TRUE(contents() == damaged);
}

TEST(Server, GivesUpAPeerThatStopsReadingAndServesTheOthersMeanwhile) {
    Server server({.watchesClock = false});
    const Credentials who = server.useAccount("new");
    Peer deaf(who);
    Peer other(server.loginPort());

    const WarningNotify megabyte{.tip = std::string(1 << 20, 'x')};
    // Pushes one mebibyte to the player and tells whether the edit went through. The first failure
    // ends the loop below and is expected to leave the one report counted after it.
    const auto reachesAPlayer = [&] {
        const base::QuietReports quiet;
        return base::guarded([&] { server.editPlayer([&](Player& player) { player.push(megabyte); }); });
    };
    // The other peer must get its answer after each push, so the unread backlog may not hold up
    // the server. The bound of 100 allows about 100 MiB before the test gives up.
    for (int sent = 0; reachesAPlayer(); ++sent) {
        ASSERT_LT(sent, 100) << "what it leaves unread piles up without end";
        ASSERT_EQ(other.ask(TokenLoginRequest{.token = who.token}).value().result, 1);
    }
    EXPECT_EQ(base::takeReports().size(), 1U);
    EXPECT_EQ(Peer(who).snapshot.result, 1);
}

TEST(Server, FaultsStrikeTheRequestsTheyName) {
    base::Clock::setVirtual(1'000'000);
    Server server({.watchesClock = false});
    const Credentials who = server.useAccount("veteran");
    Peer peer(who);
    // A name that matches no request is rejected at once, as the fault could never strike.
    EXPECT_THROW(server.inject({.request = "NoSuchRequest"}), base::Error);

    // The faults are used up one per request in the order given: purchase 1 is never answered, 2
    // waits 5000 ms and 3 is refused. The first reply is therefore the refusal, with two withheld;
    // after the advance purchase 2 is answered and one stays withheld.
    server.inject({Fault::Kind::Mute, "BuyPowerRequest"});
    server.inject({Fault::Kind::Delay, "BuyPowerRequest", 1, 5000});
    server.inject({Fault::Kind::Refuse, "BuyPowerRequest"});
    for (const int index : {1, 2, 3}) peer.send(BuyPowerRequest{}, index);
    EXPECT_TRUE(peer.reply()->refused);
    EXPECT_EQ(server.withheld().socket, 2);
    base::Clock::advance(5000);
    EXPECT_EQ(server.withheld().socket, 1);
    EXPECT_EQ(peer.reply()->index, 2);

    const base::QuietReports quiet;
    // Without a request name the fault applies to whichever request comes next.
    server.inject({Fault::Kind::Damage});
    EXPECT_FALSE(peer.ask(GetAllGuideRequest{}));
    EXPECT_EQ(base::takeReports().size(), 1U);
    for (const auto kind : {Fault::Kind::Garble, Fault::Kind::Drop}) {
        server.inject({kind});
        EXPECT_FALSE(peer.ask(GetAllGuideRequest{}));
    }
    EXPECT_EQ(server.withheld().socket, 0);
    EXPECT_EQ(Peer(who).snapshot.player->buyTiLi, 80) << "only the delayed purchase was served";
    base::Clock::useSystem();
}

TEST(Server, ServicesFailOnDemandAndOfferUpdates) {
    Server server;
    // The path already holds a query, hence the ampersand in front of the further parameters.
    const std::string versionCheck = root(server).json()["versionGmPath"].text() + "&channel=qv&version=1.0.0";
    server.offerUpdate("1.0.1", {{"res/note.txt", "hello"}});
    const Json offer = get(versionCheck).json();
    EXPECT_EQ(offer["needUpdate"], false);
    // Follows both links of the offer and hashes the archive as downloaded, so the announced
    // checksum has to fit the bytes really served.
    EXPECT_EQ(get(offer["verTxt"].text()).json()["sha256"], sha256(get(offer["verZip"].text()).body));
    server.forceUpdate();
    EXPECT_EQ(get(versionCheck).json()["needUpdate"], true);

    server.setOutage(Service::Root, Outage::Fail);
    EXPECT_EQ(root(server).body, "fail");
    server.setOutage(Service::Root, Outage::Mute);
    // A muted service leaves the caller blocked, so the call runs on a thread of its own. The loop
    // below waits until the server counts it as withheld; healing earlier could let the request
    // arrive afterwards and be answered normally instead of with 503.
    auto waiting = std::async(std::launch::async, [&] { return root(server); });
    while (server.withheld().http == 0) std::this_thread::yield();
    server.heal();
    EXPECT_EQ(waiting.get().status, 503);
    EXPECT_EQ(root(server).status, 200);
}

}  // namespace
}  // namespace salient::server
