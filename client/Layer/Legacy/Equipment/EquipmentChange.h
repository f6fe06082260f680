#pragma once

#include "client/Layer/Legacy/Equipment/EquipProperties.h"
#include "client/Layer/Legacy/Equipment/EquipmentSidePanel.h"
#include "client/Widget/Older/MiniCard.h"

namespace salient {

/// The refining panel: a blueprint draws the properties of a piece anew, but for those that are locked.
class EquipmentChange : public EquipmentSidePanel {
public:
    EquipmentChange(Vec2 pos, const GoodsSnap& piece);

    void EquipmentFull_call(const GoodsSnap& piece) override;
    void updateCosts() override { updateCard(); }

private:
    void updateProperty();
    void createOneProperty(int row, const PropertyEntry& entry);
    void updateCard();
    void drawPrice();
    void toggle(Node& tick, const RefinedProperty& property);
    bool isLocked(const RefinedProperty& property) const;
    void look();
    void network_request();

    MiniCard* card_;
    std::vector<RefinedProperty> locks_;
};

}  // namespace salient
