#pragma once

#include "client/Com/Listeners.h"
#include "client/Layer/Equipment/WarehousDetail.h"
#include "client/Layer/Equipment/WarehouseGrid.h"

namespace salient {

/// The bag by tabs, together with what the cards outside the line-up wear, beside the item that is chosen.
class WarehousMain1 : public Node {
public:
    enum class Tab { All = 1, Equipment, Props, Materials, Other };

    WarehousMain1();

    /// The rows of a tab, as the player's state stands.
    static std::vector<WarehouseRow> rowsOf(Tab tab);

protected:
    void onEnter() override;
    void onEnterTransitionFinish() override;
    void onExit() override { listeners_.clear(); }

private:
    void show(Tab tab);
    void refresh();
    void showEmptyHint();
    void offerQuickSale();

    Tab tab_ = Tab::All;
    Ref<Node> root_;
    Ref<WarehousDetail> detail_;
    Ref<WarehouseGrid> grid_;
    Listeners listeners_;
};

}  // namespace salient
