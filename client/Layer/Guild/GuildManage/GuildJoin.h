#pragma once

#include "client/Layer/Guild/GuildPanel.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The applications to the guild.
class GuildJoin : public GuildPanel {
public:
    explicit GuildJoin(GuildSnap guild);

private:
    enum class Decision { Refuse = 0, Agree = 1 };

    void update();
    void network_all();
    void network_pizhun(Id playerID, Decision decision);
    void decided(Id playerID, Decision decision);

    GuildSnap guild_;
    Ref<ListView1<PlayerSnapDs>> list_;
};

}  // namespace salient
