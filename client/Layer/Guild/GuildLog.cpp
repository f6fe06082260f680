#include "client/Layer/Guild/GuildLog.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/List/DayLog.h"

namespace salient {

GuildLog::GuildLog() : GuildPanel("res/ncsui/GuildLogBack.json") {
    panel()->find("lab_count")->setVisible(false);
    panel()->find("lab_count_val")->setVisible(false);
    NetworkManager::sendPack(this, ViewGuildTraceRequest{}, Wait::None,
                             [this](const ViewGuildTraceRequest::Reply& reply) {
                                 if (!reply.refused) createList(reply.snaps);
                             });
}

void GuildLog::createList(const std::vector<GuildTraceSnap>& events) {
    panel()->find("lab_empty")->setVisible(events.empty());
    if (events.empty()) return;
    std::vector<LogEvent> lines;
    for (const GuildTraceSnap& event : events) lines.push_back({event.createTime, event.trace});
    panel()->emplace<DayLog>(std::move(lines), "res/ncsui/vwk_log_item.json");
}

}  // namespace salient
