#pragma once

#include "client/Com/Engine.h"
#include "engine/Render/ClippingNode.h"

namespace salient {

/// A dark veil, larger than any screen and centred on its position, with a round hole. It takes no touches.
class CircleCoverLayer : public engine::ClippingNode {
public:
    explicit CircleCoverLayer(Size hole = {100, 100});

    /// The hole is the largest disc that fits; an empty size closes it.
    void setHoleSize(Size size);
    void setPos(Vec2 middle);

private:
    Node* hole_;
    Node* rim_;
};

}  // namespace salient
