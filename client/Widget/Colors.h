#pragma once

#include "client/Com/Engine.h"

// The colours that labels, captions and screens share.
namespace salient {

inline constexpr Color COLOR_WHITE{255, 255, 255};
inline constexpr Color COLOR_BLACK{0, 0, 0};
inline constexpr Color COLOR_YELLOW{255, 254, 0};
inline constexpr Color COLOR_YELLOW_1{255, 241, 0};
inline constexpr Color COLOR_RED{246, 7, 46};
inline constexpr Color COLOR_BLUE{0, 252, 252};
inline constexpr Color COLOR_PURPLE{246, 7, 215};
inline constexpr Color COLOR_PURPLE_1{218, 112, 214};
inline constexpr Color COLOR_GREEN{142, 219, 41};
inline constexpr Color COLOR_ORANGE{220, 180, 60};
inline constexpr Color COLOR_GREY{123, 123, 123};
inline constexpr Color COLOR_BROWN{130, 60, 0};
/// Outlines, as in the art.
inline constexpr Color COLOR_INK = Color::rgb(0x1d2017);

}  // namespace salient
