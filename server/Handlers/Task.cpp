/*
 * Follows tasks from opening to claim, and rewards levels whose goals are all finished. A row of
 * `TaskTemp` that is due becomes an open task, which then advances in two ways: `countForTasks`
 * feeds it deeds as they happen, and `reviewTasks` measures it against the player's state.
 * Claiming moves it to the claimed list, which in turn lets its followers open. Level goals are
 * the exception, staying open while the reward is claimed for the level as a whole. A new day
 * clears the daily claims and the day's deeds before the next review.
 */
#include "common/Protocol/Task.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Data/TaskType.h"
#include "common/Protocol/Attainment.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Goals.h"

namespace salient::server {
namespace {

// One entry for each kind of deed, which `countForTasks` adds to.
struct DeedCount {
    int deed = 0;
    int count = 0;
    FIELDS(deed, count)
};

struct Tasks {
    static constexpr std::string_view kKey = "tasks";
    std::vector<TaskSnap> open;  ///< Finished ones stay here until they are claimed.
    // Consulted by `isDue` too: a task opens only after its predecessor is in here.
    std::vector<int> claimed;
    std::vector<int> claimedLevels;  ///< Those whose goals have brought their reward.
    std::vector<DeedCount> today;    ///< For the daily tasks that open later in the day.
    FIELDS(open, claimed, claimedLevels, today)

    bool isClaimed(int tempID) const { return std::ranges::count(claimed, tempID) > 0; }

