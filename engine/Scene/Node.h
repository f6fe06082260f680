#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/Action/Action.h"
#include "engine/Input/Touch.h"
#include "engine/Math/Color.h"
#include "engine/Math/Geometry.h"
#include "engine/Scene/Pooled.h"
#include "engine/Scene/Ref.h"
#include "engine/Scene/Subscription.h"

namespace engine {

class ActionPlayer;
class Renderer;

/// How a node is to be drawn, with all that it inherits worked in.
struct DrawState {
    Affine toWorld;  ///< from the node's own space, whose origin is its lower left corner
    Color tint;      ///< colour and opacity
    int globalZ = 0;
};

/// What a child is looked up by: its name or its tag.
struct NodeKey {
    NodeKey(const char* name) : name(name) {}
    NodeKey(std::string_view name) : name(name) {}
    NodeKey(const std::string& name) : name(name) {}
    NodeKey(int tag) : tag(tag) {}

    std::string_view name;
    std::optional<int> tag;
};

/// Anything in the scene graph. A parent owns its children and draws them by rising z, equal ones in the order they
/// were added, negative ones behind itself. A pointer to a node is good until the frame ends; keep a `Ref` for longer.
class Node : public Pooled {
public:
    static constexpr int kNoTag = -1;

    Node();
    virtual ~Node();
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;

    // The tree

    /// Takes `child` and returns it. Without a `z` or `tag` it keeps its own.
    template <class T>
    T* add(std::unique_ptr<T> child, std::optional<int> z = {}, std::optional<int> tag = {}) {
        return static_cast<T*>(adopt(child.release(), z, tag));
    }
    /// Makes a child from its constructor's arguments.
    template <class T, class... Args>
    T* emplace(Args&&... args) {
        return static_cast<T*>(adopt(new T(std::forward<Args>(args)...), {}, {}));
    }
    /// Ends this node and all below it; they stay in memory until the frame ends. Does nothing without a parent.
    void removeFromParent();
    void removeAllChildren();
    /// Removes the child that `tryChild` gives, if there is one.
    void removeChild(NodeKey key);
    /// Takes this node from its parent and hands it over whole: its actions go on once it is added again.
    /// `T` is this node's class, for a caller that needs it back.
    template <class T = Node>
    std::unique_ptr<T> detach() {
        T* self = as<T>();
        release();
        return std::unique_ptr<T>(self);
    }

    Node* parent() const { return parent_; }
    /// The children in drawing order. A copy, so the tree may change while it is walked.
    std::vector<Node*> children() const;
    std::size_t childCount() const { return children_.size(); }

    /// A direct child; of several, the one drawn first. Throws if there is none or it is not a `T`.
    template <class T = Node>
    T* child(NodeKey key) const {
        return required(lookUp(key, Depth::Children), key)->template as<T>();
    }
    /// The nearest descendant. A name may be a path, "list/title", whose steps are each looked up so. Throws likewise.
    template <class T = Node>
    T* find(NodeKey key) const {
        return required(lookUp(key, Depth::Descendants), key)->template as<T>();
    }
    /// The same two, giving nullptr instead of throwing.
    template <class T = Node>
    T* tryChild(NodeKey key) const {
        return dynamic_cast<T*>(lookUp(key, Depth::Children));
    }
    template <class T = Node>
    T* tryFind(NodeKey key) const {
        return dynamic_cast<T*>(lookUp(key, Depth::Descendants));
    }
    /// Whether `other` is this node's parent or a further ancestor.
    bool isBelow(const Node& other) const { return parent_ && (parent_ == &other || parent_->isBelow(other)); }
    /// The nearest node above this one that is a `T`, or nullptr.
    template <class T>
    T* ancestor() const {
        for (Node* node = parent_; node; node = node->parent_) {
            if (T* match = dynamic_cast<T*>(node)) return match;
        }
        return nullptr;
    }
    /// This node as a `T`. Throws if it is none.
    template <class T>
    T* as() {
        T* self = dynamic_cast<T*>(this);
        if (!self) failNotA(typeid(T));
        return self;
    }

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    int z() const { return z_; }
    void setZ(int z);
    /// Lifts the drawing of this node and all below it out of the tree's order. Touch order stays as it was.
    void setGlobalZ(int z) { globalZ_ = z; }
    int globalZ() const { return globalZ_; }

