#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Id.h"
#include "engine/UI/Button.h"

namespace salient {

struct CardData;
class UpStarList;

/// The older popup that raises a troop card by one star. Beside the price and the attributes it lists the card's
/// combination skills, with what the next star adds to them.
class OldNewUpStar : public Node {
public:
    OldNewUpStar();

    void update(Id soldierID);
    ui::Button* btn_confirm() const { return confirm_.get(); }

private:
    void redraw();
    void showProperty(const CardData& card);
    void split(const CardData& card);
    void leftList(const CardData& card);
    void raise();
    void jinjieOkLayer();

    Id id_;
    bool saftLock_ = false;  ///< From a press until its success shows, or the request has failed.
    Ref<ui::Button> confirm_;
    Ref<UpStarList> skills_;
};

}  // namespace salient
