/*
 * Asks the server for the guild's events and hands each reply to a day log, or shows the empty
 * label when there are none.
 */
#include "client/Layer/Guild/GuildLog.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/List/DayLog.h"

namespace salient {

GuildLog::GuildLog() : GuildPanel("res/ncsui/GuildLogBack.json") {
    panel()->find("lab_count")->setVisible(false);
    panel()->find("lab_count_val")->setVisible(false);
    log_ = panel()->emplace<DayLog>("res/ncsui/vwk_log_item.json");
    NetworkManager::keepFresh(this, ViewGuildTraceRequest{}, Wait::None,
                              [this](const ViewGuildTraceRequest::Reply& reply) { show(reply.snaps); });
}

// Each reply replaces the lines shown before. The events are passed on in the order received, with
// no sorting here.
void GuildLog::show(const std::vector<GuildTraceSnap>& events) {
    panel()->find("lab_empty")->setVisible(events.empty());
    std::vector<LogEvent> lines;
    for (const GuildTraceSnap& event : events) lines.push_back({event.createTime, event.trace});
    log_->show(std::move(lines));
}

}  // namespace salient