    // Place and shape

    /// Where the anchor lies in the parent's space.
    Vec2 position() const { return position_; }
    void setPosition(Vec2 position) { position_ = position; }
    void setPosition(float x, float y) { position_ = {x, y}; }
    float x() const { return position_.x; }
    float y() const { return position_.y; }
    void setX(float x) { position_.x = x; }
    void setY(float y) { position_.y = y; }

    /// A negative scale mirrors.
    float scaleX() const { return scale_.x; }
    float scaleY() const { return scale_.y; }
    void setScale(float scale) { scale_ = {scale, scale}; }
    void setScale(float x, float y) { scale_ = {x, y}; }
    void setScaleX(float scale) { scale_.x = scale; }
    void setScaleY(float scale) { scale_.y = scale; }
    float rotation() const { return rotation_; }
    void setRotation(float degrees) { rotation_ = degrees; }

    /// The point that the node is placed by and turns and scales about, as fractions of its size.
    Vec2 anchor() const { return anchor_; }
    void setAnchor(Vec2 anchor) { anchor_ = anchor; }
    /// Makes the position mean the unscaled lower left corner, as a layer's does; the anchor stays the pivot.
    void setIgnoresAnchor(bool ignores) { ignoresAnchor_ = ignores; }

    /// Before scaling.
    Size size() const { return size_; }
    float width() const { return size_.width; }
    float height() const { return size_.height; }
    void setSize(Size size);

    /// What the node covers in its own space: its size, unless a class knows better.
    virtual Rect localBounds() const { return {{}, size_}; }
    /// The same in the parent's space and in the world.
    Rect bounds() const { return localToParent().apply(localBounds()); }
    Rect worldBounds() const { return localToWorld().apply(localBounds()); }

    Affine localToParent() const;
    Affine localToWorld() const;
    Vec2 toWorld(Vec2 local) const { return localToWorld().apply(local); }
    /// The origin if the node is scaled to nothing.
    Vec2 toLocal(Vec2 world) const;
    /// Where `position` lies in the world.
    Vec2 worldPosition() const { return parent_ ? parent_->toWorld(position_) : position_; }

    // Looks

    bool isVisible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }
    /// Visible, and so is every ancestor.
    bool isShown() const;

    /// From 0 to 255.
    int opacity() const { return tint_.a; }
    void setOpacity(int opacity) { tint_ = tint_.withAlpha(opacity); }
    /// Multiplies what the node draws. The colour's alpha is ignored.
    Color color() const { return tint_.withAlpha(255); }
    void setColor(Color color) { tint_ = color.withAlpha(tint_.a); }
    /// Whether this node's opacity, or colour, also applies to everything below it. Both start off.
    void setCascadeOpacity(bool cascade) { cascadesOpacity_ = cascade; }
    void setCascadeColor(bool cascade) { cascadesColor_ = cascade; }

    /// The words that a player reads on this very node, if any.
    virtual std::string visibleText() const { return {}; }

    // Time. All of this waits until the node is running, rests under a pushed scene and follows the game speed.

    /// In the running scene: between `onEnter` and `onExit`.
    bool isRunning() const { return running_; }
    /// Starts an action on the next frame, never inside this call.
    void run(Action action, int tag = kNoTag);
    /// Calls back once, or again and again. These are actions: stopping the node's actions drops them.
    void delay(float seconds, std::function<void()> callback, int tag = kNoTag);
    void every(float seconds, std::function<void()> callback, int tag = kNoTag);
    void stopAction(int tag);
    void stopAllActions();
    bool hasAction(int tag) const;
    bool hasActions() const;
    /// Has `onUpdate` called each frame, after the actions; lower priorities first.
    void enableUpdate(int priority = 0);
    void disableUpdate();

