/*
 * Turns the reports of one finger into calls on listeners. `press` asks the fixed listeners first,
 * then those of the scene's nodes, and gathers the claimants in `claims_`; moves and the end of
 * the touch go to these alone. `hit_` keeps the first claimant that swallows, and `lastTap_`
 * outlives the touch, so that the next press can be compared with it. The wheel goes its own way
 * over the nodes and needs no press.
 */
#include "engine/Input/TouchDispatcher.h"

#include <algorithm>

#include "base/Error.h"
#include "engine/Scene/Director.h"

namespace engine {
namespace {

constexpr float kDoubleTapSeconds = 0.3f;  ///< The longest one.

// Relies on the children being sorted by rising z. Those with a negative z lie behind their
// parent: children at -1, 0 and 2 give 2, 0, the node itself, then -1, each with its own subtree.
void collectFrontToBack(Node& node, std::vector<Node*>& nodes) {
    const std::vector<Node*> children = node.children();
    auto child = children.rbegin();
    for (; child != children.rend() && (*child)->z() >= 0; ++child) collectFrontToBack(**child, nodes);
    nodes.push_back(&node);
    for (; child != children.rend(); ++child) collectFrontToBack(**child, nodes);
}

/// The nodes that can be touched now, foremost first.
std::vector<Node*> touchableNodes() {
    std::vector<Node*> nodes;
    const Director& director = Director::get();
    if (director.runningScene() && !director.isInTransition()) collectFrontToBack(*director.runningScene(), nodes);
    return nodes;
}

// Such a listener claims whatever touch reaches it while its node shows, so the wheel must not get
// past it either.
bool isBarrier(const std::shared_ptr<TouchListener>& listener) {
    return listener->isLive() && listener->handlers.swallow && !listener->handlers.began;
}

}  // namespace

bool TouchDispatcher::Entry::isListening() const {
    return listener->isLive() && (!node || node->isRunning());
}

bool TouchDispatcher::Entry::claims(const Touch& touch) const {
    if (!listener->handlers.began) return !node || node->isShown();
    bool claimed = false;
    base::guarded([&] { claimed = listener->handlers.began(touch); });
    return claimed;
}

// Needs a node on both sides, so a touch that a fixed listener has swallowed is offered to nobody
// behind it.
bool TouchDispatcher::Entry::oversees(const Node* other) const {
    return listener->handlers.oversees && node && other && other->isBelow(*node);
}

Subscription TouchDispatcher::addFixed(Owner owner, int priority, TouchHandlers handlers) {
    const auto listener = std::make_shared<TouchListener>(Registration{owner}, std::move(handlers));
    fixed_.insert(std::ranges::upper_bound(fixed_, priority, {}, &Entry::priority), {listener, nullptr, priority});
    return Subscription(listener);
}

std::vector<TouchDispatcher::Entry> TouchDispatcher::listenersInOrder() {
    if (Director::get().isInTransition()) return {};
    std::erase_if(fixed_, [](const Entry& entry) { return !entry.listener->isLive(); });
    std::vector<Entry> entries = fixed_;
    for (Node* node : touchableNodes()) {
        for (const auto& listener : node->touchListeners_) entries.push_back({listener, node});
    }
    return entries;
}

void TouchDispatcher::press(Vec2 location) {
    // Comes before `touch_` is overwritten, so claimants of a touch still held hear `cancelled`
    // with its own last position.
    cancel();
    pressed_ = true;
    touch_ = {location, location, location};
    hit_ = {};
    scrolls_ = false;
    isPinned_ = false;
    for (const Entry& entry : listenersInOrder()) {
        // `claims` stands last because it runs the `began` handler, which must not hear of a touch
        // that was swallowed in front of it.
        if (!entry.isListening() || (hit_.listener && !entry.oversees(hit_.node.get())) || !entry.claims(touch_))
            continue;
        claims_.push_back(entry);
        // An overseer that swallows too does not replace the first one.
        if (entry.listener->handlers.swallow && !hit_.listener) hit_ = entry;
    }
    // Can be judged only once `hit_` is known, so the claimants have already heard `began`. The
    // same listener twice passes, and so does bare ground twice, as both are null.
    if (isDoubleTap(location) && (lastTap_->isClosed || lastTap_->hit != hit_.listener)) cancel();
}

void TouchDispatcher::move(Vec2 location) {
    if (!pressed_ || isPinned_ || location == touch_.location) return;
    touch_.previous = std::exchange(touch_.location, location);
    // Runs over a copy, since a handler may shrink `claims_` through `cancelFor` or `cancel`.
    for (const Entry& claim : std::vector(claims_)) {
        // An earlier claimant may have taken the touch from this one.
        if (std::ranges::count(claims_, claim.listener, &Entry::listener) > 0) tell({claim}, &TouchHandlers::moved);
    }
}

// The order matters: `noteTap` needs the final position and the claims that `finish` empties, and
// an `ended` handler that calls `closePlace` must have the last word on `lastTap_`.
void TouchDispatcher::release(Vec2 location) {
    move(location);
    noteTap();
    finish(&TouchHandlers::ended);
}

/// What scrolls or travels is no tap, nor is a touch that nobody took: it neither prolongs a double tap nor ends it.
void TouchDispatcher::noteTap() {
    const bool isTaken = hit_.listener ? bool(hit_.listener->handlers.ended) : !claims_.empty();
    if (claims_.empty() || !isTaken || scrolls_ || touch_.travel().length() > kFingerReach) return;
    lastTap_ = {touch_.location, Director::get().frame(), hit_.listener};
}

void TouchDispatcher::closePlace() {
    lastTap_ = {touch_.location, Director::get().frame(), nullptr, /*isClosed=*/true};
}

bool TouchDispatcher::isDoubleTap(Vec2 location) const {
    // Counted in the director's frames, not by the clock: about 18 at 60 frames a second.
    constexpr auto kFrames = static_cast<std::uint64_t>(kDoubleTapSeconds / Director::kFrameSeconds);
    return lastTap_ && Director::get().frame() - lastTap_->frame <= kFrames &&
           (location - lastTap_->location).length() <= kFingerReach;
}

void TouchDispatcher::cancel() {
    finish(&TouchHandlers::cancelled);
}

void TouchDispatcher::finish(Phase phase) {
    pressed_ = false;
    // `claims_` is emptied before the handlers run, so one that cancels again reaches nobody
    // twice.
    tell(std::exchange(claims_, {}), phase);
}

void TouchDispatcher::cancelFor(const Node& node) {
    // Stable, so the remaining claims stay foremost first.
    const auto taken = std::ranges::stable_partition(claims_, [&](const Entry& claim) { return claim.node != &node; });
    const std::vector<Entry> losers(taken.begin(), taken.end());
    claims_.erase(taken.begin(), taken.end());
    tell(losers, &TouchHandlers::cancelled);
}

void TouchDispatcher::tell(const std::vector<Entry>& claims, Phase phase) const {
    for (const Entry& claim : claims) {
        const auto& handler = claim.listener->handlers.*phase;
        // Asked anew for each claim, since an earlier handler may have ended this listener or
        // stopped its node.
        if (handler && claim.isListening()) base::guarded(handler, touch_);
    }
}

void TouchDispatcher::wheel(Vec2 location, Vec2 notches) {
    base::guarded([&] {
        for (Node* node : touchableNodes()) {
            if (!node->isShown()) continue;
            if (node->onWheel(location, notches) || std::ranges::any_of(node->touchListeners_, isBarrier)) return;
        }
    });
}

std::vector<Node*> TouchDispatcher::claimants() const {
    std::vector<Node*> nodes;
    for (const Entry& claim : claims_) {
        if (claim.node) nodes.push_back(claim.node.get());
    }
    return nodes;
}

}  // namespace engine
