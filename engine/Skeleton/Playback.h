#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>

#include "engine/Skeleton/SkeletonData.h"

namespace engine {

enum class SkeletonSignal : std::uint8_t {
    /// An animation became the current one.
    Start,
    /// It passed one of its named events.
    Event,
    /// It finished a cycle.
    Complete,
    /// It is current no longer: it ran out or was replaced.
    End,
};

/// What a skeleton tells its listeners. Only `Event` has a name and a text.
struct SkeletonEvent {
    SkeletonSignal signal = SkeletonSignal::Start;
    std::string animation;
    std::string name;
    std::string text;
};

/// The clock of one skeleton: which animation plays, how far it is and which wait behind it. It raises every signal
/// once and in order, however large the step, and the listener may call `set` and `add` from within a signal.
class Playback {
public:
    using Listener = std::function<void(const SkeletonEvent&)>;

    struct Entry {
        std::string name;
        const SkeletonAnimation* animation = nullptr;
        bool loop = false;
    };

    /// `beforeChange` is told of the next animation while the old one is still in place.
    Playback(Listener listener, std::function<void(const Entry&)> beforeChange);

    /// Replaces the current animation and empties the queue.
    void set(Entry entry);
    /// Plays it when the current cycle and all that wait are complete; at once if nothing plays.
    void add(Entry entry);
    /// Ends what plays and lets go of its pose.
    void clear();
    void advance(double seconds);

    bool isPlaying() const { return playing_; }
    /// The animation that poses the skeleton: the one playing, or the last one if it has run out.
    const Entry& current() const { return current_; }
    /// Seconds into the current cycle.
    double time() const { return time_; }

private:
    void begin(Entry entry);
    bool passEvents();
    void finishCycle();
    void raise(SkeletonSignal signal, const std::string& animation) const;

    Listener listener_;
    std::function<void(const Entry&)> beforeChange_;
    Entry current_;
    std::deque<Entry> queue_;
    double time_ = 0;
    std::size_t nextEvent_ = 0;
    /// Counts changes of animation, which is how a caller of the listener learns that it has been overtaken.
    std::uint64_t changes_ = 0;
    bool playing_ = false;
    bool announced_ = false;
};

}  // namespace engine
