#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Id.h"
#include "engine/UI/Button.h"

namespace salient {

struct CardData;
class BaseRichText;
class SkeletonPlayer;

/// The popup that raises a troop card by one star, which the player knows as its military rank. It shows the price, and
/// what the next star adds: to the attributes, to the card's skill and in combination skills.
class NewUpStar : public Node {
public:
    NewUpStar();

    void update(Id soldierID);
    /// The tutorial's target.
    ui::Button* btn_confirm() const { return upBtn_.get(); }

private:
    void redraw();
    /// Ends a promotion, or an attempt at one.
    void settle();
    /// Answers whether the player can pay.
    bool showPrice(const CardData& card, bool isTop);
    void enableButton(bool enabled);
    void showAttributes(const CardData& card, bool isTop);
    void showSkill(const CardData& card, bool isTop);
    void showCombination(const CardData& card, bool isTop);

    void raise();

    Id id_;
    int starLv_ = 0;          ///< As it was drawn last.
    bool isRaising_ = false;  ///< From the tap until the new star has come down; nothing is redrawn meanwhile.
    Ref<ui::Button> upBtn_;
    Ref<SkeletonPlayer> stars_;
    Ref<BaseRichText> skillText_;
};

}  // namespace salient
