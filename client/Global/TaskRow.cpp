/*
 * Joins task records with their rows of `TaskTemp` for the screens that list them. Everything
 * rests on `taskTemplateOf`: a task without a template is of no type, gets no row and is left out
 * of the groups. The rows and groups are copies, so they have to be built again after the player's
 * tasks change.
 */
#include "client/Global/TaskRow.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr int kLastRewardedCamp = 6;
/// A template's `jump` reads "big chapter,chapter,stage".
constexpr std::size_t kStageField = 2;

/// A task without a reward of its own has one for each camp.
const std::string& rewardText(const Row& task) {
    // Both an empty text and "0" mean no reward of its own. Camp 3 then reads `campReward3`; a
    // camp outside 1 to 6, or a task without a `TaskReward` row, falls back to this text.
    const std::string& own = task.text("reward");
    const int camp = PlayerInfo::state.player.camp;
    if ((!own.empty() && own != "0") || camp < 1 || camp > kLastRewardedCamp) return own;
    const Row* byCamp = DataManager::getDataItem("TaskReward", "taskTempID", task.text("tempID"));
    return byCamp ? byCamp->text(fmt::format("campReward{}", camp)) : own;
}

bool isOfType(const TaskSnap& task, TaskType type) {
    const Row* row = taskTemplateOf(task);
    return row && TaskType{row->integer("Tasktype")} == type;
}

TaskRow rowOf(const TaskSnap& task, const Row& temp) {
    // Decides for progress and target together, so that both tell of the same condition. If the
    // template has 0 and 5 and the record's `conditionTwo` is 3, the row shows 3 of 5.
    const bool countsFirst = temp.integer("conditionOne") != 0;
    // Whether a task is new is known only from the player's own list; one that is not in it counts
    // as not new.
    const TaskEntry* known = findRecord(PlayerInfo::state.newTaskSnaps, &TaskEntry::taskID, task.taskID);
    // "1,4,12" gives stage 12. With fewer than three fields there is no stage.
    const std::vector<int> jump = temp.integers("jump", ',');
    return {.taskID = task.taskID,
            .tempID = task.tempID,
            .isFinish = task.finish == 1,
            .isNew = known && known->isNew,
            .taskType = static_cast<TaskType>(temp.integer("Tasktype")),
            .title = temp.text("title"),
            .describe = temp.text("describe"),
            .progress = countsFirst ? task.conditionOne : task.conditionTwo,
            .target = temp.integer(countsFirst ? "conditionOne" : "conditionTwo"),
            .jumpStage = jump.size() > kStageField ? std::optional(jump[kStageField]) : std::nullopt,
            .jumpID = temp.integer("jumpUI"),
            .reward = Tool::splitGoods1(rewardText(temp)),
            .getExp = temp.integer("addPlayerExp")};
}

}  // namespace

const Row* taskTemplateOf(const TaskSnap& task) {
    return DataManager::getDataItem("TaskTemp", "tempID", task.tempID);
}

bool isMainTask(const TaskSnap& task) {
    return isOfType(task, TaskType::Main);
}

bool isLevelGoal(const TaskSnap& task) {
    return isOfType(task, TaskType::Level);
}

std::vector<TaskRow> taskRowsOf(const std::vector<TaskSnap>& tasks) {
    std::vector<TaskRow> rows;
    for (const TaskSnap& task : tasks) {
        if (const Row* temp = taskTemplateOf(task)) rows.push_back(rowOf(task, *temp));
    }
    return rows;
}

std::vector<TaskRow> currentTaskRows() {
    return taskRowsOf({PlayerInfo::state.newTaskSnaps.begin(), PlayerInfo::state.newTaskSnaps.end()});
}

PlayerInfo::TasksByLevel PlayerInfo::arrangeTask() {
    TasksByLevel groups;
    for (const TaskEntry& task : state.newTaskSnaps) {
        // Of two tasks with the same template, the later one replaces the earlier.
        if (const Row* row = taskTemplateOf(task)) groups[row->integer("level")][task.tempID] = task;
    }
    return groups;
}

}  // namespace salient
