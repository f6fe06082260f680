/*
 * Lists the combination skills of one troop at one star, each with its benefits and the troops it
 * needs. The list is empty until update gives it the entries; each cell then gets its cards once
 * in buildCombination, and fillCombination sets them for the entry it shows.
 */
#include "client/Layer/Atlas/RightGroupSkillPanle.h"

#include "client/Widget/Card/Benefits.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Colors.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr ListOptions kCombinationList{.size = {428, 338}, .pos = {14, 8}, .spacing = 160};
constexpr Vec2 kNeededPlace{33, 36};
constexpr float kNeededScale = 0.75f;
constexpr int kNeededTag = 10;

std::string panelName(std::size_t place) {
    return fmt::format("Panel_3_{}", place + 1);
}

void buildCombination(Cell& cell) {
    cellLayout("res/ncsui/AtlasDetail_GropSkill.json")(cell);
    for (std::size_t place = 0; place < GroupSkillEntry::kMostTroops; ++place) {
        // Depth -1 puts the card behind the panel's other children, so the lock, the shade and the
        // label are drawn over it.
        auto* card = cell.find(panelName(place))->add(std::make_unique<CardManager>(MINICARD_TYPE), -1, kNeededTag);
        card->setPosition(kNeededPlace);
        card->setScale(kNeededScale);
        card->showClickTips();
    }
}

// A troop in the formation shows only its card. An owned one is shaded with a green label, and one
// not owned has a red label and the lock too.
void fillNeeded(Node& panel, const NeededTroop& troop) {
    auto* card = panel.child<CardManager>(kNeededTag);
    card->resetData(Constant::TYPETAB::SOLDIER, troop.tempID, 1);
    // Must come before showName, so that the name is switched on again after everything is hidden.
    card->hideAll();
    card->showName();
    panel.find("suo")->setVisible(troop.use == TemplateUse::NotOwned);
    panel.find("topblack")->setVisible(troop.use != TemplateUse::InFormation);
    auto* state = panel.find<engine::Label>("label_red");
    state->setVisible(troop.use != TemplateUse::InFormation);
    state->setText(troop.use == TemplateUse::Owned ? "待上阵" : "待获得");
    state->setTextColor(troop.use == TemplateUse::Owned ? COLOR_GREEN : COLOR_RED);
}

void fillCombination(Cell& cell, const GroupSkillEntry& entry) {
    const Row& skill = *entry.row;
    cell.find<engine::Label>("nameLabel")->setText(skill.text("skillName"));
    cell.find<ui::Image>("skillIcon")
        ->setImage(CardPictures::icon(CardPictures::kSkillFolder, skill.integer("tempID")));
    cell.find<ui::Image>("starLv")->setImage(fmt::format("title/{}.png", skill.text("skillStarLevel")));
    showBenefits(cell, skill);
    for (std::size_t place = 0; place < GroupSkillEntry::kMostTroops; ++place) {
        Node* panel = cell.find(panelName(place));
        // Every cell has panels for the largest combination, and those beyond this entry's troops
        // are hidden.
        panel->setVisible(place < entry.needed.size());
        if (panel->isVisible()) fillNeeded(*panel, entry.needed[place]);
    }
}

}  // namespace

RightGroupSkillPanle::RightGroupSkillPanle() {
    list_ = emplace<ListView1<GroupSkillEntry>>(kCombinationList);
    list_->setAdapter({.build = buildCombination, .fill = fillCombination});
}

// Replaces the whole array, so nothing of the previously shown troop remains.
void RightGroupSkillPanle::update(int tempID, int star) {
    list_->setArray(groupSkillsOf(tempID, star));
}

}  // namespace salient
