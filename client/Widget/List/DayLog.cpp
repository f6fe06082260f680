/*
 * Turns a flat list of events into rows grouped by day and shows them in one list of uneven row
 * heights. `show` builds the rows, measures their texts and only then hands them to the list,
 * whose `spacing` callback reads the measured heights. Headings and events share one layout and
 * differ by whether `time` is empty.
 */
#include "client/Widget/List/DayLog.h"

#include <algorithm>

#include "base/Clock.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr ListOptions kLogList{.size = {400, 330}, .pos = {28, 28}, .spacing = 32};
constexpr int kLogRowTag = 100;

/// Makes room for every line of the longer events.
void fitHeights(std::vector<DayLog::LogRow>& rows, const std::string& item) {
    const auto sample = csh::createNormal(item);
    auto* text = sample->find<engine::Label>("lab_text");
    for (DayLog::LogRow& row : rows) {
        text->setText(row.text);
        // Only lines beyond the first add height: three lines of 20 make 32 + 40 = 72, while one
        // line stays at 32.
        row.height = kLogList.spacing + std::max(text->textSize().height - text->lineHeight(), 0.0f);
    }
}

}  // namespace

DayLog::DayLog(std::string item, std::function<void(Cell&, const LogRow&)> finish)
    : item_(std::move(item)), list_(emplace<ListView1<LogRow>>(kLogList)) {
    list_->setAdapter({.build = [this](Cell& cell) { cell.add(csh::createNormal(item_), 0, kLogRowTag); },
                       .fill =
                           [finish = std::move(finish)](Cell& cell, const LogRow& row) {
                               const bool isDay = row.time.empty();
                               // Lifts the layout by the extra height, so that a row of 72 starts
                               // 40 higher and its further lines have room below.
                               cell.child(kLogRowTag)->setPosition(0, row.height - kLogList.spacing);
                               cell.find("item_bg1")->setVisible(isDay);
                               cell.find("item_bg2")->setVisible(!isDay);
                               cell.find<engine::Label>(isDay ? "lab_day" : "lab_text")->setText(row.text);
                               cell.find<engine::Label>("lab_time")->setText(row.time);
                               if (finish && !isDay) finish(cell, row);
                           },
                       .spacing = [](const LogRow& row) { return row.height; }});
}

void DayLog::show(std::vector<LogEvent> events) {
    std::vector<LogRow> rows = rowsOf(std::move(events));
    fitHeights(rows, item_);
    list_->array() = std::move(rows);
    // As the adapter has a `spacing`, this lays the list out again with the new heights even if
    // the number of rows is unchanged.
    list_->updateModify();
}

std::vector<DayLog::LogRow> DayLog::rowsOf(std::vector<LogEvent> events) {
    // Reversing first and sorting stably keeps this order for equal times: A then B at one moment
    // comes out as B, A.
    std::ranges::reverse(events);  // Of two at one moment, the later one is the newer.
    std::ranges::stable_sort(events, std::greater{}, &LogEvent::createTime);
    // The days stand in the order of their newest event; the same day of another year counts as the same.
    std::vector<std::pair<std::string, std::vector<LogRow>>> days;
    for (const LogEvent& event : events) {
        const base::Clock::LocalTime time = base::Clock::toLocal(event.createTime / 1000);
        const std::string label = fmt::format("{}月{}日", time.month, time.day);
        auto day = std::ranges::find(days, label, [](const auto& entry) { return entry.first; });
        if (day == days.end()) day = days.insert(days.end(), {label, {}});
        day->second.push_back(
            {.time = fmt::format("{:02}:{:02}", time.hour, time.minute), .text = event.text, .isGain = event.isGain});
    }
    std::vector<LogRow> rows;
    for (auto& [label, lines] : days) {
        // The heading gets no time, which is how `fill` recognizes it.
        rows.push_back({.text = label});
        std::ranges::move(lines, std::back_inserter(rows));
    }
    return rows;
}

}  // namespace salient
