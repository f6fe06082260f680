#pragma once

#include <vector>

#include "client/Layer/Guild/GuildPanel.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The members as the leader and his deputies see them. A tap on one opens what can be done with him.
class GuildControl : public GuildOfficePanel {
public:
    GuildControl(GuildSnap guild, std::vector<MemberSnap> members);

    /// "今天 09:05", by blocks of 24 hours.
    static std::string lastSeenText(std::int64_t milliseconds);

protected:
    void refresh() override;

private:
    void update();
    void fill(Cell& cell, const MemberSnap& member);
    void openMenu(const MemberSnap& member);

    Ref<ListView1<MemberSnap>> list_;
};

/// What can be done with one member: another job, or out.
class GuildControlMenu : public GuildPanel {
public:
    GuildControlMenu(const MemberSnap& member, int ownJob);

private:
    void network_request2(int job);
    void network_request3();

    Id playerID_;
};

}  // namespace salient
