#pragma once

#include "client/Com/Engine.h"

// Endless actions that draw the eye. `seconds` is the time of one way, half a period.
namespace salient {

/// Fades in, out, and in again.
inline Action blinking(float seconds) {
    return act::forever(act::sequence({act::fadeIn(seconds), act::fadeOut(seconds)}));
}

/// Swells or shrinks to `scale`, and returns to full size.
inline Action pulsing(float seconds, float scale) {
    return act::forever(act::sequence({act::scaleTo(seconds, scale), act::scaleTo(seconds, 1)}));
}

}  // namespace salient
