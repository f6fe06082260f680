#pragma once

#include "client/Layer/Guild/GuildPanel.h"

namespace salient {

/// The guild's emblem, and who may join.
class GuildSetting : public GuildPanel {
public:
    /// The reply comes after the panel has gone, so it belongs to `screen`.
    GuildSetting(Owner screen, const GuildSnap& guild);

private:
    void setLogic(const char* box, int& value, int lowest, int highest);
    void update();
    void modifyIcon();
    void network_request();

    Owner screen_;
    std::string icon_;
    int joinRule_;
    int joinLevel_;
};

}  // namespace salient
