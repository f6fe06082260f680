#pragma once

#include <string>
#include <string_view>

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

/// Shows a panel in a popup host of its own.
template <class Panel, class... Args>
Panel* openGuildPanel(Args&&... args) {
    return CoverLayerManager::create()->setCurrentBg(std::make_unique<Panel>(std::forward<Args>(args)...));
}

/// By `jobWeight`. Both are empty for an unknown job.
std::string_view guildJobTitle(int job);
std::string_view guildJobFrame(int job);

/// A guild's emblem; the default one for a picture that does not exist.
std::string guildEmblem(const std::string& icon);

/// A tapped row springs a little; a new one grows to full size after a while.
void bounceRow(Node& row);
void growIn(Node& node, float delay);

/// Builds the guild scene anew, which asks the server where the player belongs. The new scene shows the toast, if any.
void rebuildGuildScene(std::string toast = "");

}  // namespace salient
