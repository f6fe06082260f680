#pragma once

#include <functional>
#include <string>

#include "client/Widget/Overlay.h"

namespace salient {

/// The warning before a boss battle. It takes every touch while it plays, then removes itself and calls back.
///
///     scene.add(std::make_unique<EnterBossAnimation>(name, startBattle), EnterBossAnimation::kZ);
class EnterBossAnimation : public Veil {
public:
    static constexpr int kZ = 1001;

    /// Without a name the boss is unknown.
    explicit EnterBossAnimation(std::string name = {}, std::function<void()> callback = {});
};

}  // namespace salient
