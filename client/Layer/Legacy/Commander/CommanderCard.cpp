/*
 * Draws one commander from the player's record, which is looked up by template at each redraw, so
 * the card keeps no copy of his data. It redraws on entering, on two commander events and whenever
 * its owner calls for it. Selection is separate: it only moves the inner node between two places,
 * and a redraw leaves that alone.
 */
#include "client/Layer/Legacy/Commander/CommanderCard.h"

#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Legacy/Commander/OfficerPictures.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient::older {
namespace {

constexpr Vec2 kCardRest{4, 2};
constexpr Vec2 kCardRaised{4, 20};
constexpr Vec2 kCardRedPoint{104, 110};

}  // namespace

CommanderCard::CommanderCard(int leaderTempID)
    : id_(leaderTempID), card_(add(csh::createNormal("res/ccsui/commanderCard.json"))) {
    setSize(kSize);
    // With no seconds given this places the inner card at once, without an action.
    setSelected(false);
    using namespace Constant::Event;
    EventHelper::addListener(this, NET_COMMANDER_EXPORLV_UPDATE, [this] { updateUI(); });
    EventHelper::addListener(this, NET_COMMANDER_UNLOCK_RED_UPDATE, [this] { updateUI(); });
}

void CommanderCard::onEnter() {
    updateUI();
}

void CommanderCard::updateUI() {
    // The result is used without a check, so the id must belong to a commander in the player's
    // records.
    const CommanderEntry& commander = *PlayerInfo::getCommanderByID(id_);
    const OfficerLook& look = OfficerLook::of(commander.jieDuan);
    card_->find<ui::Image>("frame")->setImage(look.frame);
    card_->find<ui::Image>("rank")->setImage(look.bar);
    card_->find<ui::Image>("portrait")->setImage(fmt::format("generalico_s/{}.png", id_));
    card_->find<engine::Label>("name")->setText(commander.name);
    auto* level = card_->find<engine::Label>("level");
    level->setText(fmt::format("Lv{}", commander.level));
    level->setVisible(commander.isUnLock);
    for (const char* part : {"mask", "lock"}) card_->find(part)->setVisible(!commander.isUnLock);
    card_->find("in_use")->setVisible(commander.isFight);
    // One point stands for three causes, and a single true one is enough to show it.
    const bool isDue =
        CommanderRed::isUnLockRed(id_) || CommanderRed::isUpgradeRed(id_) || CommanderRed::isEquipRed(id_);
    ShowRedPoint::LogicRed(card_.get(), isDue, kCardRedPoint);
}

// Moves the inner node and not the widget, whose own position stays with whoever placed it.
void CommanderCard::setSelected(bool selected, float seconds) {
    const Vec2 place = selected ? kCardRaised : kCardRest;
    if (seconds > 0) {
        card_->run(act::moveTo(seconds, place));
    } else {
        card_->setPosition(place);
    }
}

}  // namespace salient::older
