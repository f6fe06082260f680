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

/// The client asks for red points on reaching the town, which is when it first has a marquee.
void greet(Player& player, const RedPointsWanted&) {
    player.push(NoticeNotify{.content = notice("greeting"), .names = {player.record.name}});
}

const Registration noticeHandlers{loginNotice, updateNotice, greet};

}  // namespace
}  // namespace salient::server
