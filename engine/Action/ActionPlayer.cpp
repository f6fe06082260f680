#include "engine/Action/ActionPlayer.h"

#include <algorithm>
#include <limits>

#include "base/Error.h"
#include "engine/Scene/Director.h"

namespace engine {
namespace {
/// Actions move nodes before anything else in the frame looks at them.
constexpr int kPriority = std::numeric_limits<int>::min();
}  // namespace

struct ActionPlayer::Performance {
    Action action;
    int tag;
    Action::Run run;
    std::uint64_t addedInFrame;
    Action::Step step;
    double elapsed = 0;

    /// The first step takes no time, so what is due at once precedes what is due soon, whatever the game speed.
    void advance(float seconds) {
        if (step) {
            elapsed += seconds;
        } else {
            step = action.start(run);
        }
        const bool last = elapsed >= action.duration();
        step(last ? action.duration() : static_cast<float>(elapsed), last);
        run.stopped |= last;
    }
};

ActionPlayer::ActionPlayer(Node& node) : node_(node) {}
ActionPlayer::~ActionPlayer() = default;

void ActionPlayer::add(Action action, int tag) {
    const std::uint64_t frame = Director::get().frame();
    performances_.push_back(std::make_unique<Performance>(std::move(action), tag, Action::Run{node_}, frame));
    followNode();
}

void ActionPlayer::stop(int tag) {
    for (const auto& performance : performances_) performance->run.stopped |= performance->tag == tag;
}

void ActionPlayer::stopAll() {
    for (const auto& performance : performances_) performance->run.stopped = true;
}

bool ActionPlayer::has(int tag) const {
    return std::ranges::any_of(performances_, [tag](const auto& p) { return !p->run.stopped && p->tag == tag; });
}

bool ActionPlayer::isBusy() const {
    return std::ranges::any_of(performances_, [](const auto& p) { return !p->run.stopped; });
}

void ActionPlayer::followNode() {
    if (!node_.isRunning() || performances_.empty()) return ticks_.cancel();
    if (ticks_.isActive()) return;
    ticks_ = Director::get().scheduler().eachFrame(
        &node_, [this](float seconds) { advance(seconds); }, kPriority);
}

void ActionPlayer::advance(float seconds) {
    const std::uint64_t frame = Director::get().frame();
    // By index: callbacks may add more.
    for (std::size_t i = 0; i < performances_.size() && node_.isRunning(); ++i) {
        Performance& performance = *performances_[i];
        if (performance.run.stopped || performance.addedInFrame == frame) continue;
        if (!base::guarded([&] { performance.advance(seconds); })) performance.run.stopped = true;
    }
    if (std::erase_if(performances_, [](const auto& p) { return p->run.stopped; }) > 0) followNode();
}

}  // namespace engine
