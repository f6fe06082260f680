#pragma once

#include <map>

#include "client/Com/Engine.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// A skeleton for screens: it calls back when an animation is done, hands named events to their handlers, and plays
/// the sound that an event "sound" names.
///
///     auto* chest = emplace<SkeletonPlayer>("res/ui_animation/chest.json");
///     chest->addEventHandler("show", [this] { showRewards(); });
///     chest->Play("open", false, [this] { close(); });
class SkeletonPlayer : public engine::Skeleton {
public:
    explicit SkeletonPlayer(std::string_view json, float scale = 1);

    /// `done` runs once, when this animation first completes. Without one, a callback that waits for it is kept.
    void Play(std::string_view name, bool loop = false, std::function<void()> done = nullptr);

    /// An event has one handler, which runs each time; the second form gets the event's text.
    void addEventHandler(std::string_view event, std::function<void()> handler);
    void addEventHandler(std::string_view event, std::function<void(const std::string& text)> handler);
    /// Fades a banner's words in and out as its event "show" says: "show_text" and "hide".
    void fadeOnCue(Node* words);

protected:
    void onSignal(const engine::SkeletonEvent& event) override;

private:
    std::map<std::string, std::function<void(const std::string&)>, std::less<>> handlers_;
};

}  // namespace salient