    // Works for a task that was never open as well, which `skipDoneMainTasks` needs. References
    // into `open` are no longer good afterwards.
    void close(int tempID) {
        std::erase_if(open, [&](const TaskSnap& task) { return task.tempID == tempID; });
        claimed.push_back(tempID);
    }
};

const Row* findTask(int tempID) {
    return DataManager::getDataItem("TaskTemp", "tempID", tempID);
}

// False for a tempID without a row.
bool isOfType(int tempID, TaskType type) {
    const Row* row = findTask(tempID);
    return row && TaskType{row->integer("Tasktype")} == type;
}

/// A task without a reward of its own has one for each camp.
const std::string& rewardOf(const Row& task, int camp) {
    // A reward of "0" counts as none, just like an empty one. A player of camp 2 then gets the
    // text of `campReward2`.
    if (const std::string& reward = task.text("reward"); !reward.empty() && reward != "0") return reward;
    return DataManager::requireItem("TaskReward", "taskTempID", task.text("tempID"))
        .text(fmt::format("campReward{}", camp));
}

// A `previous` of 0 means no predecessor. Whether the task is already open is not asked here;
// `reviewTasks` finds that out first.
bool isDue(const Player& player, const Tasks& tasks, const Row& row) {
    const int previous = row.integer("previous");
    return player.record.level >= row.integer("level") && (previous == 0 || tasks.isClaimed(previous)) &&
           !tasks.isClaimed(row.integer("tempID"));
}

// Takes a copy, so the status goes into the message and not into the stored task.
void tell(Player& player, TaskSnap task, ProgressStatus status) {
    task.status = status;
    player.push(TaskChangeNotify{.taskSnaps = {task}});
}

/// Measures the open tasks and opens those that have become due.
void reviewTasks(Player& player) {
    Tasks& tasks = player.state<Tasks>();
    for (const Row* row : DataManager::getTempData("TaskTemp")) {
        const int tempID = row->integer("tempID");
        if (TaskSnap* task = findBy(tasks.open, &TaskSnap::tempID, tempID)) {
            if (Goal(*row).advance(*task, player)) tell(player, *task, ProgressStatus::Changed);
        } else if (isDue(player, tasks, *row)) {
            TaskSnap& fresh = tasks.open.emplace_back(TaskSnap{.taskID = player.newId(), .tempID = tempID});
            // The result does not matter here, as a fresh task is sent in any case.
            Goal(*row).advance(fresh, player);
            if (isOfType(tempID, TaskType::Daily)) {
                // Deeds done before the task opened still count: if today's entry stands at 3, the
                // task starts with those 3.
                for (const auto& [deed, count] : tasks.today) Goal(*row).advance(fresh, DeedDone{Deed{deed}, count});
            }
            tell(player, fresh, ProgressStatus::New);
        }
    }
}

GetAllTaskRequest::Reply listTasks(Player& player, const GetAllTaskRequest&) {
    return {.taskSnaps = player.state<Tasks>().open};
}

GetTaskRewardRequest::Reply claimTask(Player& player, const GetTaskRewardRequest& request) {
    Tasks& tasks = player.state<Tasks>();
    const int tempID = given(request.tempID);
    refuseUnless(found(findBy(tasks.open, &TaskSnap::tempID, tempID), "任务不存在").finish == 1, "任务尚未完成");
    const Row& row = found(findTask(tempID));
    // Closing a single goal would take it out of `open`, where `areLevelGoalsMet` looks for it,
    // and the level could no longer be claimed.
    refuseUnless(!isOfType(tempID, TaskType::Level), "等级目标须一并领取");
    // Has to come before the review below, which can then open the follower within the same
    // request.
    tasks.close(tempID);
    grant(player, rewardOf(row, player.record.camp));
    gainExp(player, row.integer("addPlayerExp"));
    reviewTasks(player);
    return {.result = 1};
}

// A goal that is not open counts as unfinished. A level without goals counts as met, since there
// is none to fail.
bool areLevelGoalsMet(const Tasks& tasks, int level) {
    return std::ranges::none_of(
        DataManager::getDataTableByTowKeys("TaskTemp", "Tasktype", TaskType::Level, "level", level),
        [&](const Row* goal) {
            const TaskSnap* task = findBy(tasks.open, &TaskSnap::tempID, goal->integer("tempID"));
            return !task || task->finish != 1;
        });
}

/// The levels that the player has reached.
AttainmentAddReply listLevels(Player& player, const GetAttainmentAddRequest&) {
    const Tasks& tasks = player.state<Tasks>();
    AttainmentAddReply reply;
    for (const Row* row : DataManager::getTempData("TaskReward")) {
        const int level = row->integer("level");
        // `rewardOf` reads the same table by task, so rows that carry no level are passed over.
        if (level == 0 || level > player.record.level) continue;
        // The level travels as `taskType`; `reward` says that it has been claimed, not that it can
        // be.
        reply.attainmentAddSnaps.push_back({.taskType = level,
                                            .finish = areLevelGoalsMet(tasks, level),
                                            .reward = std::ranges::count(tasks.claimedLevels, level) > 0});
    }
    return reply;
}

AttainmentAddReply claimLevel(Player& player, const GetAttainmentRewardRequest& request) {
    Tasks& tasks = player.state<Tasks>();
    const int level = given(request.level);
    const Row& row = found(DataManager::getDataItem("TaskReward", "level", level), "没有该等级的奖励");
    refuseUnless(areLevelGoalsMet(tasks, level), "目标尚未全部完成");
    refuseUnless(std::ranges::count(tasks.claimedLevels, level) == 0, "奖励已经领取");
    // Recorded before the reply is put together, so the list already shows this level as claimed.
    tasks.claimedLevels.push_back(level);
    grant(player, row.text("reward"));
    return listLevels(player, {});
}

// Adds to the day's count even when no open task wants the deed, because a daily task may open
// later.
void countForTasks(Player& player, const DeedDone& done) {
    Tasks& tasks = player.state<Tasks>();
    const int deed = static_cast<int>(done.deed);
    DeedCount* earlier = findBy(tasks.today, &DeedCount::deed, deed);
    (earlier ? *earlier : tasks.today.emplace_back(DeedCount{.deed = deed})).count += done.count;
    for (TaskSnap& task : tasks.open) {
        const Row* row = findTask(task.tempID);
        if (row && Goal(*row).advance(task, done)) tell(player, task, ProgressStatus::Changed);
    }
}

void measureForTasks(Player& player, const AccountChanged&) {
    reviewTasks(player);
}

// The day's deeds must be cleared before the review, or yesterday's would count for the tasks it
// opens. Dropping the daily claims is what lets those tasks become due again.
void renewDailyTasks(Player& player, const DayBegan&) {
    Tasks& tasks = player.state<Tasks>();
    tasks.today.clear();
    std::erase_if(tasks.claimed, [](int tempID) { return isOfType(tempID, TaskType::Daily); });
    for (TaskSnap& task : tasks.open) {
        // A daily task without progress is already as it should be, and the client need not hear
        // of it.
        if (!isOfType(task.tempID, TaskType::Daily) || task.conditionOne == 0) continue;
        task.conditionOne = task.finish = 0;
        tell(player, task, ProgressStatus::Changed);
    }
    reviewTasks(player);
}

void fillSnapshot(Player& player, const Entering& event) {
    // Comes first, so that the snapshot includes tasks that have only now become due.
    reviewTasks(player);
    event.snapshot.attainmentSnapList = player.state<Tasks>().open;
}

/// The veteran takes the main line up where his campaign stands.
void skipDoneMainTasks(Player& player, const VeteranPrepared&) {
    for (const Row* row : DataManager::getDataInsertTable("TaskTemp", "Tasktype", TaskType::Main)) {
        // Stops at the first unmet goal, even if a later one is met. The tasks before it are
        // closed without a reward, and the review can then open this one as their follower.
        if (!Goal(*row).isMetBy(player)) break;
        player.state<Tasks>().close(row->integer("tempID"));
    }
}

const Registration taskHandlers{listTasks,       claimTask,       listLevels,   claimLevel,       countForTasks,
                                measureForTasks, renewDailyTasks, fillSnapshot, skipDoneMainTasks};

}  // namespace
}  // namespace salient::server
