#include "engine/UI/LoadingBar.h"

#include <algorithm>

namespace engine::ui {

void LoadingBar::setPercent(double percent) {
    // Written so that the 0 / 0 of a bar without a maximum shows as empty.
    percent_ = percent > 0 ? static_cast<float>(std::min(percent, 100.0)) : 0;
}

void LoadingBar::draw(Renderer& renderer, const DrawState& state) {
    const float share = percent_ / 100;
    const auto filledPart = [&](Size whole) {
        return Rect{from_ == From::Left ? 0 : whole.width * (1 - share), 0, whole.width * share, whole.height};
    };
    if (!frame() || share == 0) return;
    if (frame().insets) return frame().drawSliced(renderer, state, filledPart(size()));
    frame().part(filledPart(frame().size)).draw(renderer, state, filledPart(size()));
}

}  // namespace engine::ui
