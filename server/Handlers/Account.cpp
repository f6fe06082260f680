/*
 * Lets a visitor sign in by token and lists the zones; logIn puts the user into the session, which
 * listServers needs when the request names a group.
 */
#include "common/Protocol/Account.h"

#include "base/Log.h"
#include "server/Frame/World.h"

namespace salient::server {
namespace {

constexpr int kTokenNotValid = -6;

TokenLoginRequest::Reply logIn(Visit& visit, const TokenLoginRequest& request) {
    const auto user = visit.world.store.userOfToken(given(request.token));
    // An unknown token is told by the result, not by a refusal, and leaves the session as it was.
    if (!user) return {.result = kTokenNotValid};
    visit.session = {visit.session.zoneID, *user};
    return {.result = 1, .username = *user};
}

/// The older start screen names no group, and asks before anybody has signed in.
ServerListRequest::Reply listServers(Visit& visit, const ServerListRequest& request) {
    refuseUnless(!request.groupID || !visit.session.user.empty(), "请先登录");
    std::vector<std::string> records;
    // `zonePorts` runs parallel to `zones`; the number sent counts from 1, so the zone at index 0
    // goes out as 1.
    for (std::size_t i = 0; i < visit.world.zones.size(); ++i) {
        const Zone& zone = visit.world.zones[i];
        // The second to fourth fields are reserved.
        records.push_back(fmt::format("{},0,0,0,{:d},{},{},{},{},{}", i + 1, zone.isOpen, zone.load, zone.name,
                                      zone.backState, Server::kHost, visit.world.zonePorts[i]));
    }
    return {.server = fmt::to_string(fmt::join(records, "|"))};
}

void traceStep(Visit&, const StepTraceRequest& request) {
    base::log("server: tracking step {}", given(request.step));
}

const Registration accountHandlers{logIn, listServers, traceStep};

}  // namespace
}  // namespace salient::server
