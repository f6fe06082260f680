/*
 * Runs the game frame by frame and carries out scene changes. Requests alter the stack and park
 * what leaves it; `step` then compares the scene on show with the top of the stack and moves from
 * one to the other, at once or through a transition. Nodes that are done wait in `discarded_`
 * until `sweep` destroys them, so code still running on them can finish first.
 */
#include "engine/Scene/Director.h"

#include <algorithm>
#include <cmath>

#include "base/Error.h"

namespace engine {
namespace {

Director* current = nullptr;

// A design of 960x640 on a screen of 1280x640 shows 960x480, starting at (0, 80).
Rect visiblePart(Size design, Size screen) {
    const Size shown{std::min(design.width, design.height * screen.width / screen.height),
                     std::min(design.height, design.width * screen.height / screen.width)};
    return {design.center() - shown.center(), shown};
}

}  // namespace

Director::Director(Size design, Size screen) : design_(design), visible_(visiblePart(design, screen)) {
    base::require(!current, "there is a director already");
    current = this;
}

Director::~Director() {
    if (transition_) transition_->outgoing().exit();
    if (running_) running_->exit();
    discard(std::move(transition_));
    discard(std::move(nextTransition_));
    for (auto& scene : std::exchange(stack_, {})) discard(std::move(scene));
    for (auto& scene : std::exchange(leaving_, {})) discard(std::move(scene));
    sweep();
    // Cleared last, since the hooks and destructors above may still call `get`.
    current = nullptr;
}

Director& Director::get() {
    if (!current) base::fail("there is no director");
    return *current;
}

void Director::replaceScene(std::unique_ptr<Scene> scene, std::unique_ptr<Transition> transition) {
    pushScene(std::move(scene), std::move(transition));
    // Over the stack A, B, a new C gives A, C; B may still be on show, so it waits in `leaving_`.
    if (stack_.size() < 2) return;
    const auto replaced = stack_.end() - 2;
    leaving_.push_back(std::move(*replaced));
    stack_.erase(replaced);
}

void Director::pushScene(std::unique_ptr<Scene> scene, std::unique_ptr<Transition> transition) {
    base::require(scene, "there is no scene to show");
    stack_.push_back(std::move(scene));
    // The last request of a frame decides the transition.
    discard(std::exchange(nextTransition_, std::move(transition)));
}

void Director::popScene() {
    base::require(stack_.size() > 1, "no scene lies beneath this one");
    leaving_.push_back(std::move(stack_.back()));
    stack_.pop_back();
    discard(std::move(nextTransition_));
}

void Director::dropCoveredScenes() {
    if (stack_.empty()) return;
    std::move(stack_.begin(), stack_.end() - 1, std::back_inserter(leaving_));
    stack_.erase(stack_.begin(), stack_.end() - 1);
}

void Director::step() {
    ++frame_;
    scheduler_.tick(kFrameSeconds);
    changeScenes();
    sweep();
}

void Director::stepFor(float seconds) {
    // Rounds to whole frames: 0.1 seconds are 6 steps, and less than half a frame is none.
    for (long frames = std::lround(seconds / kFrameSeconds); frames > 0; --frames) step();
}

void Director::changeScenes() {
    // Ends early when the top of the stack is no longer the incoming scene.
    if (transition_ && (transition_->finished_ || running_ != nextScene())) endTransition();
    // Past this line there is a next scene, since no scene change empties a stack once it is
    // filled.
    if (running_ == nextScene()) return;

    touches_.cancel();
    keyboard_.blur();
    Scene* outgoing = runningScene();
    if (outgoing && nextTransition_) return beginTransition(*outgoing);

    discard(std::move(nextTransition_));
    if (outgoing) outgoing->exit();
    // Asked again, as `onExit` may have changed the stack.
    running_ = nextScene();
    running_->enter();
    running_->finishEntering();
}

void Director::beginTransition(Scene& outgoing) {
    events_.setEnabled(false);
    transition_ = std::move(nextTransition_);
    transition_->outgoing_ = &outgoing;
    transition_->incoming_ = running_ = nextScene();
    // The outgoing scene keeps running beside this one until `endTransition`.
    running_->enter();
    transition_->enter();
}

void Director::endTransition() {
    // Taken before the transition is given up. `sweep` spares a scene that still runs, so this one
    // is alive.
    Scene& outgoing = transition_->outgoing();
    transition_->exit();
    discard(std::move(transition_));
    events_.setEnabled(true);
    outgoing.exit();
    running_->finishEntering();
}

void Director::draw(Renderer& renderer) {
    Node* root = transition_ ? static_cast<Node*>(transition_.get()) : runningScene();
    if (root) base::guarded([&] { root->visit(renderer, {}); });
}

void Director::discard(std::unique_ptr<Node> node) {
    if (!node) return;
    node->markRemoved();
    discarded_.push_back(std::move(node));
}

void Director::sweep() {
    for (auto& scene : leaving_) {
        if (!scene->isRunning()) discard(std::move(scene));
    }
    std::erase(leaving_, nullptr);
    // A destructor may discard more.
    while (!discarded_.empty()) std::exchange(discarded_, {}).clear();
}

}  // namespace engine
