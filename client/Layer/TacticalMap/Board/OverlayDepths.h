#pragma once

#include "client/Layer/TacticalMap/Board/TitledConfig.h"

/// The depths of what the map panel itself puts on the board.
namespace salient::MapDepth {

inline constexpr int kEnemyRanges = 1000;
inline constexpr int kUnitRange = 1001;
inline constexpr int kSelection = 1003;
inline constexpr int kRoute = 1004;
inline constexpr int kGhost = 2900;
/// The fog and, in the order of their coming, whatever shows above it.
inline constexpr int kTop = 3000;

}  // namespace salient::MapDepth
