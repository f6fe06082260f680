#pragma once

#include <functional>

namespace salient {

class MinMapUIPanel;

/// Marches the line-up onto the board from the left and gathers it on the start tile, while the cards slide in. It
/// begins when the map first shows.
void playOpeningMarch(MinMapUIPanel& map, std::function<void()> done);

}  // namespace salient
