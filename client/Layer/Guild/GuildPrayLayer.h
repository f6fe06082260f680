#pragma once

#include "client/Layer/Guild/GuildPanel.h"

namespace salient {

/// Worships a member in one of three ways, which cost more the more stamina they bring.
class GuildPrayLayer : public GuildPanel {
public:
    /// A worship counts even if the popup is closed before the answer, for as long as `guild` lives.
    GuildPrayLayer(Owner guild, Id playerID);

private:
    void createIcon(int type);
    void sendMsg(int type);

    Owner guild_;
    Id playerID_;
};

}  // namespace salient
