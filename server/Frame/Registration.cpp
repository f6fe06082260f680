/*
 * Holds the tables that lead from a pack type to its handler and from an event's type to its
 * listeners. Registration objects fill them through the two add functions, and the server looks
 * requests and events up in them.
 */
#include "server/Frame/Registration.h"

#include <algorithm>
#include <boost/core/demangle.hpp>
#include <typeindex>

#include "base/Error.h"
#include "server/Frame/Visit.h"

namespace salient::server::Registry {
namespace {

// Both tables are filled before main and only read afterwards.
auto& handlerTable() {
    // Created on first use, because registrations in other source files may run in any order
    // before main.
    static std::map<PackType, Handler> table;
    return table;
}

auto& listenerTable() {
    static std::map<std::type_index, std::vector<Listener>> table;
    return table;
}

}  // namespace

void add(PackType type, const std::type_info& request, decltype(Handler::serve) serve, decltype(Handler::write) write) {
    const std::string qualified = boost::core::demangle(request.name());
    // Drops the namespaces: "salient::BuyRequest" becomes "BuyRequest". Without a colon, rfind
    // gives npos, and adding 1 wraps to 0, which keeps the whole name.
    const std::string name = qualified.substr(qualified.rfind(':') + 1);
    // A taken type leaves the earlier entry in place, so the message can name both requests.
    const auto [first, isNew] = handlerTable().try_emplace(type, Handler{name, std::move(serve), write});
    base::require(isNew, "{} and {} are served under the same pack type, {}", first->second.name, name, toHex(type));
}

void add(const std::type_info& event, Listener listener) {
    listenerTable()[event].push_back(std::move(listener));
}

const std::map<PackType, Handler>& handlers() {
    return handlerTable();
}

const Handler* findHandler(PackType type) {
    const auto entry = handlerTable().find(type);
    return entry == handlerTable().end() ? nullptr : &entry->second;
}

bool hasHandler(std::string_view name) {
    return std::ranges::any_of(handlerTable(), [&](const auto& entry) { return entry.second.name == name; });
}

const std::vector<Listener>& listeners(const std::type_info& event) {
    // Static, because the function returns a reference to it.
    static const std::vector<Listener> kNone;
    const auto entry = listenerTable().find(event);
    return entry == listenerTable().end() ? kNone : entry->second;
}

Player& playerOf(Visit& visit) {
    return visit.player();
}

}  // namespace salient::server::Registry
