#pragma once

#include "client/Com/Engine.h"

namespace engine {
class BitmapLabel;
}

namespace salient {

/// The popup that counts the player's fight value to its new value, and leaves by itself after two seconds.
class ShowPowerChange : public Node {
public:
    /// Shows one in the middle of the running scene, in place of any that is still there.
    static void show(int power, int change);

    /// `power` is the old fight value.
    ShowPowerChange(int power, int change);

    /// Starts the count: up from 0 for a rise, down from the old value otherwise.
    void Play();

private:
    void step();
    void bounce();

    int powerEnd_;
    int shown_;
    Ref<engine::BitmapLabel> powerLabel_;
};

}  // namespace salient
