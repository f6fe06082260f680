#pragma once

#include <optional>
#include <string>

#include "client/Widget/Card/CommanderAvatar.h"
#include "common/Rules/Slot.h"

namespace salient {

/// Who leads a side, as the HUD names him.
struct Leader {
    /// The signed-in player.
    static Leader ofPlayer(AvatarDesc look = {});

    std::string name;
    std::optional<int> level;
    std::optional<int> power;
    /// His figure; the scale is not read.
    AvatarDesc look;

    /// That figure at a scale, facing the other side. A camp's figure is brought to the same size.
    std::unique_ptr<CommanderAvatar> figure(Side side, float scale) const;
};

/// A side's corner of the HUD: the leader's portrait, name, level and power, and the army's health.
class SidePanel {
public:
    /// Works the layout's "selfContainer" or "enemyContainer". `totalHP` fills the bar.
    SidePanel(Node& container, Side side, Leader leader, double totalHP);

    const Leader& leader() const { return leader_; }
    CommanderAvatar& avatar() const { return *avatar_; }
    /// Shows the army's health, and gives it as a share of the total; nothing when that is 0.
    std::optional<double> showHP(double hp);

private:
    Node& container_;
    Leader leader_;
    CommanderAvatar* avatar_;
    double totalHP_;
};

}  // namespace salient
