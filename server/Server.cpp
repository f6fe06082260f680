/*
 * Joins the game world, its sockets and the HTTP services behind one class whose methods other
 * threads may call. Whatever touches the world or the players goes through `sockets.run`, and
 * results come back in locals that the task fills; the web part is called directly. The web
 * services reach the world the same way, through the two callbacks of Parts. A new method that
 * needs the world should follow this path.
 */
#include "server/Server.h"

#include "base/Clock.h"
#include "base/Error.h"
#include "server/Frame/Secrets.h"
#include "server/Frame/Sockets.h"
#include "server/Frame/UpdatePackage.h"
#include "server/Frame/WebServices.h"

namespace salient::server {

// The members are built in the order of their declaration: the sockets need the world, and the web
// services need the login port and the callbacks. They are destroyed in reverse, so the web
// services are gone before what their callbacks use.
struct Server::Parts {
    explicit Parts(const Options& options)
        : world(options),
          sockets(world, options.watchesClock),
          web(options.httpPort, sockets.loginPort(), std::bind_front(&Parts::issueToken, this),
              options.testPayments ? std::bind_front(&Parts::takePayment, this) : WebServices::PaymentTaker()) {}

    std::string issueToken(const std::string& identity) {
        std::string token;
        // The task writes to a local by reference, which works only because `run` returns after
        // the task is done.
        sockets.run([&] { token = world.issueToken(identity); });
        return token;
    }

    // Handed to the web services only with `testPayments`; otherwise they get an empty function.
    bool takePayment(const std::string& tradeID, const std::string& extraInfo) {
        bool isTaken = false;
        sockets.run([&] { isTaken = sockets.settlePayment(tradeID, extraInfo); });
        return isTaken;
    }

    World world;
    Sockets sockets;
    WebServices web;
};

Server::Server(Options options) : parts_(std::make_unique<Parts>(options)) {}

// Defined here because deleting Parts needs its full definition, which the header does not have.
Server::~Server() = default;

int Server::httpPort() const {
    return parts_->web.port();
}

int Server::loginPort() const {
    return parts_->sockets.loginPort();
}

Credentials Server::useAccount(std::string_view name) {
    Credentials credentials;
    parts_->sockets.run([&] {
        credentials = parts_->world.prepareAccount(name);
        // Lends a list of one, by the same call that useAccounts makes with several.
        parts_->world.lendUsers({credentials.username});
    });
    return credentials;
}

void Server::useAccounts(const std::vector<std::string>& names) {
    parts_->sockets.run([&] {
        std::vector<std::string> users;
        // All accounts are prepared before any is lent, so an unknown name that throws leaves the
        // lending as it was.
        for (const std::string& name : names) users.push_back(parts_->world.prepareAccount(name).username);
        parts_->world.lendUsers(std::move(users));
    });
}

bool Server::hasPlayer() {
    int count = 0;
    // An edit that changes nothing is used for its result, the number of players it ran for.
    parts_->sockets.run([&] { count = parts_->sockets.editPlayers([](Player&) {}); });
    return count > 0;
}

void Server::editPlayer(const std::function<void(Player&)>& change) {
    // The check stands inside the task, after the edit, since only the edit tells how many players
    // there were.
    parts_->sockets.run([&] { base::require(parts_->sockets.editPlayers(change) > 0, "no player is in the game"); });
}

void Server::readPlayer(const std::function<void(Player&)>& read) {
    parts_->sockets.run([&] { parts_->sockets.showPlayers(read); });
}

void Server::inject(Fault fault) {
    parts_->sockets.run([&] { parts_->sockets.inject(std::move(fault)); });
}

void Server::setOutage(Service service, Outage outage) {
    parts_->web.setOutage(service, outage);
}

void Server::heal() {
    parts_->web.endOutages();
    parts_->sockets.run([this] { parts_->sockets.heal(); });
}

void Server::dropConnections() {
    parts_->sockets.run([this] { parts_->sockets.dropConnections(); });
}

void Server::revokeTokens() {
    parts_->sockets.run([this] { parts_->world.store.revokeTokens(); });
}

void Server::moveClock(std::int64_t ms) {
    parts_->sockets.run([&] {
        base::Clock::advance(ms);
        // The empty edit counts as a request of each player, which lets the passing of time take
        // effect and its pushes go out.
        parts_->sockets.editPlayers([](Player&) {});
    });
}

void Server::offerUpdate(std::string version, const std::map<std::string, std::string>& files) {
    parts_->web.offerUpdate(std::move(version), makeUpdatePackage(files));
}

std::string Server::offerTestPackage(const std::map<std::string, std::string>& files) {
    std::string package = makeUpdatePackage(files);
    // The digest has to be computed before the package is moved away.
    std::string digest = sha256(package);
    parts_->web.offerTestPackage(std::move(package));
    return digest;
}

void Server::forceUpdate(bool isForced) {
    parts_->web.forceUpdate(isForced);
}

Server::Withheld Server::withheld() {
    Withheld counts{.http = parts_->web.withheld()};
    // The two counts are taken one after the other, not at the same instant.
    parts_->sockets.run([&] { counts.socket = parts_->sockets.withheld(); });
    return counts;
}

}  // namespace salient::server
