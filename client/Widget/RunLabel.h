#pragma once

#include "client/Com/Engine.h"
#include "engine/Text/Label.h"

namespace salient {

/// A number that counts up to a new value, and jumps down to a lower one. It is anchored at its right edge.
class RunLabel : public engine::Label {
public:
    explicit RunLabel(std::string text = {}, float fontSize = 25);

    /// The number that the next count starts from; at first the one that the text shows, if it is one.
    void setStart(std::int64_t number) { shown_ = number; }
    /// Splits the way into a hundred steps for each of the `seconds` and takes one a frame. Leaving the scene stops it.
    /// A count that already goes there goes on.
    void countTo(std::int64_t goal, float seconds = 5);

protected:
    void onExit() override;

private:
    void show(std::int64_t number);

    std::optional<std::int64_t> shown_;
    std::int64_t goal_ = 0;
};

}  // namespace salient
