/*
 * Collects the tabs to close by announcing an empty list that the features' listeners fill, then
 * sends the client each tab as its number.
 */
#include "common/Protocol/Operat.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

OperatFunRequest::Reply listClosedTabs(Player& player, const OperatFunRequest&) {
    std::vector<ActivityTab> closed;
    player.announce(ClosedTabsWanted{closed});
    OperatFunRequest::Reply reply;
    for (const ActivityTab tab : closed) reply.closes.push_back(static_cast<int>(tab));
    return reply;
}

const Registration activityWindowHandlers{listClosedTabs};

}  // namespace
}  // namespace salient::server
