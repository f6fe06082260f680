#pragma once

#include <array>

namespace salient {

/// What the older screens call a troop's advance stage, from the first on.
inline constexpr std::array kStageNames{"一阶", "二阶", "三阶", "四阶", "五阶", "六阶", "七阶"};

}  // namespace salient
