#pragma once

#include <functional>

#include "engine/Skeleton/Skeleton.h"

namespace salient {

enum class Emote { Angry, Bingo, Cheerful, Happy, Hate, Misery, Pain, Scare, Shock };

/// The little face that pops up beside a unit.
class Emoticon : public engine::Skeleton {
public:
    Emoticon();

    /// Calls back at the end of the first pass.
    void Play(Emote emote, std::function<void()> callback = {}, bool loop = false);
};

}  // namespace salient
