#pragma once

#include "client/Com/Engine.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// The side of the equipment popup that tells what a piece is. Its popup wires the buttons.
class EquipmentInfo : public Node {
public:
    explicit EquipmentInfo(const GoodsSnap& piece);

    void update(const GoodsSnap& piece);

private:
    Ref<Node> root_;
};

}  // namespace salient
