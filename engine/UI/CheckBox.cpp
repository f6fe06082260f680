/*
 * Adds a checked state to a button: the end of a touch flips it, and the mark is drawn over the
 * button while it is set.
 */
#include "engine/UI/CheckBox.h"

#include "engine/Render/FrameCache.h"

namespace engine::ui {

CheckBox::CheckBox(std::string_view box, std::string_view mark, std::optional<Size> size)
    : Button(box, size), mark_(FrameCache::get(mark)) {}

void CheckBox::handleTouch(TouchPhase phase, const Touch& touch) {
    Button::handleTouch(phase, touch);
    if (phase == TouchPhase::Ended) checked_ = !checked_;
}

void CheckBox::draw(Renderer& renderer, const DrawState& state) {
    Button::draw(renderer, state);
    // The mark keeps its own size, so only its corner is worked out: 20 wide in a box 50 wide, it
    // starts at 25 - 10 = 15.
    if (checked_) mark_.draw(renderer, state, {size().center() - mark_.size.center(), mark_.size});
}

}  // namespace engine::ui
