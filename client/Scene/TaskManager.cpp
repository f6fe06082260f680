/*
 * Fills up to three tracker slots from the task snapshots and routes taps on them. Rows come from
 * show(), called by the listener on the player's state and by the bar with a server reply;
 * `taskList_` keeps the whole list, which a tap on a finished task hands to the task list.
 */
#include "client/Scene/TaskManager.h"

#include <fmt/format.h>

#include "client/Com/Routes/Tasks.h"
#include "client/Global/LoginState.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/JumpRouter.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {

bool& IS_IN_TASKLAYER = LoginState::make<bool>();

namespace {

constexpr int kTaskSlots = 3;
constexpr Vec2 kTaskYellowMark{170, 30};

Action blinking() {
    return act::forever(act::sequence({act::fadeOut(0.2f), act::delay(0.15f), act::fadeIn(0.2f), act::delay(0.1f)}));
}

}  // namespace

TaskManager::TaskManager() {
    add(csh::createNormal("res/ncsui/Task.json"));
    for (int number = 1; number <= kTaskSlots; ++number) {
        slot(number)->setVisible(number == 1);
        slot(number)->child("img_finish")->run(blinking());
    }
}

ui::Widget* TaskManager::slot(int number) const {
    return find<ui::Widget>(fmt::format("img_{}", number));
}

void TaskManager::onEnter() {
    listeners_.add(PlayerInfo::keepShown(this, [this] { updateTask(); }));
}

void TaskManager::updateTask() {
    show({PlayerInfo::state.newTaskSnaps.begin(), PlayerInfo::state.newTaskSnaps.end()});
}

std::vector<TaskRow> TaskManager::getDataByTaskList(const std::vector<TaskSnap>& tasks) {
    const std::vector<TaskRow> rows = taskRowsOf(tasks);
    std::vector<TaskRow> firsts;
    // The order of types is the order of slots, and a missing type leaves no gap: with no side
    // task, the daily one takes slot 2. A fourth type would need a fourth slot.
    for (const TaskType type : {TaskType::Main, TaskType::Side, TaskType::Daily}) {
        if (const TaskRow* row = findRecord(rows, &TaskRow::taskType, type)) firsts.push_back(*row);
    }
    return firsts;
}

void TaskManager::show(std::vector<TaskSnap> tasks) {
    taskList_ = std::move(tasks);
    // Hidden first, so that slots beyond the new rows don't keep an old task.
    for (int number = 1; number <= kTaskSlots; ++number) slot(number)->setVisible(false);
    int number = 1;
    for (const TaskRow& task : getDataByTaskList(taskList_)) fillSlot(number++, task);
}

void TaskManager::fillSlot(int number, const TaskRow& task) {
    ui::Widget* face = slot(number);
    face->setVisible(true);
    face->child<engine::Label>("lab_txt")->setText(task.title);
    face->child("glow")->setVisible(task.isFinish);
    face->child("img_finish")->setVisible(!task.isFinish);
    ShowRedPoint::LogicYellow(face, !task.isFinish, kTaskYellowMark);
    // Copies the task, as the rows live only as long as show() runs.
    face->onTap([this, task] { tapped(task); });
}

void TaskManager::tapped(const TaskRow& task) {
    if (IS_IN_TASKLAYER) return;
    if (!task.isFinish) {
        JumpRouter::follow(task, JumpCaller::TaskTracker);
        return;
    }
    // The tracker's parent is the bar, and the bar's parent hosts the tutorial.
    GuideHost::of(parent()->parent()).showHelpLayer();
    // The tutorial may just have asked for the list itself.
    if (!IS_IN_TASKLAYER) Routes::openTaskList(taskList_);
}

}  // namespace salient
