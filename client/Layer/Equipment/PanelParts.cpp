/*
 * Holds the drawing steps that the equipment panels share: the card of a piece, a row of an
 * attribute and the state of a button. They keep nothing between calls and work on the nodes they
 * are given.
 */
#include "client/Layer/Equipment/PanelParts.h"

#include "client/Widget/Card/CardManager.h"
#include "client/Widget/MainButton.h"

namespace salient::EquipmentPanel {
namespace {

constexpr MainButton::CaptionColors kCaptionColors{{83, 131, 11}, {111, 111, 111}};

}  // namespace

void showCard(engine::Node& frame, const GoodsSnap& piece) {
    frame.removeAllChildren();
    auto* card = frame.emplace<CardManager>(GOODSCARD_TYPE);
    card->setPosition(frame.size().center());
    card->resetData(Constant::TYPETAB::GOODS, piece.goodsTempID, piece.goodsCount, CardSnap::of(piece));
    card->hideNum();
    card->showClickTips();
}

void fillRow(engine::Node& row, std::string name, std::string value, std::string gain) {
    row.setVisible(true);
    row.child<engine::Label>("lab_name")->setText(std::move(name));
    row.child<engine::Label>("lab_val")->setText(std::move(value));
    row.child("arrow")->setVisible(!gain.empty());
    // Moved last, since the arrow above still has to test whether the gain is empty.
    row.child<engine::Label>("lab_up")->setText(std::move(gain));
}

void setUsable(engine::ui::Button& button, bool usable) {
    // The present caption is passed in again, so the wording stays as it is.
    MainButton::setUsable(button, button.caption(), usable, kCaptionColors);
}

}  // namespace salient::EquipmentPanel
