#pragma once

#include <vector>

#include "client/Widget/BaseLayer.h"
#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Guild.h"

namespace salient {

/// For a player without a guild: the guilds to join, the form that founds one, and the search by number.
class GuildNilLayer : public BaseLayer {
public:
    explicit GuildNilLayer(std::vector<GuildSnap> offered);

    /// Shows which guilds there are to join now.
    void refresh(std::vector<GuildSnap> offered);

private:
    Node* openTab(int tab, std::unique_ptr<Node> content);
    void showInsertGuild();
    void showCreateGuild();
    void showFindGuild(std::vector<GuildSnap> found, const std::string& note);

    void showAllIcon();
    void sendMsgCreateGuild();
    void sendMsgFindGuild();
    void sendAddMsg(Id guildID, int joinRule);
    /// The player is in a guild now.
    void toScene();

    std::vector<GuildSnap> offered_;
    std::string guildIconName_;
    Ref<Node> panel_;
    Ref<Node> content_;
    Ref<ListView1<GuildSnap>> list_;  ///< Of the guilds to join, while that tab is open.
};

}  // namespace salient
