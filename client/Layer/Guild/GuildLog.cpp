#include "client/Layer/Guild/GuildLog.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Utf8.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr float kLogRowHeight = 32;
constexpr float kLogLineHeight = 16;
constexpr int kCharactersPerLine = 26;
constexpr int kLogRowTag = 100;

float heightOf(const std::string& text) {
    const int lines = (static_cast<int>(base::Utf8::length(text)) + kCharactersPerLine - 1) / kCharactersPerLine;
    return kLogRowHeight + static_cast<float>(lines - 1) * kLogLineHeight;
}

}  // namespace

GuildLog::GuildLog() : GuildPanel("res/ncsui/GuildLogBack.json") {
    panel()->find("lab_count")->setVisible(false);
    panel()->find("lab_count_val")->setVisible(false);
    NetworkManager::sendPack(this, ViewGuildTraceRequest{}, Wait::None,
                             [this](const ViewGuildTraceRequest::Reply& reply) {
                                 if (!reply.refused) createList(resetItemData(reply.snaps));
                             });
}

std::vector<GuildLog::LogRow> GuildLog::resetItemData(std::vector<GuildTraceSnap> events) {
    std::ranges::stable_sort(events, std::greater{}, &GuildTraceSnap::createTime);
    // The days stand in the order of their newest event; the same day of another year counts as the same.
    std::vector<std::pair<std::string, std::vector<LogRow>>> days;
    for (const GuildTraceSnap& event : events) {
        const base::Clock::LocalTime time = base::Clock::toLocal(event.createTime / 1000);
        const std::string label = fmt::format("{}月{}日", time.month, time.day);
        auto day = std::ranges::find(days, label, [](const auto& entry) { return entry.first; });
        if (day == days.end()) day = days.insert(days.end(), {label, {}});
        day->second.push_back({fmt::format("{:02}:{:02}", time.hour, time.minute), event.trace, heightOf(event.trace)});
    }
    std::vector<LogRow> rows;
    for (auto& [label, lines] : days) {
        rows.push_back({.text = label, .height = kLogRowHeight});
        std::ranges::move(lines, std::back_inserter(rows));
    }
    return rows;
}

void GuildLog::createList(std::vector<LogRow> rows) {
    panel()->find("lab_empty")->setVisible(rows.empty());
    if (rows.empty()) return;
    auto* list =
        panel()->emplace<ListView1<LogRow>>(ListOptions{.size = {400, 330}, .pos = {28, 28}, .spacing = kLogRowHeight});
    list->setAdapter(
        {.array = std::move(rows),
         .build = [](Cell& cell) { cell.add(csh::createNormal("res/ncsui/vwk_log_item.json"), 0, kLogRowTag); },
         .fill =
             [](Cell& cell, const LogRow& row) {
                 const bool isDay = row.time.empty();
                 cell.child(kLogRowTag)->setPosition(0, row.height - kLogRowHeight);
                 cell.find("item_bg1")->setVisible(isDay);
                 cell.find("item_bg2")->setVisible(!isDay);
                 cell.find<engine::Label>(isDay ? "lab_day" : "lab_text")->setText(row.text);
                 cell.find<engine::Label>("lab_time")->setText(row.time);
             },
         .spacing = [](const LogRow& row) { return row.height; }});
}

}  // namespace salient
