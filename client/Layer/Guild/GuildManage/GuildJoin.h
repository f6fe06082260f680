/*
 * Declares the panel for deciding on applications: server replies replace its list, the
 * subscription behind them is renewed on refresh, and a decision that goes through removes one
 * row.
 */
#pragma once

#include "client/Layer/Guild/GuildPanel.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The applications to the guild.
class GuildJoin : public GuildOfficePanel {
public:
    GuildJoin(GuildSnap guild, std::vector<MemberSnap> members);

protected:
    void refresh() override;

private:
    enum class Decision { Refuse = 0, Agree = 1 };

    void update();
    void network_all();
    void network_pizhun(Id playerID, Decision decision);
    void decided(Id playerID);

    // Kept so that network_all() can cancel it before subscribing again.
    Subscription applicants_;
    Ref<ListView1<PlayerSnapDs>> list_;
};

}  // namespace salient
