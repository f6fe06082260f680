/*
 * Files each recharge order as a document of its own under owner 0, keyed by its payID. Opening
 * stores the hash of a fresh secret, and closing compares hashes and saves the paid mark before it
 * returns the order, so a second notice gets nothing.
 */
#include "server/Frame/Orders.h"

#include <fmt/format.h>

#include "server/Frame/Documents.h"
#include "server/Frame/Secrets.h"

namespace salient::server::Orders {
namespace {

std::string keyOf(std::string_view payID) {
    return fmt::format("order {}", payID);
}

}  // namespace

Ticket open(Store& store, Id roleID, int shopID) {
    const Ticket ticket{randomToken(), randomToken()};
    Order order;
    Documents documents(store, Id{});
    documents.bind(keyOf(ticket.payID), order);
    order = {roleID, shopID, sha256(ticket.secret)};
    documents.save();
    return ticket;
}

std::optional<Order> close(Store& store, std::string_view payID, std::string_view secret) {
    Order order;
    Documents documents(store, Id{});
    documents.bind(keyOf(payID), order);
    // An unknown payID leaves the order as constructed, without a role.
    if (!order.roleID || order.isPaid || order.secretHash != sha256(secret)) return {};
    order.isPaid = true;
    documents.save();
    return order;
}

}  // namespace salient::server::Orders
