#pragma once

#include <array>
#include <optional>

#include "client/Layer/Legacy/Equipment/EquipmentSidePanel.h"
#include "client/Widget/Older/MiniCard.h"
#include "common/Stats/DyProperty.h"

namespace salient {

/// The star-up panel: stones or diamonds bring a piece closer to its next star.
class EquipmentRise : public EquipmentSidePanel {
public:
    EquipmentRise(Vec2 pos, const GoodsSnap& piece);

    void EquipmentFull_call(const GoodsSnap& piece) override;
    void updateCosts() override;

private:
    void resetData();
    void createPropertyUI(int star);
    void showGain(const DyProperty& before, const DyProperty& now);
    void rise(int way);
    void drawButtons();

    MiniCard* stones_;
    MiniCard* diamonds_;
    std::optional<DyProperty> shown_;  ///< At the last redraw.
    bool isFull_ = false;
    std::array<bool, 2> isWaiting_{};  ///< For the reply to a normal or a premium star-up.
};

}  // namespace salient
