/*
 * Serves notice texts from the Notice table and greets a player with a marquee after entering.
 * noteArrival sets a flag in the player's state, and greet spends it at the next RedPointsWanted.
 */
#include "common/Protocol/Notice.h"

#include "common/Data/DataManager.h"
#include "server/Game/Events.h"
#include "server/Game/Player.h"

namespace salient::server {
namespace {

const std::string& notice(std::string_view place) {
    return DataManager::requireItem("Notice", "place", place).text("content");
}

GetLoginNoticeRequest::Reply loginNotice(Visit&, const GetLoginNoticeRequest&) {
    return {.content = notice("login")};
}

GetGengXinNoticeRequest::Reply updateNotice(Visit&, const GetGengXinNoticeRequest&) {
    return {.content = notice("update")};
}

struct Greeting {
    static constexpr std::string_view kKey = "greeting";
    bool isDue = false;
    FIELDS(isDue)
};

// An entry marked isAgain leaves the flag alone, so a greeting still due is kept.
void noteArrival(Player& player, const Entering& event) {
    if (!event.isAgain) player.state<Greeting>().isDue = true;
}

/// The client asks for red points on reaching the town, which is when it first has a marquee.
void greet(Player& player, const RedPointsWanted&) {
    // The exchange reads and clears the flag in one step, so later requests push nothing until
    // another arrival sets it.
    if (std::exchange(player.state<Greeting>().isDue, false))
        player.push(NoticeNotify{.content = notice("greeting"), .names = {player.record.name}});
}

const Registration noticeHandlers{loginNotice, updateNotice, noteArrival, greet};

}  // namespace
}  // namespace salient::server
