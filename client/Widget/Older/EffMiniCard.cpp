/*
 * Wraps a hidden card together with a skeleton animation that turns it over. `playAction` starts
 * the animation after a delay, and its "effect" event with the text "show" calls `ShowCard`, which
 * shows the card and hides the animation. A caller may also use `ShowCard` directly.
 */
#include "client/Widget/Older/EffMiniCard.h"

#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

/// By variant, from 1.
constexpr std::string_view kTurnAnimations[] = {"wen_t", "wen_y", "wen_j"};

}  // namespace

EffMiniCard::EffMiniCard(MiniCardDesc desc) {
    // Position and scale move from the description to this node; left in it, they would apply a
    // second time to the card inside.
    setPosition(std::exchange(desc.pos, {}));
    setScale(std::exchange(desc.scale, 1));
    hold(std::make_unique<MiniCard>(desc));
}

EffMiniCard::EffMiniCard(ItemCardDesc desc) {
    setPosition(std::exchange(desc.pos, {}));
    hold(std::make_unique<ItemCard>(desc));
}

void EffMiniCard::hold(std::unique_ptr<Node> card) {
    setCascadeOpacity(true);
    card_ = add(std::move(card));
    card_->setVisible(false);
    topCard_ = emplace<engine::Skeleton>("res/ui_animation/wen_card.json");
    topCard_->setVisible(false);
    topCard_->listen(this, [this](const engine::SkeletonEvent& event) {
        if (event.name == "effect" && event.text == "show") ShowCard();
    });
}

void EffMiniCard::addData(bool isRunaway, bool isFragment, bool isTroop) {
    if (auto* reward = dynamic_cast<ItemCard*>(card_.get())) return reward->addData(isRunaway, isFragment);
    miniCard()->addData(isRunaway, isFragment, isTroop);
}

void EffMiniCard::playAction(float delay, Variant variant) {
    Node::delay(delay, [this, variant] {
        if (isShow_) return;
        // Variants count from 1 and the array from 0: `Gold` is 3 and takes index 2, "wen_j".
        topCard_->setAnimation(kTurnAnimations[static_cast<int>(variant) - 1]);
        topCard_->setVisible(true);
    });
}

void EffMiniCard::ShowCard() {
    isShow_ = true;
    card_->setVisible(true);
    delay(0, [this] { topCard_->setVisible(false); });
}

}  // namespace salient
