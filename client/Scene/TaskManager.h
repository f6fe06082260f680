#pragma once

#include <vector>

#include "client/Com/Listeners.h"
#include "client/Global/TaskRow.h"
#include "common/Protocol/Task.h"
#include "engine/UI/Widget.h"

namespace salient {

/// The task list is open, or about to be.
extern bool& IS_IN_TASKLAYER;

/// The task tracker of the top bar: up to three slots, each naming the first task of one type. A tap on a finished
/// task opens the task list; one on an open task leads to where it is done.
class TaskManager : public Node {
public:
    TaskManager();

    void show(std::vector<TaskSnap> tasks);
    /// The first slot, for the tutorial's finger.
    Node* img_1() const { return slot(1); }

    /// The task of each slot: the first main, side and daily one, as far as there are any.
    static std::vector<TaskRow> getDataByTaskList(const std::vector<TaskSnap>& tasks);

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    ui::Widget* slot(int number) const;
    void updateTask();
    void fillSlot(int number, const TaskRow& task);
    void tapped(const TaskRow& task);

    std::vector<TaskSnap> taskList_;
    Listeners listeners_;
};

}  // namespace salient
