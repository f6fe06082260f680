/*
 * Keeps the tree of nodes and takes each through its life. A node enters when it joins a running
 * parent, its children before its own hook, and exits before it leaves the tree. A removed node is
 * marked and passes to the director, which destroys it at the end of the frame. Hooks may alter
 * the tree, so entering and exiting walk over copies and check again. Children are sorted by z
 * when their order is next needed.
 */
#include "engine/Scene/Node.h"

#include <cxxabi.h>

#include <algorithm>

#include "base/Error.h"
#include "engine/Action/ActionPlayer.h"
#include "engine/Scene/Director.h"
#include "engine/Scene/Prefetch.h"

namespace engine {
namespace {

std::size_t nodeCount = 0;
std::uint64_t arrivals = 0;

// `engine::List<engine::Node>` becomes `List`: arguments go first, as they may hold colons.
// Without a colon `rfind` gives `npos`, which plus 1 is 0.
std::string plainName(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> demangled(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    std::string_view name = demangled ? demangled.get() : type.name();
    name = name.substr(0, name.find('<'));
    return std::string(name.substr(name.rfind(':') + 1));
}

}  // namespace

std::shared_ptr<const Life> detail::lifeOf(const Node* node) {
    return node ? node->life_ : nullptr;
}

void detail::failDeadRef() {
    base::fail("a Ref was used that holds no node");
}

// Shared, so that whoever holds the life can still read its state after the node is gone.
Node::Node() : life_(std::make_shared<Life>(Life::Present)) {
    ++nodeCount;
}

Node::~Node() {
    --nodeCount;
    *life_ = Life::Destroyed;
    // What is left of this node must be out of its children's reach while they go.
    for (const auto& child : children_) child->parent_ = nullptr;
}

std::size_t Node::liveCount() {
    return nodeCount;
}

std::string Node::className() const {
    return plainName(typeid(*this));
}

std::string Node::describe() const {
    const std::string self = name_.empty() ? className() : name_;
    return parent_ ? parent_->describe() + "/" + self : self;
}

// The tree

Node* Node::adopt(Node* child, std::optional<int> z, std::optional<int> tag) {
    base::require(child, "there is no child to add");
    child->parent_ = this;
    child->arrival_ = ++arrivals;
    child->z_ = z.value_or(child->z_);
    child->tag_ = tag.value_or(child->tag_);
    // While sorted, the last child has the highest z, and a newcomer with an equal z belongs
    // behind it anyway.
    unsorted_ |= !children_.empty() && children_.back()->z_ > child->z_;
    children_.emplace_back(child);

    // The child catches up with its parent: removed, running or fully entered.
    if (*life_ != Life::Present) child->markRemoved();
    if (running_) child->enter();
    if (entered_) child->finishEntering();
    return child;
}

void Node::release() {
    base::require(parent_, "a {} without a parent cannot be detached", className());
    exit();
    // `exit` runs hooks, which may have detached the node meanwhile.
    base::require(parent_, "a {} removed itself while it was being detached", className());
    auto& siblings = std::exchange(parent_, nullptr)->children_;
    const auto place = std::ranges::find(siblings, this, &std::unique_ptr<Node>::get);
    // Gives up ownership first, since `erase` would otherwise destroy the node.
    static_cast<void>(place->release());
    siblings.erase(place);
}

void Node::removeFromParent() {
    if (!parent_) return;
    exit();
    if (parent_) Director::get().discard(detach());  // unless an exit hook has done it already
}

void Node::removeAllChildren() {
    // Goes over a copy, since each removal alters the list.
    for (Node* child : children()) child->removeFromParent();
}

void Node::removeChild(NodeKey key) {
    if (Node* child = tryChild(key)) child->removeFromParent();
}

void Node::setZ(int z) {
    if (std::exchange(z_, z) != z && parent_) parent_->unsorted_ = true;
}

void Node::sortChildren() const {
    if (!std::exchange(unsorted_, false)) return;
    // Arrival numbers are unique, so children of equal z keep the order in which they were added.
    std::ranges::sort(children_, {}, [](const auto& child) { return std::pair(child->z_, child->arrival_); });
}

std::vector<Node*> Node::children() const {
    sortChildren();
    std::vector<Node*> copy(children_.size());
    std::ranges::transform(children_, copy.begin(), &std::unique_ptr<Node>::get);
    return copy;
}

Node* Node::lookUp(NodeKey key, Depth depth) const {
    // `a/b` finds the first `a` and then `b` beneath it; another `a` is not tried.
    if (const auto slash = key.name.find('/'); slash != std::string_view::npos) {
        const Node* first = lookUp(key.name.substr(0, slash), depth);
        return first ? first->lookUp(key.name.substr(slash + 1), depth) : nullptr;
    }
    std::vector<const Node*> parents{this};
    // Goes level by level, so the nearest match wins. The list grows meanwhile, hence the index.
    for (std::size_t i = 0; i < parents.size(); ++i) {
        parents[i]->sortChildren();
        for (const auto& child : parents[i]->children_) {
            if (key.tag ? child->tag_ == *key.tag : child->name_ == key.name) return child.get();
            if (depth == Depth::Descendants && !child->children_.empty()) parents.push_back(child.get());
        }
    }
    return nullptr;
}

Node* Node::required(Node* found, NodeKey key) const {
    if (found) return found;
    if (key.tag) base::fail("{} has nothing tagged {}", describe(), *key.tag);
    base::fail("{} has nothing named \"{}\"", describe(), key.name);
}

void Node::failNotA(const std::type_info& type) const {
    base::fail("{} is a {}, not a {}", describe(), className(), plainName(type));
}

// Entering and leaving. Any hook may change the tree, so each step looks again at where things stand.

void Node::enter() {
    // Set before any hook runs: a child added by one enters through `adopt`, and a second call
    // does nothing.
    if (std::exchange(running_, true)) return;
    followRunning();
    for (const Ref<Node>& child : childRefs()) {
        // An earlier child's hook may have stopped this node, or destroyed or moved the child.
        if (running_ && child && child->parent_ == this) child->enter();
    }
    if (running_) base::guarded([this] { onEnter(); });
}

void Node::finishEntering() {
    // Needs `enter` first, and comes once until `exit` clears the flag.
    if (!running_ || std::exchange(entered_, true)) return;
    for (const Ref<Node>& child : childRefs()) {
        if (child) child->finishEntering();
    }
    if (running_) base::guarded([this] { onEnterTransitionFinish(); });
}

void Node::exit() {
    // Cleared first, so that a child added by an exit hook does not enter.
    if (!std::exchange(running_, false)) return;
    entered_ = false;
    followRunning();
    for (const Ref<Node>& child : childRefs()) {
        if (child && child->parent_ == this) child->exit();
    }
    base::guarded([this] { onExit(); });
}

std::vector<Ref<Node>> Node::childRefs() const {
    const std::vector<Node*> nodes = children();
    return {nodes.begin(), nodes.end()};
}

void Node::markRemoved() {
    *life_ = Life::Removed;
    stopAllActions();
    for (const auto& child : children_) child->markRemoved();
}

// Place and shape

void Node::setSize(Size size) {
    if (std::exchange(size_, size) != size) onResize();
}

Affine Node::localToParent() const {
    const Vec2 pivot = size_.at(anchor_);
    Affine map = Affine::from(ignoresAnchor_ ? position_ + pivot : position_, rotation_, scale_);
    // Turning and scaling happen about the pivot: size 100x50, centred at (200, 100) with scale 2,
    // puts the origin at (100, 50).
    const Vec2 origin = map.apply(-pivot);
    map.tx = origin.x;
    map.ty = origin.y;
    return map;
}

Affine Node::localToWorld() const {
    return parent_ ? parent_->localToWorld() * localToParent() : localToParent();
}

Vec2 Node::toLocal(Vec2 world) const {
    // A map scaled to zero has no inverse; the origin stands in.
    const auto map = localToWorld().inverse();
    return map ? map->apply(world) : Vec2{};
}

bool Node::isShown() const {
    return visible_ && (!parent_ || parent_->isShown());
}

// Time

void Node::run(Action action, int tag) {
    if (!actions_) actions_ = std::make_unique<ActionPlayer>(*this);
    actions_->add(std::move(action), tag);
}

void Node::delay(float seconds, std::function<void()> callback, int tag) {
    // Being an action, the wait ends early with `stopAction(tag)` or when the node is removed.
    run(act::sequence({act::delay(seconds), act::call(std::move(callback))}), tag);
}

void Node::every(float seconds, std::function<void()> callback, int tag) {
    // The first call comes after one interval, not at once.
    run(act::forever(act::sequence({act::delay(seconds), act::call(std::move(callback))})), tag);
}

void Node::stopAction(int tag) {
    if (actions_) actions_->stop(tag);
}

void Node::stopAllActions() {
    if (actions_) actions_->stopAll();
}

bool Node::hasAction(int tag) const {
    return actions_ && actions_->has(tag);
}

bool Node::hasActions() const {
    return actions_ && actions_->isBusy();
}

void Node::enableUpdate(int priority) {
    // An unset priority differs from any number, so enabling after `disableUpdate` gets through.
    if (std::exchange(updatePriority_, priority) == priority) return;
    updates_.cancel();
    followRunning();
}

void Node::disableUpdate() {
    updatePriority_.reset();
    updates_.cancel();
}

// `enter`, `exit` and `enableUpdate` come here; the update is registered while the node runs and
// has a priority.
void Node::followRunning() {
    if (actions_) actions_->followNode();
    if (!running_) return updates_.cancel();
    if (!updatePriority_) return;
    updates_ = Director::get().scheduler().eachFrame(
        this, [this](float seconds) { onUpdate(seconds); }, *updatePriority_);
}

// Touch

Subscription Node::listenToTouches(TouchHandlers handlers) {
    // Cancelled listeners are dropped here, so the list does not grow with them.
    std::erase_if(touchListeners_, [](const auto& listener) { return listener->cancelled; });
    touchListeners_.push_back(std::make_shared<TouchListener>(Registration{this}, std::move(handlers)));
    return Subscription(touchListeners_.back());
}

bool Node::hitTest(Vec2 world) const {
    if (!isShown()) return false;
    const auto map = localToWorld().inverse();
    // A node scaled to nothing is not hit. Bounds are local, while the clipping of ancestors is
    // asked in world coordinates.
    return map && localBounds().contains(map->apply(world)) && !isClippedAt(world);
}

bool Node::isClippedAt(Vec2 world) const {
    return parent_ && (parent_->clipsChildrenAt(world) || parent_->isClippedAt(world));
}

// Drawing

void Node::visit(Renderer& renderer, const DrawState& inherited) {
    if (!visible_) return;
    // A `globalZ_` of 0 means none of its own, so the inherited one applies.
    const DrawState state{inherited.toWorld * localToParent(), inherited.tint * tint_,
                          globalZ_ != 0 ? globalZ_ : inherited.globalZ};
    DrawState forChildren = state;
    // Colour and opacity pass down separately: if just opacity cascades, children get the
    // inherited colour with the alpha of `state`.
    forChildren.tint =
        (cascadesColor_ ? state : inherited).tint.withAlpha((cascadesOpacity_ ? state : inherited).tint.a);
    drawTree(renderer, state, forChildren);
}

void Node::drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) {
    sortChildren();
    std::size_t i = 0;
    // Children below 0 lie beneath the node's own picture; sorting puts them first, so this loop
    // can stop at the first other.
    for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->visit(renderer, forChildren);
    draw(renderer, state);
    for (; i < children_.size(); ++i) {
        // Asks for a later child's memory ahead of its turn, as long as there is one.
        if (i + kLookAhead < children_.size()) prefetch(*children_[i + kLookAhead]);
        children_[i]->visit(renderer, forChildren);
    }
}

}  // namespace engine
