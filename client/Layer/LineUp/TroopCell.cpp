/*
 * Draws one troop of the selection's grid, either the player's own or one for hire. Both ways fill
 * the card first and then call `describeCard`, which reads the name and fight value back from it,
 * so that order must be kept.
 */
#include "client/Layer/LineUp/TroopCell.h"

#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"
#include "common/Rules/GuildRules.h"
#include "engine/Text/Label.h"

namespace salient {

TroopCell::TroopCell() {
    setSize(add(csh::createNormal("res/ncsui/BuZhengTSL.json"))->size());
    card_ = find("holder")->emplace<CardManager>(GOODSCARD_TYPE);
}

void TroopCell::showOwnCard(Id soldierID, bool isFielded) {
    card_->resetData(Constant::TYPETAB::SOLDIER, soldierID, 1);
    describeCard(isFielded);
}

void TroopCell::describeCard(bool isMarked) {
    // A card without data gives an empty name and a fight value of 0.
    const CardRecord record = card_->data().value_or(CardRecord{});
    find<engine::Label>("label_role_name")->setText(record.name);
    find<engine::Label>("label_fight_point")->setText(std::to_string(record.fight.value_or(0)));
    find("mark")->setVisible(isMarked);
}

YongBingCard::YongBingCard() {
    // Keeps the width but raises the height to the plate's top edge.
    setSize({width(), add(csh::createNormal("res/ncsui/YongBingPlate.json"))->bounds().top()});
    find<ui::Image>("mark")->setImage("lineup/hired.png");
}

void YongBingCard::resetData(const EmploySnap& offer, bool isHired) {
    // The snapshot built from the offer supplies the card's data.
    card().resetData(Constant::TYPETAB::SOLDIER, offer.tempID, 1, CardSnap::of(offer));
    describeCard(isHired);
    find<engine::Label>("plate/name")->setText(offer.name);
    find<engine::Label>("plate/gold")->setText(std::to_string(hirePrice(offer)));
}

}  // namespace salient
