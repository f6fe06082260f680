/*
 * Gives a widget a touch handler that starts the bounce when a touch begins and runs the action
 * when it ends, without waiting for the bounce. Other phases do neither.
 */
#include "client/Widget/Taps.h"

#include "client/Com/Engine.h"

namespace salient {

void setTap(ui::Widget* widget, std::function<void()> action, const TapBounce& bounce) {
    widget->onTouch([widget, action = std::move(action), bounce](ui::TouchPhase phase, const Touch&) {
        if (phase == ui::TouchPhase::Began) {
            widget->run(act::sequence({act::scaleTo(bounce.growSeconds, bounce.scale).eased(Ease::BackOut),
                                       act::scaleTo(bounce.shrinkSeconds, 1)}));
        }
        if (phase == ui::TouchPhase::Ended) action();
    });
}

}  // namespace salient
