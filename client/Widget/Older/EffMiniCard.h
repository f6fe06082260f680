#pragma once

#include "client/Widget/Older/ItemCard.h"
#include "client/Widget/Older/MiniCard.h"

namespace engine {
class Skeleton;
}

namespace salient {

/// An older card that stays hidden until it is dealt and turned over. It stands at its description's `pos`.
class EffMiniCard : public Node {
public:
    /// The back of the card that turns over.
    enum class Variant { Bronze = 1, Silver = 2, Gold = 3 };

    /// A unit's card, to be filled through `miniCard`; a reward's card.
    explicit EffMiniCard(MiniCardDesc desc);
    explicit EffMiniCard(ItemCardDesc desc);

    /// Throws for a reward's card.
    MiniCard* miniCard() const { return card_->as<MiniCard>(); }
    /// That of the card inside.
    void addData(bool isRunaway, bool isFragment, bool isTroop = false);

    /// Turns it over after `delay` seconds, unless it has been revealed by then.
    void playAction(float delay, Variant variant = Variant::Bronze);
    /// Reveals it at once.
    void ShowCard();
    bool isShow() const { return isShow_; }
    /// 0 hides the card, and anything else shows it.
    void setOp(int opacity) { card_->setVisible(opacity != 0); }

    Rect localBounds() const override { return card_->bounds(); }

private:
    void hold(std::unique_ptr<Node> card);

    Ref<Node> card_;
    Ref<engine::Skeleton> topCard_;
    bool isShow_ = false;
};

}  // namespace salient
