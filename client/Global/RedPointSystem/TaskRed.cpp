/*
 * Derives the marks of tasks from the task list in one pass and keeps them for the login. The
 * queries read only the result, so updateTask has to run after the list changes.
 */
#include "client/Global/RedPointSystem/TaskRed.h"

#include "client/Com/EventHelper.h"
#include "client/Global/LoginState.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/Marks.h"
#include "client/Global/TaskRow.h"
#include "common/Data/Row.h"

namespace salient::TaskRed {
namespace {

struct TaskMarks {
    Marks<std::string> stages;  ///< By a template's `jump`: "big chapter,chapter,stage id".
    Marks<int> screens;         ///< By its `jumpUI`.
    bool hasFinished = false;
};

TaskMarks& marks = LoginState::make<TaskMarks>();

}  // namespace

void updateTask() {
    marks = {};
    for (const TaskEntry& task : PlayerInfo::state.newTaskSnaps) {
        const Row* row = taskTemplateOf(task);
        // Tasks without a template row and level goals leave no mark, not even as finished.
        if (!row || isLevelGoal(task)) continue;
        if (task.finish == 1) marks.hasFinished = true;
        // A task marks one target at most: its jumpUI counts only when jump is empty.
        if (!row->text("jump").empty()) {
            marks.stages.set(row->text("jump"), task.finish == 0);
        } else if (!row->text("jumpUI").empty()) {
            marks.screens.set(row->integer("jumpUI"), task.finish == 0);
        }
    }
    EventHelper::sendEvent(Constant::Event::NET_TASK_UPDATE);
}

bool isHasRed() {
    return marks.hasFinished;
}

bool checkPoints() {
    return marks.stages.has();
}

bool checkPoints(int bigChapterID, int chapterID, int stageID) {
    // The text must equal the template's jump exactly, as in "1,2,30" without spaces.
    return marks.stages.has(fmt::format("{},{},{}", bigChapterID, chapterID, stageID));
}

bool checkView(std::optional<int> jumpID) {
    return marks.screens.has(jumpID);
}

}  // namespace salient::TaskRed
