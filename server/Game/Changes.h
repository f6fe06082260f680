#pragma once

#include <vector>

#include "common/Protocol/Codec.h"
#include "server/Game/Account.h"

namespace salient::server {

/// The pushes that take a client from one state of an account to another.
std::vector<Packet> describeChanges(const Account& before, const Account& after);

}  // namespace salient::server
