#pragma once

#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

class NewTaskLayer;

/// The two tutorial lessons that take place on the task list: claiming the reward of the first and the second stage.
class TaskLesson {
public:
    /// The task list's guide targets.
    static constexpr int kFirstButton = 1;
    static constexpr int kCloseButton = 3;

    explicit TaskLesson(NewTaskLayer& list) : list_(list) {}

    /// Takes the tutorial one sub-step on, if it stands in a lesson. `reward` is the button of the popup that shows
    /// what has just been claimed.
    void advance(const Node* reward = nullptr);
    /// Leads on if the reward has been claimed, but not shown: its reply was lost.
    void resume();
    /// The player closes the list.
    void end();

private:
    NewTaskLayer& list_;
    HelpSlot help_;
};

}  // namespace salient
