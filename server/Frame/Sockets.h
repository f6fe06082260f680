#pragma once

#include <functional>
#include <memory>

#include "server/Frame/World.h"

namespace salient::server {

/// The login socket and the zones' sockets, with the faults that strike their requests. It owns the one thread on which
/// the world runs; every method but `run` and `loginPort` belongs to that thread.
class Sockets {
public:
    Sockets(World& world, bool watchesClock);
    ~Sockets();

    /// Runs `work` on the world's thread and waits for it. What it throws is thrown here.
    void run(const std::function<void()>& work);
    int loginPort() const;

    void inject(Fault fault);
    void heal();
    void dropConnections();
    /// Serves the delayed requests that are due, and counts those that stay unanswered.
    int withheld();
    /// Passes a payment notice on to the world, and what follows from it to the player. False if it granted nothing.
    bool settlePayment(std::string_view payID, std::string_view secret);
    /// Changes each player who is in the game, and returns how many there are.
    int editPlayers(const std::function<void(Player&)>& change);
    /// Shows each of them, and changes nothing.
    void showPlayers(const std::function<void(Player&)>& read);

private:
    class Loop;
    std::unique_ptr<Loop> loop_;
};

}  // namespace salient::server
