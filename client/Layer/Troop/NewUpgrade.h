#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Id.h"
#include "common/Data/Row.h"
#include "engine/UI/Button.h"

namespace salient {

struct CardData;
class CardManager;
class SkeletonPlayer;

/// The popup that advances a troop card by one stage, which raises the cap of its level. It shows the card at both
/// stages, and the materials and coins that the step takes. The server says no when something is short.
class NewUpgrade : public Node {
public:
    NewUpgrade();

    void update(Id soldierID);
    /// The tutorial's target.
    ui::Button* btn_confirm() const { return confirm_.get(); }

private:
    void redraw();
    void unlock();
    void showStage(int side, const CardData& card, int jieDuan, bool isTop);
    void showPrice(const Row& stage, bool isTop);
    void advance();
    void celebrate();

    Id id_;
    bool saftLock_ = false;  ///< From a tap until its reply has been shown. Nothing is redrawn meanwhile.
    Ref<ui::Button> confirm_;
    Ref<SkeletonPlayer> arrow_;
    std::array<Ref<CardManager>, 2> materials_;
};

}  // namespace salient
