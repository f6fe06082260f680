#pragma once

#include "client/Layer/Guild/GuildPanel.h"

namespace salient {

/// Worships a member in one of three ways, which cost more the more stamina they bring.
class GuildPrayLayer : public GuildPanel {
public:
    /// `worshipped` runs after a worship.
    GuildPrayLayer(OwnedCallback worshipped, Id playerID);

private:
    void createIcon(int type);
    void sendMsg(int type);

    OwnedCallback onWorshipped_;
    Id playerID_;
};

}  // namespace salient
