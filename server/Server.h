#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "common/Data/Id.h"

namespace salient::server {

class Player;

/// A game server of the list. Each has its own socket and its own roles; the first has the id 1.
struct Zone {
    std::string name;
    bool isOpen = true;
    int load = 0;       ///< 0 smooth, 1 busy, 2 full.
    int backState = 1;  ///< 0 closed, 1 normal, 2 maintenance, 3 opening soon, 10 new, 11 recommended, 12 both.
};

struct Options {
    std::filesystem::path saveFile;  ///< Without one, everything is forgotten when the server stops.
    int httpPort = 0;                ///< That of the root configuration; 0 takes a free one.
    std::uint64_t seed = 1;
    /// Whether the server watches the wall clock by itself. Without that, the same requests always get the same
    /// answers, and time has its effects only at a request, in `withheld` and in `moveClock`.
    bool watchesClock = true;
    /// Whether recharges can be ordered. Their payments are simulated: no money moves.
    bool testPayments = false;
    std::vector<Zone> zones{{"钢铁洪流", true, 0, 11}, {"黎明防线", true, 1, 10}, {"北境烽火", true, 0, 2}};
};

/// Something that goes wrong with socket requests.
struct Fault {
    enum class Kind {
        Drop,    ///< The connection is closed instead of an answer.
        Cut,     ///< It is served, but the connection is closed before its pushes and reply leave.
        Mute,    ///< The request is swallowed.
        Refuse,  ///< It is refused with a warning.
        Delay,   ///< It is served `delayMs` later on the wall clock, or at `heal`.
        Damage,  ///< It is served, but the members of the reply have the wrong shape.
        Garble,  ///< It is answered by a frame that is not JSON.
    };
    static constexpr int kUntilHealed = -1;

    Kind kind = Kind::Drop;
    std::string request;  ///< The class name of the requests it strikes; empty for all.
    int times = 1;
    std::int64_t delayMs = 0;
};

enum class Service { Root, Version, Token, Download };

/// How an HTTP service answers.
enum class Outage {
    None,
    Fail,     ///< Status 200 and the body "fail".
    Down,     ///< Status 503.
    Garbage,  ///< Status 200 and a body that is not what was asked for.
    Refuse,   ///< A token service turns the player down; the others answer 403.
    Mute,     ///< No answer until the outage ends.
};

/// What a client needs to enter the game without the login road.
struct Credentials {
    std::string token;
    std::string username;
    Id roleID;
    int zoneID = 0;
    std::string zoneName;
    int port = 0;  ///< That of the zone's socket.
};

/// The local server: HTTP services, a login socket and a socket for each zone, all on the loopback address. It runs on
/// threads of its own from construction to destruction. Its methods may be called from any other thread, and return
/// when they have taken effect. Sockets keep their ports from run to run, because clients remember them.
class Server {
public:
    static constexpr std::string_view kHost = "127.0.0.1";

    /// Throws when the save file or the HTTP port cannot be opened.
    explicit Server(Options options = {});
    ~Server();

    int httpPort() const;
    int loginPort() const;

    /// Makes the ready-made account of that name ("new", "veteran", ...) unless it exists, and lends it to every device
    /// that asks for a token from now on, until this server ends. Its role is in the first zone. Throws on an unknown
    /// name.
    Credentials useAccount(std::string_view name);
    /// The same with several accounts: the first device to ask gets the first, and so on.
    void useAccounts(const std::vector<std::string>& names);
    /// Whether anybody is in the game.
    bool hasPlayer();
    /// Runs `change` as if it were a request of each player who is in the game, with the pushes that follow from it.
    /// Throws when nobody is, or when the change is refused.
    void editPlayer(const std::function<void(Player&)>& change);
    /// Shows each player who is in the game. What `read` changes is forgotten.
    void readPlayer(const std::function<void(Player&)>& read);

    /// Throws when the fault names a request that the server does not serve.
    void inject(Fault fault);
    void setOutage(Service service, Outage outage);
    /// Ends all faults and outages, and serves the delayed requests.
    void heal();
    void dropConnections();
    /// No token issued so far is accepted any more.
    void revokeTokens();
    /// Moves the process's wall clock, and tells the players what that changed.
    void moveClock(std::int64_t ms);

    /// Offers a resource update: file contents by their path below the writable folder ("res/...").
    void offerUpdate(std::string version, const std::map<std::string, std::string>& files);
    /// Puts a package on the paths of the developers' update test, and gives its SHA-256. Players are offered nothing.
    std::string offerTestPackage(const std::map<std::string, std::string>& files);
    /// Demands a new installation package, or stops doing so.
    void forceUpdate(bool isForced = true);

    struct Withheld {
        int socket = 0;
        int http = 0;
    };
    /// The requests that faults keep unanswered, after serving the delayed ones that are due.
    Withheld withheld();

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace salient::server
