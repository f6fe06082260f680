#pragma once

#include <vector>

#include "client/Layer/Depot/Draw.h"
#include "client/Layer/Depot/DrawPool.h"
#include "common/Protocol/Mall.h"
#include "engine/Render/ColorLayer.h"

namespace salient {

class EffMiniCard;

/// The older recruit shop: the supply station's three pools side by side, and the cards that a draw deals.
class ShopLayer : public engine::ColorLayer {
public:
    ShopLayer();

private:
    void setTimes(const GetExtractCardRequest::Reply& reply);
    void tick();
    void updateAll();
    void showPool(const DrawPool& pool) const;

    void recruit(int type, int times, int lockingDiamonds);
    void lockButtons(bool locked) const;

    void showCards(const Draw& draw);
    void deal(const DrawnThing& thing, Vec2 place, float turnsAfter);
    void turnAll();
    void putAway();

    std::vector<DrawPool> pools_;  ///< By `cardType`, from 1.
    int maxCount_ = 0;             ///< The first pool's free draws a day.
    bool knowsTimes_ = false;

    Ref<Node> panel_;
    Ref<Node> cover_;  ///< While cards are on show, and until they have been put away.
    std::vector<Ref<EffMiniCard>> cards_;
};

}  // namespace salient
