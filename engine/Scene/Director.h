#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Action/ActionPlayer.h"
#include "engine/Input/EventDispatcher.h"
#include "engine/Input/Keyboard.h"
#include "engine/Input/TouchDispatcher.h"
#include "engine/Scene/Scene.h"
#include "engine/Scene/Scheduler.h"

namespace engine {

/// The running game: the stack of scenes, the frame, and the dispatchers. It knows no window, so a test needs only
/// to make one and step it. There is one at a time, on one thread.
class Director {
public:
    static constexpr float kFrameSeconds = 1.0f / 60;

    /// The design area is scaled to cover a screen of the given shape, and what overflows is cut off.
    explicit Director(Size design = {960, 640}, Size screen = {960, 640});
    ~Director();
    Director(const Director&) = delete;
    Director& operator=(const Director&) = delete;

    /// Throws if there is none.
    static Director& get();

    Size designSize() const { return design_; }
    /// The part of the design area that is on the screen.
    Rect visibleRect() const { return visible_; }

    Scheduler& scheduler() { return scheduler_; }
    ActionRoster& actions() { return actions_; }
    TouchDispatcher& touches() { return touches_; }
    Keyboard& keyboard() { return keyboard_; }
    EventDispatcher& events() { return events_; }

    // Scene changes take effect between frames, and cut short a transition that is under way. Of several in one frame
    // only the outcome is shown: a scene that is replaced before it ran never hears `onEnter`.

    /// Puts `scene` in place of the top of the stack; also starts the first scene.
    void replaceScene(std::unique_ptr<Scene> scene, std::unique_ptr<Transition> transition = nullptr);
    /// The covered scene hears `onExit` now and `onEnter` again when it is uncovered.
    void pushScene(std::unique_ptr<Scene> scene, std::unique_ptr<Transition> transition = nullptr);
    /// Throws if no scene lies beneath.
    void popScene();
    /// Lets go of every scene but the top of the stack.
    void dropCoveredScenes();
    std::size_t sceneCount() const { return stack_.size(); }

    /// The scene on show; during a transition, the incoming one. Null before the first frame.
    Scene* runningScene() const { return running_.get(); }
    /// The scene that will be on show in the next frame.
    Scene* nextScene() const { return stack_.empty() ? nullptr : stack_.back().get(); }
    bool isInTransition() const { return transition_ != nullptr; }

    /// Plays one frame: actions, timers and updates, then scene changes, then the end of removed nodes.
    void step();
    /// Steps until so much real time has passed.
    void stepFor(float seconds);
    /// How many steps have begun.
    std::uint64_t frame() const { return frame_; }
    /// Hands the picture of this frame to the renderer.
    void draw(Renderer& renderer);

    /// Ends a node that has no parent, as `removeFromParent` would: it stays in memory until the frame ends.
    void discard(std::unique_ptr<Node> node);

private:
    void changeScenes();
    void beginTransition(Scene& outgoing);
    void endTransition();
    void sweep();

    Size design_;
    Rect visible_;
    std::uint64_t frame_ = 0;

    Scheduler scheduler_;
    ActionRoster actions_;
    TouchDispatcher touches_;
    Keyboard keyboard_;
    EventDispatcher events_;

    std::vector<std::unique_ptr<Scene>> stack_;
    std::vector<std::unique_ptr<Scene>> leaving_;  ///< off the stack, but perhaps still on show
    Ref<Scene> running_;
    std::unique_ptr<Transition> transition_;
    std::unique_ptr<Transition> nextTransition_;
    std::vector<std::unique_ptr<Node>> discarded_;
};

}  // namespace engine
