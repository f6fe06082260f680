#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/Widget/List/ListView1.h"

namespace salient {

/// Something that a log tells of.
struct LogEvent {
    std::int64_t createTime = 0;  ///< Milliseconds since the epoch.
    std::string text;
    bool isGain = false;  ///< For the logs that tell gains from losses.
};

/// The list of a log: its events, the newest first, under the days on which they happened. It lies over the paper of
/// `res/ncsui/GuildLogBack.json`.
class DayLog : public Node {
public:
    /// A day's heading or, with a time, an event.
    struct LogRow {
        std::string time;
        std::string text;
        float height = 0;
        bool isGain = false;
    };

    /// An empty one. `item` is a row's layout: "item_bg1" with "lab_day", and "item_bg2" with "lab_time" and
    /// "lab_text". `finish` adds what else an event shows.
    explicit DayLog(std::string item, std::function<void(Cell&, const LogRow&)> finish = nullptr);

    /// Shows the events there are now, told in their order, and stays where it is scrolled to.
    void show(std::vector<LogEvent> events);

private:
    static std::vector<LogRow> rowsOf(std::vector<LogEvent> events);

    std::string item_;
    ListView1<LogRow>* list_;
};

}  // namespace salient
