#pragma once

#include <array>

#include "client/Com/Listeners.h"
#include "client/Global/CardRows.h"
#include "client/Widget/Older/GoodsCard1.h"
#include "client/Widget/Popup/CoverLayerManager.h"

namespace salient {

/// The older panel that raises a troop card by an advance stage. It knows the first five.
class AdvancedMain : public Node {
public:
    explicit AdvancedMain(Id soldierID);

    void update();

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    void initCard(int side, const CardData& card, int jieDuan);
    void initBottom(const CardData& card);
    void network_request();
    void jinjieOkLayer();

    Id cardID_;
    bool isShort_ = false;  ///< Of a material for the next stage.
    std::array<GoodsCard1*, 2> materials_{};
    Listeners listeners_;
};

/// Holds that panel over the dimmed scene. Only the panel's button closes it.
class Advanced : public CoverLayer {
public:
    explicit Advanced(Id soldierID);

private:
    void close();

    Ref<Node> panel_;
};

}  // namespace salient