    // Touch

    /// Adds a listener that hears touches while this node is running.
    Subscription listenToTouches(TouchHandlers handlers);
    /// Keeps every touch, and the wheel, from all that lies behind this node while it shows.
    Subscription swallowTouches() { return listenToTouches({.swallow = true}); }
    bool hasTouchListener() const { return !touchListeners_.empty(); }
    /// Whether a point of the world lies on this node, which is shown and not clipped away there.
    bool hitTest(Vec2 world) const;
    /// Whether some ancestor clips this node away at a point of the world.
    bool isClippedAt(Vec2 world) const;

    // Drawing

    /// Draws this node and all below it. The tint in `inherited` is what cascades from above.
    void visit(Renderer& renderer, const DrawState& inherited);

    /// The class's name without its namespace.
    std::string className() const;
    /// How many nodes exist.
    static std::size_t liveCount();

protected:
    /// The node has come into the running scene, also again after a pushed scene. Children hear it first.
    virtual void onEnter() {}
    /// Follows `onEnter` when the scene's transition is over, or at once if there is none.
    virtual void onEnterTransitionFinish() {}
    /// The node leaves the running scene: removed, detached, covered or replaced.
    virtual void onExit() {}
    virtual void onResize() {}
    virtual void onUpdate(float /*seconds*/) {}
    /// Answers true to keep a turn of the wheel from the nodes behind. Asked of every shown node, foremost first.
    virtual bool onWheel(Vec2 /*world*/, Vec2 /*notches*/) { return false; }
    /// A clipping class answers whether it hides its children at a point of the world.
    virtual bool clipsChildrenAt(Vec2 /*world*/) const { return false; }

    /// Draws the node's own picture.
    virtual void draw(Renderer& /*renderer*/, const DrawState& /*state*/) {}
    /// Draws the children behind, the node, and the children in front. A clipping class wraps this.
    /// `forChildren` differs from `state` in holding only the tint that cascades.
    virtual void drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren);

private:
    friend class Director;
    friend class TouchDispatcher;
    friend std::shared_ptr<const Life> detail::lifeOf(const Node* node);

    enum class Depth { Children, Descendants };

    Node* adopt(Node* child, std::optional<int> z, std::optional<int> tag);
    void release();
    void sortChildren() const;
    std::vector<Ref<Node>> childRefs() const;
    Node* lookUp(NodeKey key, Depth depth) const;
    Node* required(Node* found, NodeKey key) const;
    [[noreturn]] void failNotA(const std::type_info& type) const;
    std::string describe() const;

    void enter();
    void finishEntering();
    void exit();
    void markRemoved();
    void followRunning();

    std::shared_ptr<Life> life_;
    Node* parent_ = nullptr;
    mutable std::vector<std::unique_ptr<Node>> children_;
    std::uint64_t arrival_ = 0;  ///< orders siblings of equal z
    std::string name_;
    int tag_ = kNoTag;
    int z_ = 0;
    int globalZ_ = 0;

    Vec2 position_;
    Vec2 scale_{1, 1};
    Vec2 anchor_;
    Size size_;
    float rotation_ = 0;
    Color tint_;

    bool visible_ = true;
    bool ignoresAnchor_ = false;
    bool cascadesOpacity_ = false;
    bool cascadesColor_ = false;
    bool running_ = false;
    bool entered_ = false;  ///< has heard `onEnterTransitionFinish`
    mutable bool unsorted_ = false;

    std::unique_ptr<ActionPlayer> actions_;
    std::optional<int> updatePriority_;
    Subscription updates_;
    std::vector<std::shared_ptr<TouchListener>> touchListeners_;
};

}  // namespace engine
