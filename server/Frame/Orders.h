#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "common/Data/Id.h"
#include "common/Protocol/Basepack.h"
#include "server/Frame/Store.h"

namespace salient::server {

/// A recharge that a player has ordered. It grants nothing until the channel's notice shows that it knows the secret.
struct Order {
    Id roleID;
    int shopID = 0;
    std::string secretHash;
    bool isPaid = false;
    FIELDS(roleID, shopID, secretHash, isPaid)
};

/// A payment has arrived for this offer. The feature that sells it grants it.
struct OrderPaid {
    int shopID;
};

namespace Orders {

/// What the channel gets to know. Only a hash of the secret is kept.
struct Ticket {
    std::string payID;
    std::string secret;
};

Ticket open(Store& store, Id roleID, int shopID);
/// Marks an order as paid and returns it; nothing if it is unknown or paid already, or the secret is wrong.
std::optional<Order> close(Store& store, std::string_view payID, std::string_view secret);

}  // namespace Orders
}  // namespace salient::server
