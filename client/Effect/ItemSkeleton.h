#pragma once

#include <functional>
#include <string_view>

#include "client/Com/Engine.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// A thing that lies on the ground and flies off when it is taken: a pickup of the tactical map, or the drop of a
/// runaway enemy. It starts with `Jump`.
class ItemSkeleton : public engine::Skeleton {
public:
    /// The scale at which maps and battles show these skeletons.
    static constexpr float kFieldScale = 0.5f;

    /// `id` names a skeleton in res/mapitem; empty is the plain box.
    explicit ItemSkeleton(std::string_view id = {}, float scale = 1);

    static std::string fileOf(std::string_view id);

    /// Hops onto the ground and idles.
    void Jump();
    /// Is picked up and flies to a point of its parent's space. With a callback, it calls that at the end and goes.
    void Get(Vec2 point, std::function<void()> callback = {});
    /// Goes off, and moves to the point if its animation says so.
    void Skill01(Vec2 point);

protected:
    void onSignal(const engine::SkeletonEvent& event) override;

private:
    Vec2 destination_;
};

}  // namespace salient
