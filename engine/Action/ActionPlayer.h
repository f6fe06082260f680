#pragma once

#include <memory>
#include <vector>

#include "engine/Action/Action.h"
#include "engine/Scene/Subscription.h"

namespace engine {

/// Performs the actions of one node. It is known to the scheduler only while it has work and the node is running.
class ActionPlayer {
public:
    explicit ActionPlayer(Node& node);
    ~ActionPlayer();

    void add(Action action, int tag);
    void stop(int tag);
    void stopAll();
    bool has(int tag) const;
    bool isBusy() const;

    /// To be called when the node starts or stops running.
    void followNode();

private:
    struct Performance;
    void advance(float seconds);

    Node& node_;
    std::vector<std::unique_ptr<Performance>> performances_;
    Subscription ticks_;
};

}  // namespace engine
