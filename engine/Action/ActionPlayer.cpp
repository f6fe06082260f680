/*
 * Runs the actions of nodes, one step per frame. A player keeps its performances in a list and is
 * on the director's roster while its node runs and that list is not empty. The roster's frame
 * callback advances each player, which in turn advances its performances. Stopping only sets a
 * flag and leaving only blanks a slot, so both may happen in the middle of a pass; the sweep at
 * the end of the pass does the removal.
 */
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
        // The time handed on is cut off at the duration, so an action ends exactly at its end.
        // With a duration of 1 and frames of 0.4 the steps get 0, 0.4, 0.8 and then 1 with `last`
        // set. A duration of 0 is over in the first step.
        const bool last = elapsed >= action.duration();
        step(last ? action.duration() : elapsed, last);
        run.stopped |= last;
    }
};

ActionPlayer::ActionPlayer(Node& node) : node_(node), performances_(&pool()) {}

ActionPlayer::~ActionPlayer() {
    // The roster holds a bare pointer to this player, so its slot must be blanked before the
    // player is gone.
    if (roster_) roster_->leave(*this);
}

void ActionPlayer::add(Action action, int tag) {
    // The list has no way to append, so its last element is found by walking. When the list is
    // empty this stays at `before_begin()`, which makes the new element the first.
    const auto last = std::next(performances_.before_begin(), std::ranges::distance(performances_));
    performances_.emplace_after(last, std::move(action), tag, Action::Run{node_}, Director::get().frame());
    followNode();
}

void ActionPlayer::stop(int tag) {
    for (Performance& performance : performances_) performance.run.stopped |= performance.tag == tag;
}

void ActionPlayer::stopAll() {
    for (Performance& performance : performances_) performance.run.stopped = true;
}

bool ActionPlayer::has(int tag) const {
    return std::ranges::any_of(performances_, [tag](const Performance& p) { return !p.run.stopped && p.tag == tag; });
}

bool ActionPlayer::isBusy() const {
    return std::ranges::any_of(performances_, [](const Performance& p) { return !p.run.stopped; });
}

void ActionPlayer::followNode() {
    const bool hasWork = node_.isRunning() && !performances_.empty();
    if (hasWork && !roster_) Director::get().actions().join(*this);
    if (!hasWork && roster_) roster_->leave(*this);
}

void ActionPlayer::advance(float seconds, std::uint64_t frame) {
    // Callbacks may add more, which a list bears.
    for (Performance& performance : performances_) {
        // A callback may have stopped the node, which takes the player off the roster; the
        // remaining actions must then not move.
        if (!roster_) break;
        if (performance.run.stopped || performance.addedInFrame == frame) continue;
        if (!base::guarded([&] { performance.advance(seconds); })) performance.run.stopped = true;
    }
    // Elements are erased only here, after the loop, so a callback that stops actions cannot
    // invalidate the iteration.
    if (performances_.remove_if([](const Performance& p) { return p.run.stopped; }) > 0) followNode();
}

void ActionRoster::join(ActionPlayer& player) {
    player.roster_ = this;
    player.place_ = players_.size();
    players_.push_back(&player);
    if (ticks_.isActive()) return;
    ticks_ = Director::get().scheduler().eachFrame(
        Owner::none(), [this](float seconds) { advance(seconds); }, kPriority);
}

void ActionRoster::leave(ActionPlayer& player) {
    players_[player.place_] = nullptr;
    player.roster_ = nullptr;
    hasGaps_ = true;
}

std::size_t ActionRoster::size() const {
    return players_.size() - std::ranges::count(players_, nullptr);
}

void ActionRoster::advance(float seconds) {
    const std::uint64_t frame = Director::get().frame();
    // Those who join meanwhile wait for the next frame.
    for (std::size_t place = 0, count = players_.size(); place < count; ++place) {
        // Indexing survives a join from within a callback, which may reallocate the vector. A null
        // is a player that has left.
        if (ActionPlayer* player = players_[place]) player->advance(seconds, frame);
    }
    if (std::exchange(hasGaps_, false)) closeGaps();
}

void ActionRoster::closeGaps() {
    // Places before the first gap are still right. From [A, null, B, null, C] the gap is at 1, and
    // after erasing, B gets place 1 and C place 2.
    const auto firstGap = std::ranges::find(players_, nullptr) - players_.begin();
    std::erase(players_, nullptr);
    for (std::size_t place = firstGap; place < players_.size(); ++place) players_[place]->place_ = place;
    if (players_.empty()) ticks_.cancel();
}

}  // namespace engine
