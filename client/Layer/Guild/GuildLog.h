#pragma once

#include "client/Layer/Guild/GuildPanel.h"

namespace salient {

/// The guild's events, the newest first, under the days on which they happened.
class GuildLog : public GuildPanel {
public:
    GuildLog();

private:
    void createList(const std::vector<GuildTraceSnap>& events);
};

}  // namespace salient
