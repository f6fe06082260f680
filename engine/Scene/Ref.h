#pragma once

#include <concepts>
#include <cstddef>
#include <memory>

namespace engine {

class Node;

/// Where a node stands. A removed node is out of the game but stays in memory until the frame ends.
enum class Life : char { Present, Removed, Destroyed };

namespace detail {
std::shared_ptr<const Life> lifeOf(const Node* node);
[[noreturn]] void failDeadRef();
}  // namespace detail

/// A weak handle on a node: the only way to remember one from frame to frame.
/// It tests false once the node is removed, and throws if it is used when empty or after the node is destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* node) : node_(node), life_(detail::lifeOf(node)) {}
    template <class Derived>
    requires std::convertible_to<Derived*, T*> Ref(const Ref<Derived>& other) : Ref(other.get()) {}

    /// The node, or nullptr if there is none or it has been removed.
    T* get() const { return life_ && *life_ == Life::Present ? node_ : nullptr; }
    explicit operator bool() const { return get() != nullptr; }

    T* operator->() const {
        if (!life_ || *life_ == Life::Destroyed) detail::failDeadRef();
        return node_;
    }
    T& operator*() const { return *operator->(); }

    bool operator==(const Ref& other) const { return get() == other.get(); }
    bool operator==(const T* node) const { return get() == node; }

private:
    T* node_ = nullptr;
    std::shared_ptr<const Life> life_;
};

/// Whom a callback belongs to: it is dropped when that node is removed, but not when a pushed scene covers it.
class Owner {
public:
    Owner(const Node* node) : life_(detail::lifeOf(node)), bound_(true) {}
    template <class T>
    Owner(const Ref<T>& node) : Owner(node.get()) {}
    Owner(std::nullptr_t) = delete;

    /// For work that must happen even when its screen is gone. Such a callback holds nodes only by `Ref`.
    static Owner none() { return {}; }

    bool isAlive() const { return !bound_ || (life_ && *life_ == Life::Present); }
    bool operator==(const Owner&) const = default;

private:
    Owner() = default;

    std::shared_ptr<const Life> life_;
    bool bound_ = false;
};

}  // namespace engine
