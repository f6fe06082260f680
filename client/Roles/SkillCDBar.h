#pragma once

#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// The whole part of a number, cut towards zero.
constexpr int getIntPart(double number) {
    return static_cast<int>(number);
}

/// Five pips that fill as a skill charges, centred on the node's position.
class SkillCDBar : public engine::Skeleton {
public:
    explicit SkillCDBar(int count = 0);

    /// Shows so many pips at once.
    void updateByCD(int count);
    /// Shows the share of the charge, from 0 to 1, when the present cycle of the animation is over.
    void updateByPercent(double fraction);
};

}  // namespace salient
