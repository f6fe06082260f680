#pragma once

#include <array>

#include "client/Com/Engine.h"
#include "engine/Render/Sprite.h"

namespace salient {

/// Three stars in an arch, full from the left. Its position is the middle one's.
class StarCount : public Node {
public:
    explicit StarCount(int stars = 0);

    void setStar(int stars);
    void setStarVisible(bool visible);

private:
    std::array<engine::Sprite*, 3> stars_{};
};

}  // namespace salient
