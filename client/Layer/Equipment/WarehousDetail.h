#pragma once

#include "client/Layer/Equipment/WarehouseItem.h"
#include "client/Widget/Card/CardManager.h"

namespace salient {

/// The panel that tells of the item chosen in the warehouse, and looks at it, uses it or sells it. In the compose
/// browser it leads to the item's recipe.
class WarehousDetail : public Node {
public:
    enum class Mode { Warehouse, Compose };

    explicit WarehousDetail(Mode mode = Mode::Warehouse);

    /// An empty cell hides the panel.
    void resetData(const WarehouseItem& item);

private:
    void look();
    void use();
    void askHowMany();
    void askAndSell(const WarehouseItem& item, int count);
    void compose();

    WarehouseItem item_;
    Ref<Node> root_;
    Ref<CardManager> card_;
};

}  // namespace salient
