/*
 * Plays the army's part of a victory. `addCards` lays out the line-up and notes which cards gained
 * a level. `showArmyInfo` then raises a card and fills the sheet, and for a level-up the end of
 * the celebration leads through `showNextLevelUp` to the next card. After the last one, or at once
 * if there was none, `finish` calls `done_` and empties it. That empty `done_` is also what allows
 * the player to pick cards.
 */
#include "client/Layer/Result/ArmyGainPanel.h"

#include <algorithm>
#include <cmath>

#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/Result/TroopGainSheet.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr std::size_t kCardsOnMap = 6;
constexpr float kCardPitch = 103;
/// What the strip has room for. A large army stands closer.
constexpr float kStripWidth = 834;
constexpr float kCardLift = 26;
constexpr float kTapSlack = 5;
constexpr float kFadeSeconds = 0.3f;
constexpr float kLiftSeconds = 0.1f;
constexpr float kSlideSeconds = 0.4f;
constexpr Vec2 kSlide{-600, 0};
constexpr int kGlowTag = 1;

std::vector<Id> armyShown() {
    std::vector<Id> army;
    for (const FormationGridSnap& slot : PlayerInfo::state.formationGridSnapList) {
        // Slots whose soldier has no data are left out, so the row has no gaps.
        if (DataManager::getDataBySoldierID(slot.soldierID)) army.push_back(slot.soldierID);
    }
    // The tactical map shows only the first six.
    if (runState.GAME_MAP_TYPE == MapType::TacticalMap && army.size() > kCardsOnMap) army.resize(kCardsOnMap);
    return army;
}

void markLevelUp(CardManager& card) {
    // The glow's tag marks a card as done, so calling this again adds no second glow.
    if (card.tryChild(kGlowTag)) return;
    auto* glow = card.add(std::make_unique<engine::Skeleton>("res/ui_animation/card_levelup.json"), 1, kGlowTag);
    glow->setAnimation("animation");
    glow->addAnimation("idle", true);
}

void lift(Node& card, float wait, float height) {
    // Stops an earlier lift first, so the latest target height wins. Only y is ever animated,
    // which is why the current x can serve as the target.
    card.stopAllActions();
    card.run(act::sequence({act::delay(wait), act::moveTo(kLiftSeconds, {card.x(), height})}));
}

}  // namespace

bool ArmyGainPanel::hasArmy() {
    return !armyShown().empty();
}

// Keeps a reference to `growth`, which must outlive the panel. The army must not be empty, as the
// first card is shown right away; `hasArmy` answers that beforehand.
ArmyGainPanel::ArmyGainPanel(const Growth& growth, std::function<void()> done)
    : growth_(growth), done_(std::move(done)) {
    Node* root = add(csh::createNormal("res/ncsui/fightEndArmyLayer.json"));
    root->setOpacity(0);
    root->run(act::fadeIn(kFadeSeconds));
    sheet_ = find("container")->emplace<TroopGainSheet>(find("armyInfoBg")->detach());
    listenToTouches({.ended = [this](const Touch&) { quickShowArmy(); }});
    addCards();

    const bool hasLevelUps = !cardLvTable_.empty();
    // Starts with the first card that gained a level. If there is none, the first card of all is
    // shown without a celebration.
    showArmyInfo(hasLevelUps ? cardLvTable_.front() : cardTable_.front(), hasLevelUps);
}

void ArmyGainPanel::addCards() {
    const std::vector<Id> army = armyShown();
    // Six cards stand 103 apart; ten would need more than 834, so they stand 83.4 apart.
    const float pitch = std::min(kCardPitch, kStripWidth / static_cast<float>(army.size()));
    // Centres the row on 0: six cards run from -257.5 to 257.5.
    float x = -pitch * static_cast<float>(army.size() - 1) / 2;
    for (Id soldierID : army) {
        auto* card = find("cards")->emplace<CardManager>(MINICARD_TYPE);
        card->resetData(Constant::TYPETAB::SOLDIER, soldierID, 1);
        // `exchange` gives the card the old x and moves x on for the next one.
        card->setX(std::exchange(x, x + pitch));
        listenForTaps(card);
        cardTable_.push_back(card);
        if (growth_.of(soldierID).levelUp) cardLvTable_.push_back(card);
    }
}

void ArmyGainPanel::listenForTaps(CardManager* card) {
    card->listenToTouches({.began = [card](const Touch& touch) { return card->hitTest(touch.location); },
                           .ended =
                               [this, card](const Touch& touch) {
                                   const Vec2 travel = touch.travel();
                                   // A finger may drift up to 5 on either axis: a travel of (4,
                                   // -5) is a tap, (6, 0) is not.
                                   const bool isTap = std::max(std::abs(travel.x), std::abs(travel.y)) <= kTapSlack;
                                   // Ignored until the level-ups are over, and on the card that is
                                   // already up.
                                   if (isTap && !done_ && card != raised_) showArmyInfo(card, false);
                               }});
}

void ArmyGainPanel::showArmyInfo(CardManager* card, bool withLevelUp) {
    if (raised_) lift(*raised_, 0, 0);
    raised_ = card;
    lift(*card, kLiftSeconds, kCardLift);
    sheet_->stopAllActions();
    // Waits for both moves, 0.1 seconds down for the old card and 0.1 up for the new one, before
    // the sheet changes.
    sheet_->delay(2 * kLiftSeconds, [this, card, withLevelUp] {
        // Brings the sheet back from where the slide in `showNextLevelUp` left it.
        sheet_->setPosition({});
        sheet_->show(DataManager::getDataBySoldierID(card->soldierID()).value(), growth_.of(card->soldierID()));
        // Also reached when the player picks a card later; `finish` then does nothing.
        if (!withLevelUp) return finish();
        markLevelUp(*card);
        sheet_->celebrate([this] { showNextLevelUp(); });
    });
}

void ArmyGainPanel::showNextLevelUp() {
    // Counts up first, since the card at the old index has just been celebrated.
    if (++showCardIndex_ >= cardLvTable_.size()) return finish();
    sheet_->run(act::sequence({act::delay(kLiftSeconds), act::moveBy(kSlideSeconds, kSlide),
                               act::call([this] { showArmyInfo(cardLvTable_[showCardIndex_], true); })}));
}

void ArmyGainPanel::quickShowArmy() {
    // Nothing to skip without level-ups or when the last one is already showing.
    if (showCardIndex_ + 1 >= cardLvTable_.size()) return;
    // With three level-ups the index becomes 2, so the end of that celebration counts to 3 and
    // finishes.
    showCardIndex_ = cardLvTable_.size() - 1;
    sheet_->clearFigure();
    showArmyInfo(cardLvTable_.back(), true);
    // The cards that were skipped get their glow too.
    for (CardManager* card : cardLvTable_) markLevelUp(*card);
}

void ArmyGainPanel::finish() {
    // Empties `done_` before the call, so it runs at most once even if the callback leads back
    // here. The local copy keeps the function alive while it runs.
    if (const auto done = std::exchange(done_, nullptr)) done();
}

}  // namespace salient
