#pragma once

#include <map>
#include <optional>

#include "client/Com/Engine.h"
#include "client/Global/DailyLiveness.h"
#include "engine/Render/ColorLayer.h"

namespace salient {

/// The first screen of the daily liveness: the day's tasks, and four tiers that their points open. It shares the mask
/// of claimed tiers with the others.
class Activity : public engine::ColorLayer {
public:
    Activity();

private:
    void showTasks();
    void show();
    void showTier(int tier);
    void claim(int tier);

    std::optional<DailyLiveness::State> state_;
    std::map<int, Ref<Node>> rows_;  ///< By the task's id.
    Ref<Node> panel_;
};

}  // namespace salient
