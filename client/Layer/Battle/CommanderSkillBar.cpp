/*
 * Keeps a count of command points and shows which skills it can pay for. A slot has a dark and a
 * lit look in the layout; both are filled once at construction, and later just their visibility
 * changes. gainPoints and pay change the count, then call updateCommanderSkillUI, which redraws
 * the number and the bar and picks the look of the usable skills. The marker gets its slot at
 * construction and moves on with pay, but updates leave its visibility alone until showSkillReady
 * has run.
 */
#include "client/Layer/Battle/CommanderSkillBar.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/Widget/Loops.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr float kPulseSeconds = 0.2f;
constexpr float kPulseScale = 1.2f;

}  // namespace

CommanderSkillBar::CommanderSkillBar(Node& container, std::vector<CommanderSkill> skills, int pointsPerAction)
    : container_(container),
      skillReady_(*container.find("skillReady")),
      skills_(std::move(skills)),
      pointsPerAction_(pointsPerAction) {
    if (skills_.size() > kSlotCount) skills_.resize(kSlotCount);
    container_.setVisible(!skills_.empty());
    for (std::size_t slot = 0; slot < skills_.size(); ++slot) fillSlot(slot);
    changeSkillReadyPos(0);
    updateCommanderSkillUI();
}

Node& CommanderSkillBar::dark(std::size_t slot) const {
    return *container_.find(fmt::format("skillUnLightBg{}", slot + 1));
}

Node& CommanderSkillBar::lit(std::size_t slot) const {
    return *container_.find(fmt::format("skillLightContainer{}", slot + 1));
}

ui::Button& CommanderSkillBar::litButton(std::size_t slot) const {
    return *lit(slot).find<ui::Button>("skillLightBtn");
}

void CommanderSkillBar::fillSlot(std::size_t slot) {
    const CommanderSkill& skill = skills_[slot];
    for (Node* look : {&dark(slot), &lit(slot)}) {
        look->find<ui::Image>("skillIcon")->setImage("skillico_s/" + skill.img);
        look->find<engine::Label>("nameLabel")->setText(skill.name);
        auto* cost = look->find<engine::Label>("numLabel");
        cost->setText(std::to_string(skill.usePointsCount));
        cost->setVisible(skill.isUse);
    }
    dark(slot).find("cover")->setVisible(!skill.isUse);
    litButton(slot).onTap([this, slot] {
        if (onTap) onTap(skills_[slot]);
    });
}

void CommanderSkillBar::gainPoints() {
    points_ = std::min(points_ + pointsPerAction_, kMaxCommandPoints);
    updateCommanderSkillUI();
}

void CommanderSkillBar::pay(int tempID) {
    const auto skill = std::ranges::find(skills_, tempID, &CommanderSkill::tempID);
    const bool isOnBar = skill != skills_.end();
    // The marker moves before the redraw, which compares its slot with the one that lights up.
    // Paying for index 2 of three skills gives a start of 3, which wraps to slot 0; a skill off
    // the bar sends the marker back to the first usable one.
    changeSkillReadyPos(isOnBar ? skill - skills_.begin() + 1 : 0);
    if (isOnBar) points_ = std::max(points_ - skill->usePointsCount, 0);
    updateCommanderSkillUI();
}

void CommanderSkillBar::updateCommanderSkillUI() {
    container_.find<engine::Label>("spNum")->setText(std::to_string(points_));
    container_.find<ui::LoadingBar>("spFg")->setPercent(points_);
    std::optional<std::size_t> newlyLit;
    for (std::size_t slot = 0; slot < skills_.size(); ++slot) {
        const CommanderSkill& skill = skills_[slot];
        if (!skill.isUse) continue;
        // True for a cost that one gain brings within reach: with 30 points and 10 per action,
        // costs from 21 to 30. Their look changes through delay, and lightIfAffordable reads the
        // points when it runs.
        if (skill.usePointsCount <= points_ && skill.usePointsCount > points_ - pointsPerAction_) {
            newlyLit = slot;
            delay(0, [this, slot] { lightIfAffordable(slot); });
        } else {
            lightIfAffordable(slot);
        }
    }
    // The marker hides while its own slot is newly lit and shows when no slot is. If another slot
    // is newly lit it stays as it was; of several, the last one counts.
    if (showsSkillReady_ && (!newlyLit || newlyLit == skillReadyIndex_)) skillReady_.setVisible(!newlyLit);
}

void CommanderSkillBar::lightIfAffordable(std::size_t slot) {
    const bool isAffordable = skills_[slot].usePointsCount <= points_;
    lit(slot).setVisible(isAffordable);
    dark(slot).setVisible(!isAffordable);
}

void CommanderSkillBar::showSkillReady() {
    if (!skillReadyIndex_) return;
    showsSkillReady_ = true;
    skillReady_.setVisible(true);
    skillReady_.run(pulsing(kPulseSeconds, kPulseScale));
}

void CommanderSkillBar::changeSkillReadyPos(std::size_t from) {
    // On an empty bar the loop body does not run, so the modulo has no zero divisor. If no skill
    // is usable, the index stays unset.
    for (std::size_t step = 0; step < skills_.size(); ++step) {
        const std::size_t slot = (from + step) % skills_.size();
        if (!skills_[slot].isUse) continue;
        skillReadyIndex_ = slot;
        skillReady_.setX(dark(slot).x());
        return;
    }
}

}  // namespace salient
