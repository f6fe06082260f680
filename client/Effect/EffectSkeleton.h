#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// The file of a skeleton that a template names by its path alone, such as "effects/hit".
std::string skeletonFile(std::string_view path);

/// A hit, an explosion or a mark from "res/effects/", which knows its own animation and scale by its id.
class EffectSkeleton : public engine::Skeleton {
public:
    explicit EffectSkeleton(std::string_view id, std::optional<float> scale = {});

    /// Plays its animation and calls back at the end of the first pass.
    void play(std::function<void()> callback = {}, bool loop = false);
    /// Plays its animation once and removes itself.
    void playOnce();
    /// Sets the handler of named events.
    void setEventCallback(Listener callback) { eventCallback_ = std::move(callback); }

protected:
    void onSignal(const engine::SkeletonEvent& event) override;

private:
    std::string_view defaultAnimation_;
    Listener eventCallback_;
};

}  // namespace salient
