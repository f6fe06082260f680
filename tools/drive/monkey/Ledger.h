#pragma once

#include <map>
#include <mutex>
#include <vector>

#include "client/Com/Engine.h"
#include "server/Game/Account.h"

namespace drive {

/// Holds the rewards that screens show against what the local server has really granted. There is one at a time.
class Ledger {
public:
    /// A kind of thing. A currency has no id.
    using Kind = std::pair<int, int>;
    using Amounts = std::map<Kind, int>;

    Ledger();
    ~Ledger();
    Ledger(const Ledger&) = delete;

    /// Throws if the screens, since the ledger was last closed, have shown more of a thing than was granted.
    void audit();
    /// Forgets the past, so that grants that no screen showed cannot excuse a later lie.
    void close();

    /// For the server's thread: an account before and after a request.
    void noteBefore(const salient::server::Account& account);
    void noteAfter(const salient::server::Account& account);

private:
    struct Showing {
        engine::Ref<engine::Node> screen;
        Amounts most;  ///< Cards scroll in and out, so this is the most that it has shown at once.
    };

    std::vector<Showing> showings_;
    std::mutex mutex_;
    Amounts before_;
    Amounts granted_;
};

}  // namespace drive
