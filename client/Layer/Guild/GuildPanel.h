#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "common/Protocol/Guild.h"

namespace salient {

/// A panel of the guild for a popup host: a layout whose `btn_close` closes the host.
class GuildPanel : public Node {
protected:
    explicit GuildPanel(std::string_view layout);

    Node* panel() const { return panel_.get(); }

private:
    Ref<Node> panel_;
};

/// A panel for the leader and his deputies. It follows the guild, and closes when the player is neither any more.
class GuildOfficePanel : public GuildPanel {
protected:
    GuildOfficePanel(std::string_view layout, GuildSnap guild, std::vector<MemberSnap> members);

    const GuildSnap& guild() const { return guild_; }
    const std::vector<MemberSnap>& members() const { return members_; }
    /// The guild or its members have changed.
    virtual void refresh() = 0;

private:
    GuildSnap guild_;
    std::vector<MemberSnap> members_;
};

/// Shows a panel in a popup host of its own.
template <class Panel, class... Args>
Panel* openGuildPanel(Args&&... args) {
    return CoverLayerManager::create()->setCurrentBg(std::make_unique<Panel>(std::forward<Args>(args)...));
}

/// `NetworkManager::keepFresh` for what the whole guild changes: it asks again with each push of the guild's record,
/// too.
template <class Request>
void followGuild(Owner owner, const Request& request, NetworkManager::OnReply<Request> show) {
    const auto ask = [=] { return NetworkManager::keepFresh(owner, request, Wait::None, show); };
    NetworkManager::addPushListener<GuildSnapNotify>(owner, [ask, asked = ask()](const GuildSnapNotify&) mutable {
        asked.cancel();
        asked = ask();
    });
}

/// By `jobWeight`. Both are empty for an unknown job.
std::string_view guildJobTitle(int job);
std::string_view guildJobFrame(int job);

/// A member's level. The guild's records tell of the player's own only when the list comes anew.
int guildMemberLevel(const PlayerSnapDs& member);

/// A guild's emblem; the default one for a picture that does not exist.
std::string guildEmblem(const std::string& icon);

/// A tapped row springs a little; a new one grows to full size after a while.
void bounceRow(Node& row);
void growIn(Node& node, float delay);

/// Builds the guild scene anew, which asks the server where the player belongs. The new scene begins with `greeting`.
void rebuildGuildScene(std::function<void()> greeting = nullptr);

}  // namespace salient
