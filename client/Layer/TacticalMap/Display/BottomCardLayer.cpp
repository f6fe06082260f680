/*
 * Builds the row once, in the constructor, from the formation and then the hired unit. Each unit
 * gets a slot that ties its data to a card and two bars, and the later updates find these by the
 * slot's place in the list. The bars are children of the layer, not of the card, so they stay at
 * the resting place while the card moves. The death marker and the healing text hang on the card
 * and move with it.
 */
#include "client/Layer/TacticalMap/Display/BottomCardLayer.h"

#include <fmt/format.h>

#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Roles/SkillCDBar.h"
#include "client/Widget/Bar/ProgressBar.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"

namespace salient {
namespace {

/// From the screen's lower left corner.
constexpr Vec2 kBasePoint{0, 58};
constexpr float kPitch = 100;
constexpr float kFirstCardX = 75;
/// From where a card rests.
constexpr Vec2 kWaitingOffset{0, -100};
constexpr Vec2 kHpBarOffset{0, -42};
constexpr Vec2 kPipsOffset{0, -52};
constexpr int kBarZ = 100;

constexpr std::string_view kDeathMarker = "dieBack";
constexpr int kMarkerZ = 101;
constexpr float kHealSeconds = 1.2f;

// A unit without data is left out and those after it close up, so a slot number is not a place in
// the formation.
std::vector<CardData> lineUp() {
    std::vector<CardData> units;
    const auto enlist = [&](std::optional<CardData> unit) {
        if (unit) units.push_back(std::move(*unit));
    };
    for (const auto& entry : Tool::getFormationOnMap()) enlist(DataManager::getDataBySoldierID(entry.soldierID));
    if (const auto& hired = PlayerInfo::state.emPloy) {
        enlist(DataManager::getDataBySoldierID(hired->snap.soldierID, {&hired->snap, 1}));
    }
    return units;
}

std::unique_ptr<Node> createDieIndext() {
    auto frame = Sprite::create({.img = "card/buduizhehei.png", .sc9 = true, .size = {{100, 100}}, .scale = 0.9f});
    frame->setName(std::string(kDeathMarker));
    frame->add(Sprite::create({.img = "zhanshu/siwang.png", .pos = frame->size().center()}));
    return frame;
}

}  // namespace

BottomCardLayer::BottomCardLayer() : cardPos_(VisibleRect::leftBottom() + kBasePoint) {
    setCascadeOpacity(true);
    for (CardData& unit : lineUp()) addCard(std::move(unit));
}

// count() is read before the slot is stored, so it gives the cards already there: the third card
// sees 2, rests 75 + 2 * 100 = 275 to the right of the base point and is named "btn3".
void BottomCardLayer::addCard(CardData data) {
    const Vec2 rest = cardPos_ + Vec2{kFirstCardX + kPitch * static_cast<float>(count()), 0};
    auto* card = emplace<CardManager>(MINICARD_TYPE);
    card->resetData(Constant::TYPETAB::SOLDIER, data.serverData.soldierID, 1, CardSnap::of(data.serverData));
    card->hideClick();
    card->hideAttack();
    card->hideName();
    card->setName(fmt::format("btn{}", count() + 1));
    card->setPosition(rest + kWaitingOffset);
    // Its badges would peep over the screen's edge.
    card->setVisible(false);

    auto* hpBar = emplace<ProgressBar>(
        ProgressBarDesc{.img = "progressbar/tiao.png",
                        .size = {80, 7},
                        .pos = rest + kHpBarOffset,
                        .name = "card_prog",
                        .bmg = {{.img = "progressbar/di02.png", .size = {{84, 11}}, .pos = {{40, 3.5f}}}}});
    hpBar->setZ(kBarZ);
    auto* cdBar = add(std::make_unique<SkillCDBar>(), kBarZ);
    cdBar->setPosition(rest + kPipsOffset);
    slots_.push_back({std::move(data), card, hpBar, cdBar});
}

CardManager& BottomCardLayer::btn(int slot) const {
    return *at(slot).card;
}

void BottomCardLayer::nameOnly(int namedSlot) {
    for (int slot = 1; slot <= count(); ++slot) {
        if (slot == namedSlot) {
            btn(slot).showName();
        } else {
            btn(slot).hideName();
        }
    }
}

// Surplus shares are ignored, and slots without one keep their value. The bar counts in percent,
// so 0.5 becomes 50.
void BottomCardLayer::updateHp(std::span<const double> shares) {
    for (std::size_t i = 0; i < std::min(shares.size(), slots_.size()); ++i) slots_[i].hpBar->setP(shares[i] * 100);
}

void BottomCardLayer::updateSkillBar(std::span<const double> shares) {
    for (std::size_t i = 0; i < std::min(shares.size(), slots_.size()); ++i)
        slots_[i].cdBar->updateByPercent(shares[i]);
}

void BottomCardLayer::updateDie(int slot) {
    // The marker is looked up by its name, so repeated calls add only one.
    if (slot >= 1 && slot <= count() && !btn(slot).tryChild(kDeathMarker)) btn(slot).add(createDieIndext(), kMarkerZ);
}

void BottomCardLayer::playEff(int healedSlot, int senderSlot) {
    const int opacityBefore = opacity();
    // The layer's opacity cascades to the label, so a faded bar must turn opaque for the healing
    // to be seen. The old value returns when the label goes.
    setOpacity(255);
    const Ref<Node> label =
        btn(healedSlot).add(Label::create({.text = "  HP+  ", .fontSize = 30, .color = COLOR_GREEN}), kMarkerZ);
    label->run(act::moveBy(0.6f, {0, 100}));

    CardManager& sender = btn(senderSlot);
    // scaleX() is read while the sequence is built, before the card grows, so the card ends at the
    // scale it had at the call.
    sender.run(act::sequence({act::scaleBy(0.1f, 1.2f), act::scaleTo(0.1f, sender.scaleX()).eased(Ease::BounceOut)}));
    delay(kHealSeconds, [this, label, opacityBefore] {
        label->removeFromParent();
        setOpacity(opacityBefore);
    });
}

}  // namespace salient
