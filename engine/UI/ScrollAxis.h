#pragma once

#include <cstdint>

namespace engine::ui {

/// The motion of scrolling content along one axis: following a finger, gliding on, springing back from beyond the
/// ends, and timed moves. Lengths are points, times seconds. Every motion ends exactly on its goal.
class ScrollAxis {
public:
    float offset() const { return offset_; }
    float lowest() const { return lowest_; }
    float highest() const { return highest_; }
    /// Neither held nor moving.
    bool isResting() const { return motion_ == Motion::Rest; }
    /// Moving by itself so fast that the eye sees it: a touch means "stop" then, not "press what is under the finger".
    bool isMoving() const;
    /// Gliding fast after a fling.
    bool isRushing() const;
    /// The finger's speed while held, the content's while it moves by itself.
    float velocity() const { return velocity_; }
    /// Where a timed move will end; the offset itself if none is under way.
    float goal() const { return motion_ == Motion::Timed ? goal_ : offset_; }

    /// The offsets at which the content may rest.
    void setRange(float lowest, float highest);
    /// How far the content can be pulled beyond its ends; 0 for no bounce.
    void setSlack(float slack) { slack_ = slack; }

    /// Goes to `offset`, kept within the range, in `seconds`. A finger that holds the content goes on from there.
    void moveTo(float offset, float seconds = 0);

    void hold();
    /// Moves the content by `distance`, of which only `step`, the finger's last part of it, counts as speed.
    void drag(float distance, float step);
    /// Lets the content glide on at the finger's speed, or spring back.
    void release();

    void advance(float seconds);

private:
    enum class Motion : std::uint8_t { Rest, Held, Gliding, Timed };

    float clamped(float offset) const;
    float stretched(float pull) const;
    void startTimed(float goal, float seconds);
    void settle();
    void glide(float seconds);

    Motion motion_ = Motion::Rest;
    float offset_ = 0;
    float lowest_ = 0;
    float highest_ = 0;
    float slack_ = 0;
    float velocity_ = 0;

    float pull_ = 0;     ///< Where the finger would have the content if the ends did not resist.
    float dragged_ = 0;  ///< Since the last `advance`.

    float origin_ = 0;
    float goal_ = 0;
    float elapsed_ = 0;
    float duration_ = 0;
};

}  // namespace engine::ui
