#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Scene/Node.h"
#include "engine/Skeleton/Playback.h"

namespace engine {

class Figure;

/// A node that plays the animations of a skeleton file (docs/skeletons.md), one at a time. It has no size: its position
/// is the skeleton's origin. It runs, and raises its signals, whenever it is in the running scene, shown or not.
class Skeleton : public Node {
public:
    using Listener = std::function<void(const SkeletonEvent&)>;

    /// `scale` sizes the figure alone, not the node's children.
    explicit Skeleton(std::string_view file, float scale = 1);
    ~Skeleton() override;

    /// Replaces what plays and what is queued. Raises `End` for the old animation and `Start` for the new before it
    /// returns. A missing animation is reported, and completes in the next frame.
    void setAnimation(std::string_view name, bool loop = false);
    /// Plays it once the current cycle and everything queued is complete; at once if nothing plays.
    void addAnimation(std::string_view name, bool loop = false);
    /// Plays it once, then removes this node.
    void playAndRemove(std::string_view name);
    /// Ends what plays and shows the setup pose.
    void clearAnimation();
    /// Lets go of the last pose of an animation that has run out. One that still plays goes on posing the figure.
    void setToSetupPose();
    /// Makes a change from one animation to another a blend of so many seconds instead of a cut.
    void setMix(std::string_view from, std::string_view to, float seconds);

    bool isPlaying() const { return playback_.isPlaying(); }
    /// The animation that plays, or that ran out last.
    const std::string& animation() const { return playback_.current().name; }

    /// Multiplies the game speed for this skeleton's animations.
    void setTimeScale(float scale) { timeScale_ = scale; }
    float timeScale() const { return timeScale_; }

    /// An unknown skin, part or attachment is reported. Both choices outlast animations and `setToSetupPose`.
    void setSkin(std::string_view skin);
    /// An empty name gives the part its own image back.
    void setAttachment(std::string_view part, std::string_view attachment);

    /// Where a bone is now, in this node's space; nothing if there is no such bone.
    std::optional<Vec2> bonePosition(std::string_view bone) const;
    /// The box around the images that show now.
    Rect localBounds() const override;

    /// Hears every signal, for as long as `owner` lives. A listener may set animations and remove nodes.
    Subscription listen(Owner owner, Listener listener);
    /// Calls back once, when that animation next completes, after the listeners. It replaces an earlier callback for
    /// the same name; an empty one just drops that.
    void whenComplete(std::string_view animation, std::function<void()> callback);

protected:
    /// Hears every signal, before the listeners do.
    virtual void onSignal(const SkeletonEvent& /*event*/) {}

    void onUpdate(float seconds) override;
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    struct Hearing : Registration {
        Listener listener;
    };
    struct Mix {
        std::string from;
        std::string to;
        float seconds;
    };

    Playback::Entry entryFor(std::string_view name, bool loop) const;
    void beginMix(const Playback::Entry& next);
    void raise(const SkeletonEvent& event);
    Figure& posed() const;

    std::shared_ptr<const SkeletonData> data_;
    std::unique_ptr<Figure> figure_;
    Playback playback_;
    float timeScale_ = 1;
    /// Poses are worked out only when something looks at them.
    mutable bool poseIsStale_ = true;

    std::vector<Mix> mixes_;
    std::vector<std::shared_ptr<Hearing>> hearings_;
    SkeletonData::ByName<std::function<void()>> completions_;
};

}  // namespace engine
