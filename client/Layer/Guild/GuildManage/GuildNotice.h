#pragma once

#include "client/Layer/Guild/GuildPanel.h"

namespace salient {

/// Writes a new notice for the guild.
class GuildNotice : public GuildPanel {
public:
    /// The reply comes after the panel has gone, so it belongs to `screen`.
    explicit GuildNotice(Owner screen);

private:
    void network_request();

    Owner screen_;
};

}  // namespace salient
