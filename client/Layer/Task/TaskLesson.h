#pragma once

#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

/// The two tutorial lessons that take place on the task list: claiming the reward of the first and the second stage.
class TaskLesson {
public:
    /// The task list's guide targets.
    static constexpr int kFirstButton = 1;
    static constexpr int kCloseButton = 3;

    explicit TaskLesson(GuideHost& list) : list_(list) {}

    /// Takes the tutorial one sub-step on, if it stands in a lesson. `host` receives the overlay if there is none yet.
    void advance(Node* host);
    /// Leads on if the reward has been claimed, but not shown: its reply was lost.
    void resume();

private:
    GuideHost& list_;
    HelpSlot help_;
};

}  // namespace salient
