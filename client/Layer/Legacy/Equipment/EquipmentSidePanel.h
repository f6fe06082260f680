#pragma once

#include <string_view>

#include "client/Com/Engine.h"
#include "common/Protocol/GoodsRecords.h"
#include "engine/UI/Button.h"

namespace salient {

/// A panel that the older equipment popup opens beside itself. It asks the server for changes of the piece, and shows
/// them when the popup passes the new record on.
class EquipmentSidePanel : public Layer {
public:
    /// The frame, which the popup moves.
    Node* view() const { return view_.get(); }

    virtual void EquipmentFull_call(const GoodsSnap& piece) = 0;
    /// What the player owns has changed, but not the piece.
    virtual void updateCosts() {}

protected:
    EquipmentSidePanel(std::string_view layout, Vec2 pos, const GoodsSnap& piece);

    const GoodsSnap& snap() const { return snap_; }
    void setSnap(const GoodsSnap& piece) { snap_ = piece; }

    /// Switches a button's touch, and shows it grey while that is off.
    static void setReacting(ui::Button& button, bool reacting, std::string_view image);

private:
    GoodsSnap snap_;
    Ref<Node> view_;
};

}  // namespace salient
