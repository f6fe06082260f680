#pragma once

#include <vector>

#include "client/Layer/Guild/GuildPanel.h"

namespace salient {

/// What the leader and his deputies manage. Its entries open in the menu's own host, so closing them leads back to the
/// guild.
class GuildManageMenu : public GuildOfficePanel {
public:
    /// The replies that come after the panels have gone belong to `screen`.
    static void open(Owner screen, GuildSnap guild, std::vector<MemberSnap> members);
    /// Disbands the guild if its leader confirms it.
    static void disband(Owner screen);

    GuildManageMenu(Owner screen, GuildSnap guild, std::vector<MemberSnap> members);

protected:
    void refresh() override;

private:
    template <class Panel, class... Args>
    void replaceBy(Args&&... args);
    void upLevelGuild();
    void close();

    Owner screen_;
};

}  // namespace salient
