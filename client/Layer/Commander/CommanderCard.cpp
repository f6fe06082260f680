/*
 * Draws one commander as a small card: name, camp background, portrait, state mark, in-use sign
 * and red dot. update() works out the whole look from the entry it is handed and keeps nothing of
 * it, so it has to be called again when the commander changes. The selection frame is separate:
 * setSelected() alone touches it, and update() leaves it as it was.
 */
#include "client/Layer/Commander/CommanderCard.h"

#include "client/Global/Commanders.h"
#include "client/Global/Lookups.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr Color kShadowed{100, 100, 100};
constexpr Vec2 kCardRedPoint{106, 104};

struct CardLook {
    Color portrait;
    Color ground;
    std::string_view mark;
};

// The order of the tests matters: a commander that is not open gets the black portrait even if
// isUnLock is set, and only an open one is tested for isUnLock. An empty mark means there is none
// to show.
CardLook lookOf(const CommanderEntry& commander) {
    if (!commander.isOpen) return {Color::Black, kShadowed, "icon/wenhao_xiao.png"};
    if (!commander.isUnLock) return {kShadowed, kShadowed, "icon/suo.png"};
    return {Color::White, Color::White, {}};
}

bool hasAnyRed(int leaderTempID) {
    return CommanderRed::isUnLockRed(leaderTempID) || CommanderRed::isUpgradeRed(leaderTempID) ||
           CommanderRed::isPointRed(leaderTempID) || CommanderRed::isEquipRed(leaderTempID);
}

}  // namespace

CommanderCard::CommanderCard() : card_(add(csh::createNormal("res/ncsui/CommanderCard.json"))->child("card")) {}

void CommanderCard::update(const CommanderEntry& commander) {
    const CardLook look = lookOf(commander);
    card_->find<engine::Label>("lab_name")->setText(commander.name);
    auto* ground = card_->find<ui::Image>("img_camp");
    ground->setImage(Tool::getGuojiBackground(commander.camp));
    ground->setColor(look.ground);
    auto* portrait = card_->find<ui::Image>("img_head");
    portrait->setImage(fmt::format("generalico_b/{}.png", commander.leaderTempID));
    portrait->setColor(look.portrait);

    auto* mark = card_->find<ui::Image>("img_state");
    mark->setVisible(!look.mark.empty());
    if (!look.mark.empty()) mark->setImage(look.mark);
    card_->find("img_fight")->setVisible(commander.isOpen && commander.isFight);
    ShowRedPoint::LogicRed(card_.get(), hasAnyRed(commander.leaderTempID), kCardRedPoint);
}

void CommanderCard::setSelected(bool selected) {
    card_->find("img_select")->setVisible(selected);
}

}  // namespace salient
