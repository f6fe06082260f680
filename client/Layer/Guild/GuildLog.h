#pragma once

#include "client/Layer/Guild/GuildPanel.h"

namespace salient {

class DayLog;

/// The guild's events, the newest first, under the days on which they happened.
class GuildLog : public GuildPanel {
public:
    GuildLog();

private:
    void show(const std::vector<GuildTraceSnap>& events);

    Ref<DayLog> log_;
};

}  // namespace salient
