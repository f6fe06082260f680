#include "client/Widget/List/DayLog.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Utf8.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr ListOptions kLogList{.size = {400, 330}, .pos = {28, 28}, .spacing = 32};
constexpr float kLogLineHeight = 16;
constexpr int kCharactersPerLine = 26;
constexpr int kLogRowTag = 100;

float heightOf(const std::string& text) {
    const int lines = (static_cast<int>(base::Utf8::length(text)) + kCharactersPerLine - 1) / kCharactersPerLine;
    return kLogList.spacing + static_cast<float>(lines - 1) * kLogLineHeight;
}

}  // namespace

DayLog::DayLog(std::vector<LogEvent> events, const std::string& item,
               std::function<void(Cell&, const LogRow&)> finish) {
    auto* list = emplace<ListView1<LogRow>>(kLogList);
    list->setAdapter({.array = rowsOf(std::move(events)),
                      .build = [item](Cell& cell) { cell.add(csh::createNormal(item), 0, kLogRowTag); },
                      .fill =
                          [finish = std::move(finish)](Cell& cell, const LogRow& row) {
                              const bool isDay = row.time.empty();
                              cell.child(kLogRowTag)->setPosition(0, row.height - kLogList.spacing);
                              cell.find("item_bg1")->setVisible(isDay);
                              cell.find("item_bg2")->setVisible(!isDay);
                              cell.find<engine::Label>(isDay ? "lab_day" : "lab_text")->setText(row.text);
                              cell.find<engine::Label>("lab_time")->setText(row.time);
                              if (finish && !isDay) finish(cell, row);
                          },
                      .spacing = [](const LogRow& row) { return row.height; }});
}

std::vector<DayLog::LogRow> DayLog::rowsOf(std::vector<LogEvent> events) {
    std::ranges::stable_sort(events, std::greater{}, &LogEvent::createTime);
    // The days stand in the order of their newest event; the same day of another year counts as the same.
    std::vector<std::pair<std::string, std::vector<LogRow>>> days;
    for (const LogEvent& event : events) {
        const base::Clock::LocalTime time = base::Clock::toLocal(event.createTime / 1000);
        const std::string label = fmt::format("{}月{}日", time.month, time.day);
        auto day = std::ranges::find(days, label, [](const auto& entry) { return entry.first; });
        if (day == days.end()) day = days.insert(days.end(), {label, {}});
        day->second.push_back(
            {fmt::format("{:02}:{:02}", time.hour, time.minute), event.text, heightOf(event.text), event.isGain});
    }
    std::vector<LogRow> rows;
    for (auto& [label, lines] : days) {
        rows.push_back({.text = label, .height = kLogList.spacing});
        std::ranges::move(lines, std::back_inserter(rows));
    }
    return rows;
}

}  // namespace salient
