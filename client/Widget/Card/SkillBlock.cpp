/*
 * Fills one loaded layout with the texts and icon of a skill row. Both public methods hand the
 * columns of their table to a shared step and then set the badge, so one block can switch between
 * the two kinds.
 */
#include "client/Widget/Card/SkillBlock.h"

#include "client/Widget/BaseRichText.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr float kFontSize = 13;

}  // namespace

SkillBlock::SkillBlock(std::string_view folder) {
    setSize(add(csh::createNormal(fmt::format("res/{}/BuiDuiXiangXiSkill.json", folder)))->size());
    // Label_5 lends its centre and size to the rich text, and Label_4 its colour; the layout of
    // each folder must have both.
    const Node* place = find("Label_5");
    description_ = add(BaseRichText::create("", "",
                                            {.pos = place->bounds().center(),
                                             .size = place->size(),
                                             .defColor = find<engine::Label>("Label_4")->textColor(),
                                             .fontSize = kFontSize}));
}

void SkillBlock::showSkill(const Row& skill) {
    show(skill.text("img"), skill, skill.text("name"), skill.text("number"));
    find<engine::Label>("Label_2")->setText(skill.text("level"));
    // Needed on a block that showed a combination before, which hides the badge.
    find("badge")->setVisible(true);
}

void SkillBlock::showCombination(const Row& skill) {
    // The joined file name is a temporary; it outlives the call, which is as long as the view of
    // it is used.
    show(skill.text("tempID") + ".png", skill, skill.text("skillName"), "");
    find("badge")->setVisible(false);
}

void SkillBlock::show(std::string_view icon, const Row& skill, std::string_view name, std::string_view numbers) {
    find<ui::Image>("Panel_3")->setImage(fmt::format("{}{}", CardPictures::kSkillFolder, icon));
    find<engine::Label>("Label_4")->setText(std::string(name));
    description_->setString(skill.text("skillDesc"), numbers);
}

}  // namespace salient
