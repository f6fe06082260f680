// The map display's cards, by which the player chooses his unit.

#include "base/Error.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/HelpLogic.h"
#include "client/Layer/TacticalMap/Display/TybeChangeLayer.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"
#include "client/Widget/Card/CardManager.h"

namespace salient {
namespace {

/// The cards' spacing, about a card's middle.
constexpr Rect kCardArea{-50, -50, 100, 100};
constexpr float kTrayMargin = 10;
constexpr float kCardTapSlack = 5;
constexpr int kCardMoveAction = 1;
constexpr float kIntroGapSeconds = 0.3f;
constexpr float kIntroSlideSeconds = 0.4f;
constexpr float kIntroRestSeconds = 0.5f;
constexpr float kIntroRaise = 15;
constexpr float kRaise = 12;
constexpr float kRaiseSeconds = 0.1f;

// The tag lets a new move replace the one before it without touching the card's other actions.
// Heights are absolute, so a card caught halfway still ends at the right place.
void moveCard(Node& card, float height, float seconds, float wait = 0) {
    card.stopAction(kCardMoveAction);
    card.run(
        act::sequence({act::delay(wait), act::show(), act::moveTo(seconds, {card.x(), height}).eased(Ease::BackOut)}),
        kCardMoveAction);
}

}  // namespace

Node& TybeChangeLayer::card(int slot) const {
    return bmCard_->btn(slot);
}

void TybeChangeLayer::createUICard() {
    if (bmCard_) bmCard_->removeFromParent();
    bmCard_ = bars_->emplace<BottomCardLayer>();
    // createHero() makes the last slot the active one, which needs at least one card.
    base::require(bmCard_->count() > 0, "the line-up is empty");
    Node* tray = frame_->find("cardTray");
    // Four cards give 4 * 100 + 2 * 10 = 420.
    tray->setSize({kCardArea.size.width * static_cast<float>(bmCard_->count()) + 2 * kTrayMargin, tray->height()});
    // Cards made while the black strips are up must stay hidden like the top bar.
    bmCard_->setVisible(mapTopUi_->isVisible());
}

void TybeChangeLayer::createHero() {
    // Without this, change() would take a slot that was active before for unchanged and skip the
    // new unit.
    touchIndext_ = 0;
    for (int slot = 1; slot <= bmCard_->count(); ++slot) {
        map_.lineUp().addHero(bmCard_->carData(slot));
        listenToCard(slot);
    }
    change(bmCard_->count(), true);
}

void TybeChangeLayer::listenToCard(int slot) {
    const auto isOnCard = [this, slot](const Touch& touch) {
        return card(slot).isShown() && kCardArea.contains(card(slot).toLocal(touch.location));
    };
    const auto tapped = [this, slot, isOnCard](const Touch& touch) {
        // Only vertical travel counts against a tap: a finger may slide sideways as long as it is
        // released on the card, but 6 up or down is too far.
        if (mapState.GAME_AOTU_PLAY || !isOnCard(touch) || std::abs(touch.travel().y) > kCardTapSlack) return;
        if (mapState.PLAY_ACTION == MapPhase::PLAY_PLAYMOVE && !map_.loop().isBusy()) {
            change(slot);
        } else {
            // While a round is being played, a tap on any card halts the unit instead of
            // switching.
            callStop();
        }
    };
    card(slot).listenToTouches(
        {.swallow = true,
         .began = [isOnCard](const Touch& touch) { return !guideState.HELP_LOCK_MAP && isOnCard(touch); },
         .ended = tapped});
}

void TybeChangeLayer::runFristCard() {
    const int count = bmCard_->count();
    for (int slot = 1; slot <= count; ++slot) {
        moveCard(card(slot), bmCard_->cardPos().y + (slot == 1 ? kIntroRaise : 0), kIntroSlideSeconds,
                 kIntroGapSeconds * static_cast<float>(slot - 1));
    }
    // With four cards the last one starts at 0.9 seconds and lands at 1.3; the switch follows at
    // 0.3 * 3 + 0.5 = 1.4, once all have arrived.
    bmCard_->delay(kIntroGapSeconds * static_cast<float>(count - 1) + kIntroRestSeconds, [this] {
        // After a battle the player may be on the move by now, or the first unit dead.
        if (!map_.loop().isBusy()) change(1, true);
        // The intro has raised the first card. If another unit is active, all cards are set again
        // so that the raised one matches it.
        if (touchIndext_ != 1) runCardAction(touchIndext_);
    });
}

bool TybeChangeLayer::change(int slot, bool isFirst) {
    // A dead unit is refused here, so touchIndext_ keeps the slot it had. The guide is told all
    // the same, since its cue may ask for the unit that is active already.
    const bool isUnchanged = map_.lineUp().unit(slot).isDown() || slot == touchIndext_;
    if (!isUnchanged) makeActive(slot, isFirst);
    // The guide goes on to what the unit can reach.
    map_.guide().notice(MainMapLayer::Deed::ChoseUnit);
    return isUnchanged;
}

void TybeChangeLayer::makeActive(int slot, bool isFirst) {
    touchIndext_ = slot;
    map_.lineUp().ChangeHero(slot);
    bmCard_->nameOnly(slot);
    if (!isFirst) {
        runCardAction(slot);
        se::PlayEffect("res/sound/change_card.mp3");
    }
    // Runs after the cards have been renamed and moved, so that those of fallen units are marked
    // last.
    for (const Ref<ExpandNpc>& unit : map_.pieces().herolist) {
        if (unit->isDown()) bmCard_->updateDie(unit->changeIndext);
    }
}

// Sets every card, so the one raised before sinks without anyone remembering which it was. Slot 0
// raises none.
void TybeChangeLayer::runCardAction(int raisedSlot) {
    for (int slot = 1; slot <= bmCard_->count(); ++slot) {
        moveCard(card(slot), bmCard_->cardPos().y + (slot == raisedSlot ? kRaise : 0), kRaiseSeconds);
    }
}

}  // namespace salient
