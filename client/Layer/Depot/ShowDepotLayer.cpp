/*
 * Plays a draw as a timed chain, each stage starting the next. update() stores the draw, makes a
 * fresh stage and schedules one flight per entry; the flight's animation event lands the card, and
 * the last landing schedules finish(), which shows the buttons and begins the presentations. The
 * stage carries the chest, the flyers, the cards and the pending delays, so removing it in clear()
 * ends a reveal at whatever point it has reached. Drawing again goes through the station and comes
 * back to update() with the reply.
 */
#include "client/Layer/Depot/ShowDepotLayer.h"

#include <algorithm>

#include "client/Com/SoundEffects.h"
#include "client/Layer/Depot/DepotLayer.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Particle/ParticleSystem.h"

namespace salient {
namespace {

constexpr Color kBlack{0, 0, 0, 200};
constexpr const char* kSkeleton = "res/ui_animation/chouka01.json";
constexpr const char* kSound = "res/sound/chouka.mp3";

/// In the panel space.
constexpr Vec2 kChestPlace{480, 500};
/// On the screen.
constexpr Vec2 kSinglePlace{480, 320};
constexpr Vec2 kFirstOfTen{240, 380};
constexpr int kCardsInRow = 5;
constexpr float kCardPitch = 120;
constexpr Vec2 kNameOffset{0, -46};
constexpr float kNameSize = 15;
constexpr float kNameWidth = 114;

constexpr float kFirstFlight = 0.3f;
constexpr float kFlightGap = 0.2f;
constexpr float kFlightSeconds = 0.5f;
constexpr float kTailScale = 0.5f;
constexpr float kPauseSeconds = 0.5f;

// Above the buttons, which the constructor adds at 1.
constexpr int kPresentationZ = 2001;

// The index counts from 0, five to a row, with rows going down. Index 7 of ten is column 2 of row
// 1: 240 + 2 * 120 = 480 and 380 - 120 = 260.
Vec2 landingPoint(int index, int times) {
    if (times == 1) return kSinglePlace;
    return kFirstOfTen + Vec2(index % kCardsInRow, -(index / kCardsInRow)) * kCardPitch;
}

}  // namespace

void showDrawnCard(Node& stage, const Award& award, Vec2 place) {
    auto* card = stage.emplace<CardManager>(GOODSCARD_TYPE);
    card->resetData(award);
    card->setPosition(place);
    card->showClickTips();
    auto* name = stage.add(Label::create(
        {.text = card->data() ? card->data()->name : "", .fontSize = kNameSize, .pos = place + kNameOffset}));
    // Shrinks a long name to fit below its card: a width of 152 gives 114 / 152 = 0.75. A short
    // one keeps its size, and the inner max avoids a division by zero for an empty name.
    name->setScale(std::min(1.0f, kNameWidth / std::max(1.0f, name->width())));
}

// `drawn` is the troop that came up and `got` is what the player receives for it. When that is of
// type SUIPIAN, its id and number go along, so that the presentation can show the exchange.
ShowCardArgs presentationOf(const DrawnThing& troop) {
    ShowCardArgs args{.id = troop.drawn.id};
    if (troop.got.type == Constant::TYPETAB::SUIPIAN) args.splitReplaceCard = {troop.got.id, troop.got.num};
    return args;
}

ShowDepotLayer::ShowDepotLayer(DepotLayer& station) : Veil(kBlack), station_(&station) {
    choice_ = add(csh::createNormal("res/ncsui/showDepotRewardCell.json"), 1);
    UIScale::place(choice_.get(), {UIScale::posCenter.x, 0});
    choice_->find<ui::Button>("btn_again")->onTap([this] { drawAgain(); });
    confirm_ = choice_->find<ui::Button>("btn_confirm");
    confirm_->onTap([this] {
        close();
        station_->showHelpLayer();
    });
}

const Node* ShowDepotLayer::presentedButton() const {
    return card_ ? card_->find(/*given*/ "closeBtn") : nullptr;
}

void ShowDepotLayer::update(Draw draw) {
    draw_ = std::move(draw);
    clear();
    setVisible(true);
    entries_ = draw_.things();

    // The buttons offer the same number of draws again, so the price is chosen by this draw's
    // count.
    const DrawPool& pool = station_->pool(draw_.type);
    const DrawPool::Price price = draw_.times == 1 ? pool.priceOfOne() : pool.priceOfTen();
    choice_->find<engine::Label>("lab_title")->setText(fmt::format("再买{}个", draw_.times));
    choice_->find<engine::Label>("lab_num")->setText(price.amount);
    choice_->find<ui::Image>("img")->setImage(price.icon);

    stage_ = emplace<Node>();
    openChest();
    for (int i = 0; i < std::ssize(entries_); ++i) {
        // The flights overlap: they start 0.2 seconds apart and take 0.5 each. The first of ten
        // starts at 0.3 seconds and the last at 0.3 + 9 * 0.2 = 2.1.
        stage_->delay(kFirstFlight + static_cast<float>(i) * kFlightGap, [this, i] { fly(i); });
    }
    se::PlayEffect(kSound);
}

void ShowDepotLayer::openChest() {
    auto* chest = stage_->emplace<SkeletonPlayer>(kSkeleton);
    chest->setPosition(UIScale::changePositionScale(kChestPlace));
    chest->setAnimation(fmt::format("box{}", draw_.type));
    chest->addAnimation(fmt::format("box{}_idle", draw_.type), true);
}

void ShowDepotLayer::fly(int index) {
    auto* flyer = stage_->emplace<SkeletonPlayer>(kSkeleton);
    flyer->setPosition(UIScale::changePositionScale(kChestPlace));
    auto* tail = flyer->emplace<engine::ParticleSystem>("res/particle/chouka/tail.plist");
    tail->setScale(kTailScale);
    // The landing follows the "show" event of the animation and not the end of the move, so the
    // two have to agree in length. The tail goes first, then the card appears at the same point
    // that the flyer is heading for.
    flyer->addEventHandler("show", [this, index, flyer, tail = Ref<Node>(tail)] {
        if (tail) tail->removeFromParent();
        land(index, *flyer);
    });
    flyer->run(act::moveTo(kFlightSeconds, landingPoint(index, draw_.times)));
    flyer->Play("card");
}

void ShowDepotLayer::land(int index, SkeletonPlayer& flyer) {
    flyer.emplace<engine::ParticleSystem>("res/particle/chouka/blast.plist")->removeWhenDone();

    showDrawnCard(*stage_, entries_[index].got, landingPoint(index, draw_.times));
    // Counts landings instead of looking at the index, so the order in which they arrive doesn't
    // matter.
    if (++count_ == std::ssize(entries_)) stage_->delay(kPauseSeconds, [this] { finish(); });
}

void ShowDepotLayer::finish() {
    choice_->setVisible(true);
    waitForReader(*this);
    presentNext();
    station_->showHelpLayer();
}

// Walks on from where the last call stopped and returns at the next troop, whose close tap calls
// this again. It goes by `drawn`, so a troop that was exchanged is presented too. `card_` is
// emptied first, which makes presentedButton() give null once the entries run out.
void ShowDepotLayer::presentNext() {
    card_ = {};
    while (presented_ < entries_.size()) {
        const DrawnThing& entry = entries_[presented_++];
        if (entry.drawn.type != Constant::TYPETAB::SOLDIER) continue;
        card_ = add(std::make_unique<ShowCard>(presentationOf(entry)), kPresentationZ);
        card_->setOnCloseTap(this, [this] { presentNext(); });
        return;
    }
}

// Keeps `draw_`, from which drawAgain() still reads the type and the count afterwards.
void ShowDepotLayer::clear() {
    if (stage_) stage_->removeFromParent();
    choice_->setVisible(false);
    count_ = 0;
    presented_ = 0;
}

void ShowDepotLayer::drawAgain() {
    clear();
    // Only a reply that brings something keeps the reveal open: the buttons are gone by now.
    station_->recruit(draw_.type, draw_.times, [self = Ref(this)](std::optional<Draw> drawn) {
        // The reply may come after the layer has gone, hence the check of `self`.
        if (self) drawn ? self->update(std::move(*drawn)) : self->close();
    });
    station_->showHelpLayer();
}

void ShowDepotLayer::close() {
    clear();
    setVisible(false);
}

}  // namespace salient
