#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Codes.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

struct AvatarDesc {
    /// The commander's template.
    int id = 120;
    float scale = 1;
    /// Shows the figure of an enemy camp instead, at a scale of 1.4 times `extraScale`.
    std::optional<Constant::COUNTRY> country;
    float extraScale = 1;
};

/// A commander's animated figure from the waist up, in a clipping frame of 304 by 272 points times the scale. It idles
/// at first. The node itself has no size: its position is the frame's lower left corner, and it mirrors about that.
class CommanderAvatar : public Node {
public:
    using Callback = std::function<void()>;

    static constexpr float kCampScale = 1.4f;

    explicit CommanderAvatar(const AvatarDesc& desc = {});

    /// The template of the commander in use, or of the default one before a login.
    static int inUse();

    Size frameSize() const { return frame_->size(); }
    Rect localBounds() const override { return {{}, frameSize()}; }
    engine::Skeleton* skeleton() const { return skeleton_; }
    /// Mirrors the figure within its frame.
    void setFlipX(bool flipped) { skeleton_->setScaleX(flipped ? -1 : 1); }

    /// `done` runs once, when the animation first completes.
    void Play(std::string_view name, Callback done = nullptr, bool loop = false);
    /// Plays it once and then idles; the empty name just idles.
    void PlayByName(std::string_view name);

    // The moods, each from the setup pose.
    void PlayIdle(Callback done = nullptr, bool loop = false) { playMood("idle", std::move(done), loop); }
    void PlaySpeak(Callback done = nullptr, bool loop = false) { playMood("speak", std::move(done), loop); }
    void PlayHappy(Callback done = nullptr, bool loop = false) { playMood("happy", std::move(done), loop); }
    void PlayAngry(Callback done = nullptr, bool loop = false) { playMood("angry", std::move(done), loop); }
    void PlayDepress(Callback done = nullptr, bool loop = false) { playMood("depress", std::move(done), loop); }
    void PlayDie(Callback done = nullptr, bool loop = false) { playMood("die", std::move(done), loop); }
    void PlayShock(Callback done = nullptr, bool loop = false) { playMood("shock", std::move(done), loop); }
    void PlayPoint(Callback done = nullptr, bool loop = false) { playMood("point", std::move(done), loop); }

private:
    void playMood(std::string_view name, Callback done, bool loop);

    Node* frame_;
    engine::Skeleton* skeleton_;
};

}  // namespace salient
