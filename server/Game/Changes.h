#pragma once

#include <vector>

#include "common/Protocol/Codec.h"
#include "server/Game/Account.h"

namespace salient::server {

/// The pushes that take a client from one state of an account to another.
std::vector<Packet> describeChanges(const Account& before, const Account& after);

/// Pushes that state the account anew, for a client that may have missed some while its connection was down.
std::vector<Packet> describeAll(const Account& account);

}  // namespace salient::server
