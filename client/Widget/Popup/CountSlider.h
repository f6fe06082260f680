#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "engine/UI/Button.h"

namespace salient {

/// Chooses how many of a number of pieces: a knob on a track, and a button for one fewer and for one more. It drives
/// widgets that its maker lays out, and is a member of the node that they lie in.
class CountSlider {
public:
    struct Widgets {
        ui::Widget* knob;
        ui::Button* fewer;
        ui::Button* more;
        float start = 0;  ///< Where the knob stands, along its parent, at no piece,
        float length;     ///< and how much further on at all of them.
    };

    using Listener = std::function<void(const CountSlider& slider)>;

    /// It starts at 1. `changed` hears of every change, the first of them now.
    CountSlider(const Widgets& widgets, int total, Listener changed);
    CountSlider(const CountSlider&) = delete;

    /// A count below 1 or above the total changes nothing.
    void setProgress(double count);

    int total() const { return total_; }
    /// What the labels show. A finger on the knob stands between two counts most of the time.
    int count() const { return static_cast<int>(count_); }
    /// How full the track is, from 0 to 1.
    double share() const { return total_ > 0 ? count_ / total_ : 0; }

private:
    void drag(ui::TouchPhase phase, const Touch& touch);
    void settle();

    Ref<ui::Widget> knob_;
    float start_;
    float length_;
    int total_;
    double count_ = 0;
    double heldAt_ = 0;    ///< The count when the finger came down on the knob.
    bool goesUp_ = false;  ///< The finger's last movement was to the right.
    Listener changed_;
};

}  // namespace salient
