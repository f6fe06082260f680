#pragma once

#include <string>
#include <vector>

#include "client/Layer/Guild/GuildPanel.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The guild's events, the newest first, under the days on which they happened.
class GuildLog : public GuildPanel {
public:
    /// A day's heading or, with a time, an event.
    struct LogRow {
        std::string time;
        std::string text;
        float height = 0;
    };

    GuildLog();

    static std::vector<LogRow> resetItemData(std::vector<GuildTraceSnap> events);

private:
    void createList(std::vector<LogRow> rows);
};

}  // namespace salient
