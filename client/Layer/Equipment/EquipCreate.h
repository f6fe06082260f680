#pragma once

#include <functional>

#include "client/Com/Routes/Equipment.h"
#include "client/Layer/Equipment/WarehousDetail.h"
#include "client/Layer/Equipment/WarehouseGrid.h"
#include "client/Widget/TabBar.h"

namespace salient {

/// Everything that the recipes make, in three tabs, beside the product that is chosen. It covers the screen in a
/// `HostingWindow`, and takes over the top bar's back button.
class EquipCreate : public Node {
public:
    explicit EquipCreate(ComposePage page);

    /// What the back button does.
    void setOnCloseTap(std::function<void()> callback) { onClose_ = std::move(callback); }

    static std::vector<WarehouseRow> rowsOf(ComposePage page);

private:
    void show(ComposePage page);
    void refresh();

    Ref<Node> root_;
    Ref<TabBar> bar_;
    Ref<WarehousDetail> detail_;
    Ref<WarehouseGrid> grid_;
    std::function<void()> onClose_;
};

}  // namespace salient
