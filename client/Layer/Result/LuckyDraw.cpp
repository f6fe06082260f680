/*
 * Lets the player turn one of several face-down cards and then shows what lay under the rest. The
 * constructor sets out a slot for each card, and a touch that ends on a cover leads to the pick.
 * Only then are the rewards dealt to the slots, so that the marked one lies wherever the player
 * chose. The chosen slot turns first, and its "show" event sets off the others.
 */
#include "client/Layer/Result/LuckyDraw.h"

#include "client/Com/SoundEffects.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr float kSlotPitch = 120;
constexpr float kSocketDrop = 2;
constexpr int kCoverZ = 5;
constexpr int kOpaque = 255;

/// It takes the slot's touches unseen, and in the end dims a card that was not won.
ui::Image* coverOf(const Node& slot) {
    return slot.find<ui::Image>("Image");
}

}  // namespace

// With cards A, B, C, of which B is marked, and slot 0 picked, A skips to slot 1, B goes to slot 0
// and C to slot 2. `picked` must be below the number of cards.
std::vector<std::optional<GuanKaRandomSnap>> dealLuckyCards(const std::vector<GuanKaRandomSnap>& cards,
                                                            std::size_t picked) {
    std::vector<std::optional<GuanKaRandomSnap>> faces(cards.size());
    std::size_t next = 0;
    for (const GuanKaRandomSnap& card : cards) {
        if (card.isRandomTarget) {
            // The first marked card keeps the slot; a further one is dropped.
            if (!faces[picked]) faces[picked] = card;
            continue;
        }
        if (next == picked) ++next;
        // Without a marked card the picked slot stays empty, and the last card finds no slot left.
        if (next < faces.size()) faces[next++] = card;
    }
    return faces;
}

LuckyDraw::LuckyDraw(std::vector<GuanKaRandomSnap> cards, Events events)
    : cards_(std::move(cards)), events_(std::move(events)) {
    add(csh::createNormal("res/ncsui/FightEndDraw.json"));
    // Centres the row on x = 0: three cards stand at -120, 0 and 120.
    const float first = -kSlotPitch * static_cast<float>(cards_.size() - 1) / 2;
    for (std::size_t i = 0; i < cards_.size(); ++i) addSlot(first + kSlotPitch * static_cast<float>(i));
}

Node* LuckyDraw::middleCard() const {
    return coverOf(*slots_[slots_.size() / 2]);
}

void LuckyDraw::addSlot(float x) {
    Node* row = find("slots");
    row->add(Sprite::create({.img = "jiesuan/wenhaopai_bg.png", .pos = {x, -kSocketDrop}}));
    auto* slot = row->emplace<SkeletonPlayer>("res/ui_animation/card_selection.json");
    slot->setX(x);
    slot->setAnimation("idle", true);
    slot->add(csh::createNormal("res/ncsui/FightEndEffCardTop.json"), kCoverZ);
    // The index is taken before the slot is appended, so it is the slot's own.
    coverOf(*slot)->onTouch([this, index = slots_.size()](ui::TouchPhase phase, const Touch&) {
        // Emptied before the call, and shared by all slots, so it is heard once for the whole
        // draw.
        if (const auto touched = std::exchange(events_.touched, nullptr)) touched();
        if (phase == ui::TouchPhase::Ended) pick(index);
    });
    slots_.push_back(slot);
}

void LuckyDraw::pick(std::size_t slot) {
    // Must come before any slot turns, since the "show" handlers read the faces.
    faces_ = dealLuckyCards(cards_, slot);
    // With all covers deaf, a second pick cannot follow.
    for (const Node* each : slots_) coverOf(*each)->setTouchEnabled(false);
    find("hint")->setVisible(false);
    se::PlayEffect("res/sound/get_daoju.mp3");
    turn(slot, "change_special", [this, slot] {
        coverOf(*slots_[slot])->setVisible(false);
        for (std::size_t other = 0; other < slots_.size(); ++other) {
            if (other == slot) continue;
            turn(other, "change_normal", [this, other] { coverOf(*slots_[other])->setOpacity(kOpaque); });
        }
    });
    // Told at once, while the cards are still turning.
    events_.picked();
}

void LuckyDraw::turn(std::size_t slot, std::string_view animation, std::function<void()> shown) {
    slots_[slot]->addEventHandler("show", [this, slot, shown = std::move(shown)] {
        // An empty face adds no card, yet `shown` still runs, so the other slots turn all the
        // same.
        if (const auto& face = faces_[slot]) {
            slots_[slot]
                ->add(Tool::createMaxMiniCard({Constant::TYPETAB{face->type}, face->ID, face->count}))
                ->showClickTips();
        }
        shown();
    });
    slots_[slot]->setAnimation(animation);
}

}  // namespace salient
