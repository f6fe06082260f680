/*
 * Shows a skill in a small popup that grows open and shrinks shut. open() puts it in a window of
 * its own and starts the growth from the scale of 0 that the constructor sets. The close button
 * leads to close(), whose last step calls back to open()'s handler, which removes the window.
 */
#include "client/Layer/Troop/SkillSoldier.h"

#include "client/Widget/BaseRichText.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kScaleSeconds = 0.2f;
constexpr Size kTextBox{382, 106};
constexpr float kTextSize = 17;

}  // namespace

SkillSoldier* SkillSoldier::open(int skillTempID) {
    auto* window = Window::create({.back = "", .isClose = false});
    auto* popup = window->emplace<SkillSoldier>(skillTempID);
    popup->setOnCloseTap(window, [window] { window->removeMe(); });
    popup->ui_->run(act::scaleTo(kScaleSeconds, 1));
    return popup;
}

SkillSoldier::SkillSoldier(int skillTempID) {
    const Row& skill = DataManager::requireItem("SkillTemp", "tempID", skillTempID);
    // Only this "bg" child is scaled by the animations; the popup node itself is what UIScale
    // places.
    ui_ = add(csh::createNormal("res/ncsui/skillDetailNode.json"))->child("bg");
    UIScale::place(this);
    ui_->setScale(0);

    // The label in the layout serves only as a marker for the position of the rich text.
    const Node* place = ui_->find("infoBg/label");
    ui_->find("infoBg")->add(BaseRichText::create(
        skill.text("skillDesc"), skill.text("number"),
        {.pos = place->position(), .size = kTextBox, .defColor = COLOR_WHITE, .fontSize = kTextSize}));
    const Node* header = ui_->find("skillBg/container");
    header->find<engine::Label>("skillName")->setText(skill.text("name"));
    header->find<engine::Label>("frame/starBg/label")->setText(skill.text("level"));
    header->find<ui::Image>("icon")->setImage(fmt::format("{}{}", CardPictures::kSkillFolder, skill.text("img")));
    ui_->find<ui::Button>("closeBtn")->onTap([this] { close(); });
}

void SkillSoldier::close() {
    ui_->run(act::sequence({act::scaleTo(kScaleSeconds, 0), act::call([this] {
                                // Runs after the shrinking has ended. The callback comes last
                                // because it removes the window that holds this popup.
                                setVisible(false);
                                onClose_();
                            })}));
}

}  // namespace salient
