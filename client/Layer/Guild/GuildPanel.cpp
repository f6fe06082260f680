/*
 * Gives guild panels their frame and close button, keeps the panels of office holders in step with
 * the server, and holds look-ups and animations that the guild layers share. An office panel
 * stores new data first and then calls refresh(). News about members can also close it, when the
 * player no longer holds an office.
 */
#include "client/Layer/Guild/GuildPanel.h"

#include <algorithm>

#include "client/Com/Routes/Guild.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/csh.h"
#include "engine/Scene/Transitions.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kRebuildFade = 0.2f;
constexpr const char* kDefaultEmblem = "res/not_package/guild_icon/1.png";

struct GuildJobLook {
    std::string_view title;
    std::string_view frame;
};
constexpr GuildJobLook kGuildJobs[] = {{"团长", "juntuan/huizhangkuang.png"},
                                       {"副团长", "juntuan/fuhuizhangkuang.png"},
                                       {"成员", "juntuan/chengyuankuang.png"}};

// Jobs count from 1: job 1 is entry 0 and job 3 is entry 2. For 0, 4 or anything else outside,
// both strings are empty.
GuildJobLook lookOf(int job) {
    return job >= 1 && job <= static_cast<int>(std::size(kGuildJobs)) ? kGuildJobs[job - 1] : GuildJobLook{};
}

}  // namespace

GuildPanel::GuildPanel(std::string_view layout) : panel_(add(csh::createNormal(layout))) {
    setSize(panel_->size());
    setAnchor(Anchor::Center);
    panel_->setAnchor(Anchor::Center);
    // Reads the size set above, so it must come after setSize().
    panel_->setPosition(size().center());
    // A layout may do without a close button.
    if (auto* button = panel_->tryFind<ui::Button>("btn_close")) {
        button->onTap([this] { CoverLayerManager::close(this); });
    }
}

GuildOfficePanel::GuildOfficePanel(std::string_view layout, GuildSnap guild, std::vector<MemberSnap> members)
    : GuildPanel(layout), guild_(std::move(guild)), members_(std::move(members)) {
    // A player missing from the list counts as an ordinary member, so leaving the guild closes the
    // panel just as losing the office does.
    const auto isInOffice = [this] { return Tool::getJob(members_).value_or(GuildJob::Member) != GuildJob::Member; };
    const auto follow = [this, isInOffice](const std::vector<MemberSnap>& now) {
        // Must be stored before the check, since isInOffice reads members_.
        members_ = now;
        isInOffice() ? refresh() : CoverLayerManager::close(this);
    };
    NetworkManager::addPushListener<GuildMemberNotify>(this, [follow](const GuildMemberNotify& push) {
        if (push.type == 1) follow(push.snaps);
    });
    // After a resync the whole state is requested, so the panel does not depend on pushes it may
    // have missed.
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this, follow] {
        NetworkManager::sendPack(this, GuildRequest{}, Wait::None, [this, follow](const GuildRequest::Reply& reply) {
            if (reply.refused) return;
            // The guild list is read only when the player is in one, as at() throws on an empty
            // list. It is stored before follow(), whose refresh() would otherwise draw the old
            // guild.
            if (reply.isIn != 0) guild_ = reply.suildSnapList.at(0);
            follow(reply.memberCfmSnapList);
        });
    });
    NetworkManager::addPushListener<GuildSnapNotify>(this, [this, isInOffice](const GuildSnapNotify& push) {
        // Without an office this push is ignored; closing is left to the news about members.
        if (!push.snap || !isInOffice()) return;
        guild_ = *push.snap;
        refresh();
    });
}

std::string_view guildJobTitle(int job) {
    return lookOf(job).title;
}

std::string_view guildJobFrame(int job) {
    return lookOf(job).frame;
}

// The player's own level comes from PlayerInfo, as the member record may lag behind it.
int guildMemberLevel(const PlayerSnapDs& member) {
    const TPlayer& own = PlayerInfo::state.player;
    return member.playerID == own.playerID ? own.level : member.level;
}

// Only a path on the emblem list is passed on; anything else, an empty string included, falls back
// to the default.
std::string guildEmblem(const std::string& icon) {
    const auto emblems = Tool::getAvatarList(IconType::GuildEmblem);
    const bool isKnown = std::ranges::any_of(emblems, [&](const auto& entry) { return entry.second == icon; });
    return isKnown ? icon : kDefaultEmblem;
}

void bounceRow(Node& row) {
    constexpr float kBounce = 0.03f;
    constexpr float kBounceSeconds = 0.05f;
    const float scale = row.scaleX();
    // Ends at the scale it started from: 1 goes to 1.03 and back within 0.1 s.
    row.run(act::sequence({act::scaleTo(kBounceSeconds, scale + kBounce), act::scaleTo(kBounceSeconds, scale)}));
}

void growIn(Node& node, float delay) {
    constexpr float kGrowSeconds = 0.4f;
    // Set at once, so the node stays unseen during the delay. BackOut carries it a little beyond
    // full size before it settles at 1.
    node.setScale(0);
    node.run(act::sequence({act::delay(delay), act::scaleTo(kGrowSeconds, 1).eased(Ease::BackOut)}));
}

void rebuildGuildScene(std::function<void()> greeting) {
    auto scene = Routes::guildScene();
    // Hung on the new scene, not the old one, which is about to be replaced. It has to happen
    // before the scene is moved away below.
    if (greeting) scene->delay(0, std::move(greeting));
    Director::get().replaceScene(std::move(scene), transition::fade(kRebuildFade));
}

}  // namespace salient
