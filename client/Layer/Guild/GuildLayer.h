#pragma once

#include <vector>

#include "client/Widget/BaseLayer.h"
#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Guild.h"

namespace salient {

/// A member's guild: its record, the members, and the ways to all that the guild offers. It follows the server's
/// pushes.
class GuildLayer : public BaseLayer {
public:
    GuildLayer(GuildSnap guild, std::vector<MemberSnap> members, int contribution);

    /// Shows what the server says after a lost connection.
    void refresh(const GuildRequest::Reply& reply);

private:
    void initUI();
    void showContribution(int contribution);
    void showStanding(const std::optional<GuildDataSnap>& standing);
    void wireButtons();
    void listen();
    void createListView(std::vector<MemberSnap> members);
    void fill(Cell& cell, const MemberSnap& member);
    void showOwn();

    void openCopies();
    void openWorship(Id playerID);
    void donation();
    void quitGuild();

    GuildSnap guild_;
    int dayMobaiTimes_ = 0;
    Ref<Node> panel_;
    Ref<ListView1<MemberSnap>> members_;
};

}  // namespace salient
