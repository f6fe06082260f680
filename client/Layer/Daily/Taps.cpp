/*
 * Animates a widget to 1.01 times its size and back when a touch begins, and runs the action when
 * the touch ends. Other phases do neither, and the action does not wait for the animation.
 */
#include "client/Layer/Daily/Taps.h"

#include "client/Com/Engine.h"

namespace salient {
namespace {

constexpr float kSwellSeconds = 0.15f;
constexpr float kShrinkSeconds = 0.1f;
constexpr float kSwollen = 1.01f;

}  // namespace

void setTap(ui::Widget* widget, std::function<void()> action) {
    widget->onTouch([widget, action = std::move(action)](ui::TouchPhase phase, const Touch&) {
        if (phase == ui::TouchPhase::Began) {
            widget->run(act::sequence(
                {act::scaleTo(kSwellSeconds, kSwollen).eased(Ease::BackOut), act::scaleTo(kShrinkSeconds, 1)}));
        }
        if (phase == ui::TouchPhase::Ended) action();
    });
}

}  // namespace salient
