#pragma once

#include <set>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Row.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// Plays one animation of each unit skin, many times faster than the game does, and logs those whose "damage" events
/// are not as many as the templates say. A battle would deal a wrong number of hits with them.
class TestAvatar : public Layer {
public:
    /// Checks the attack of every monster. Entering the screen begins it.
    void StartTest();
    /// Checks the skill of every troop.
    void Skill();

protected:
    void onEnter() override { StartTest(); }

private:
    /// What to play, and how often it must hit. With an empty animation the skeleton is only shown.
    struct Task {
        std::string file;
        std::string animation;
        int hits = 0;
    };
    struct Pass {
        std::vector<Row> rows;
        std::string_view label;
        /// Nothing for a row that is not to be compared.
        std::function<std::optional<Task>(const Row&)> taskOf;
    };

    void begin(Pass pass);
    void next();
    bool play(const Row& row);
    void finish();

    Pass pass_;
    std::size_t cur_index_ = 0;
    std::set<std::string> testedTable_;
    Ref<engine::Skeleton> avatar_;
    int expected_ = 0;
    int counted_ = 0;
};

}  // namespace salient
