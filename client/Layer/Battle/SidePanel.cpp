/*
 * Fills one side's corner of the battle HUD. The constructor writes the leader's portrait and
 * texts into the layout's container, and showHP redraws the health figure and bar on each call.
 */
#include "client/Layer/Battle/SidePanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/Global/PlayerInfo.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr float kPortraitScale = 0.5f;
constexpr float kBarSeconds = 0.2f;

}  // namespace

Leader Leader::ofPlayer(AvatarDesc look) {
    return {PlayerInfo::state.player.name, PlayerInfo::state.player.level, PlayerInfo::state.fightValue, look};
}

std::unique_ptr<CommanderAvatar> Leader::figure(Side side, float scale) const {
    auto avatar = std::make_unique<CommanderAvatar>(AvatarDesc{.id = look.id, .country = look.country});
    avatar->setFlipX(side == Side::Right);
    avatar->setScale(look.country ? scale / CommanderAvatar::kCampScale : scale);
    return avatar;
}

// The portrait is made from leader_, since the parameter has been moved from by then; leader_ must
// therefore stay declared before avatar_.
SidePanel::SidePanel(Node& container, Side side, Leader leader, double totalHP)
    : container_(container),
      leader_(std::move(leader)),
      avatar_(container.find("avatar")->add(leader_.figure(side, kPortraitScale))),
      totalHP_(totalHP) {
    const auto write = [&](const char* label, std::string text) {
        container.find<engine::Label>(label)->setText(std::move(text));
    };
    write("nameLabel", leader_.name);
    // Without a level or power, the label keeps the text it has.
    if (leader_.level) write("lvLabel", std::to_string(*leader_.level));
    if (leader_.power) write("fightPowerLabel", fmt::format("战斗力 {}", *leader_.power));
}

std::optional<double> SidePanel::showHP(double hp) {
    container_.find<engine::Label>("fightPowerLabel_0")->setText(fmt::format("{:.0f}", hp));
    const double share = totalHP_ > 0 ? std::clamp(hp / totalHP_, 0.0, 1.0) : 0;
    // Full health leaves the bar untinted at 255, 255, 255; half health gives 255, 127, 127, a
    // clear red.
    const int paleness = static_cast<int>(255 * share);
    Node* bar = container_.find("barFg");
    // An earlier change may still be running and would pull the bar towards its old share.
    bar->stopAllActions();
    bar->run(act::spawn({act::scaleTo(kBarSeconds, static_cast<float>(share), 1),
                         act::tintTo(kBarSeconds, {255, paleness, paleness})}));
    return totalHP_ > 0 ? std::optional(share) : std::nullopt;
}

}  // namespace salient
