#pragma once

#include "client/Layer/Legacy/Equipment/EquipmentSidePanel.h"

namespace salient {

/// The level-up panel: coins raise a piece by a level, or with luck by more.
class EquipmentRiseLv : public EquipmentSidePanel {
public:
    EquipmentRiseLv(Vec2 pos, const GoodsSnap& piece);

    void EquipmentFull_call(const GoodsSnap& piece) override;

private:
    void resetData();
    void rise();
    void drawButton();

    bool isLast_ = false;     ///< The piece has no further level.
    bool isWaiting_ = false;  ///< The button rests until the piece has changed or the request has failed.
};

}  // namespace salient
