#pragma once

#include <forward_list>
#include <vector>

#include "engine/Action/Action.h"
#include "engine/Scene/Subscription.h"

namespace engine {

class ActionRoster;

/// Performs the actions of one node. It is on the roster only while it has work and the node is running.
class ActionPlayer : public Pooled {
public:
    explicit ActionPlayer(Node& node);
    ~ActionPlayer();
    ActionPlayer(const ActionPlayer&) = delete;
    ActionPlayer& operator=(const ActionPlayer&) = delete;

    void add(Action action, int tag);
    void stop(int tag);
    void stopAll();
    bool has(int tag) const;
    bool isBusy() const;

    /// To be called when the node starts or stops running.
    void followNode();

private:
    friend class ActionRoster;
    struct Performance;

    void advance(float seconds, std::uint64_t frame);

    Node& node_;
    std::pmr::forward_list<Performance> performances_;  ///< oldest first
    ActionRoster* roster_ = nullptr;
    std::size_t place_ = 0;  ///< on that roster
};

/// The players that have work, which it advances each frame in the order they came. They are by far the most that
/// happens in a frame, and one list of them is much kinder to the processor's cache than a timer for each.
class ActionRoster {
public:
    void join(ActionPlayer& player);
    void leave(ActionPlayer& player);
    std::size_t size() const;

private:
    void advance(float seconds);
    void closeGaps();

    std::vector<ActionPlayer*> players_;  ///< null where one has left
    bool hasGaps_ = false;
    Subscription ticks_;
};

}  // namespace engine
