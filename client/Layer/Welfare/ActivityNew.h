#pragma once

#include <map>
#include <optional>

#include "client/Com/Engine.h"
#include "client/Global/DailyLiveness.h"

namespace salient {

/// The popup of the daily liveness, for a `CoverLayerManager`: up to ten tasks, and the tiers that their points open.
class ActivityNew : public Node {
public:
    ActivityNew();

private:
    void showTasks();
    void show();
    void showTiers();
    void showReward(Node& box, int tier);
    void claim(int tier);

    std::optional<DailyLiveness::State> state_;
    std::map<int, Ref<Node>> rows_;  ///< By the task's id.
    Ref<Node> bar_;
};

}  // namespace salient
