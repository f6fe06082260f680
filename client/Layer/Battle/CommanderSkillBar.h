#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Rules/CommanderSkill.h"
#include "engine/UI/Button.h"

namespace salient {

/// The own side's command points, and the slots of the commander skills that they pay for. A slot is lit while the
/// points reach its cost. In playback a marker shows the skill that will be used next.
class CommanderSkillBar : public Node {
public:
    static constexpr std::size_t kSlotCount = 4;

    /// Works the layout's "commanderSkillContainer".
    CommanderSkillBar(Node& container, std::vector<CommanderSkill> skills, int pointsPerAction);

    const std::vector<CommanderSkill>& skills() const { return skills_; }
    int points() const { return points_; }
    /// The lit button of a slot, counted from 0.
    ui::Button& litButton(std::size_t slot) const;
    /// Hears taps on lit slots.
    std::function<void(const CommanderSkill&)> onTap;

    /// A unit of either side has acted.
    void gainPoints();
    /// Takes the cost of a skill and moves the marker past it. A skill that is not on the bar costs nothing.
    void pay(int tempID);
    /// Shows the marker, if any skill is usable.
    void showSkillReady();
    std::optional<std::size_t> skillReadyIndex() const { return skillReadyIndex_; }

private:
    Node& dark(std::size_t slot) const;
    Node& lit(std::size_t slot) const;
    void fillSlot(std::size_t slot);
    void updateCommanderSkillUI();
    void lightIfAffordable(std::size_t slot);
    /// Marks the first usable skill from that slot on, going round.
    void changeSkillReadyPos(std::size_t from);

    Node& container_;
    Node& skillReady_;
    std::vector<CommanderSkill> skills_;
    int pointsPerAction_;
    int points_ = 0;
    std::optional<std::size_t> skillReadyIndex_;
    bool showsSkillReady_ = false;
};

}  // namespace salient
