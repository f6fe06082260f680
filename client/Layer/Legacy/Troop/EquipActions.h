#pragma once

#include "client/Widget/Overlay.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// The small popup of a piece that a troop card wears: it shows the piece, or has it taken off. A touch outside closes
/// it, and goes on to what lies there.
class EquipActions : public Node {
public:
    explicit EquipActions(const GoodsSnap& piece);
};

}  // namespace salient
