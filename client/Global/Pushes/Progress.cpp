// Tasks and achievements have been added or have advanced.

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Toast.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Pushes/Pushes.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/TaskRed.h"
#include "client/Global/TaskRow.h"
#include "common/Data/Row.h"
#include "common/Stats/Parsers.h"

namespace salient::PlayerInfo {
namespace {

/// The first task of the main line, or else the first of all.
int taskToHighlight() {
    // The list must not be empty, or front() has nothing to return. It holds here because
    // changeTask announces while the old record is still stored.
    const auto found = std::ranges::find_if(state.newTaskSnaps, isMainTask);
    return (found != state.newTaskSnaps.end() ? *found : state.newTaskSnaps.front()).tempID;
}

// A task counts in one of two conditions: the second if the template's conditionOne is 0, else the
// first. The same choice picks the counter in the records and the target in the template. With a
// counter going from 3 to 5 and a target of 10, the toast ends in +2(5/10).
void showProgress(const Row& row, const TaskSnap& before, const TaskSnap& now) {
    const bool countsSecond = row.integer("conditionOne") == 0;
    const auto counter = countsSecond ? &TaskSnap::conditionTwo : &TaskSnap::conditionOne;
    const int added = now.*counter - before.*counter;
    // A record may arrive with its counter unchanged or lowered, which is no progress to show.
    if (added <= 0) return;
    const int target = row.integer(countsSecond ? "conditionTwo" : "conditionOne");
    Routes::showToast(fmt::format("任务:{}+{}({}/{})", row.text("title"), added, now.*counter, target));
}

// Unfinished tasks get a toast, finished ones a queued message if their template has isJumpUI 1.
// Tasks without a template and level goals stay silent.
void announce(const TaskSnap& before, const TaskSnap& now) {
    const Row* row = taskTemplateOf(now);
    if (!row || isLevelGoal(now)) return;
    if (now.finish != 1) {
        showProgress(*row, before, now);
    } else if (row->integer("isJumpUI") == 1) {
        MsgQueue::insertMsg({.tempID = now.tempID, .highLightTempID = taskToHighlight()});
    }
}

void changeTask(const TaskSnap& record) {
    const auto stored = std::ranges::find(state.newTaskSnaps, record.tempID, &TaskEntry::tempID);
    if (stored == state.newTaskSnaps.end()) {
        // A task that isn't stored is added only while unfinished, and nothing is announced, since
        // there is no earlier count to compare with.
        if (record.finish != 1) playerState().newTaskSnaps.push_back({record, true});
        return;
    }
    // Both this call and the copy of isNew need the old record, so they come before erase, which
    // invalidates `stored`.
    announce(*stored, record);
    const bool isNew = stored->isNew;
    playerState().newTaskSnaps.erase(stored);
    // The changed task moves to the end of the list but keeps its isNew mark, so mere progress
    // doesn't make it look new again.
    playerState().newTaskSnaps.push_back({record, isNew});
}

// Finished, with the reward not yet taken.
bool awaitsReward(const AttainmentSnap& achievement) {
    return achievement.finish == 1 && achievement.reward != 1;
}

}  // namespace

void onTaskChange(const TaskChangeNotify& push) {
    for (const TaskSnap& record : push.taskSnaps) {
        // A new record is appended without a search for its tempID. Statuses other than New and
        // Changed leave the list alone.
        if (record.status == ProgressStatus::New) playerState().newTaskSnaps.push_back({record, true});
        if (record.status == ProgressStatus::Changed) changeTask(record);
    }
    TaskRed::updateTask();
    EventHelper::sendEvent(Constant::Event::NET_NEWTASK_UPDATE, push);
}

void onAttainmentChange(const AttainmentNotify& push) {
    for (const AttainmentSnap& record : push.attainmentSnaps) {
        if (record.status == ProgressStatus::New) {
            playerState().attainmentSnaps.push_back(record);
        } else {
            // Any status but New lands here, and a record whose tempID isn't stored yet is still
            // appended.
            storeRecord(playerState().attainmentSnaps, &AttainmentSnap::tempID, record);
        }
    }
    // Worked out from the full list rather than from the push, so it has to follow the loop.
    playerState().attainmentAddtions = AchievementParser::getRewardedAddition(playerState().attainmentSnaps);
    // The mark depends on all stored achievements, not just the pushed ones. It is therefore
    // removed only when no reward at all is waiting.
    if (std::ranges::any_of(state.attainmentSnaps, awaitsReward)) {
        CommonRedPoint::add(CommonRedPoint::Type::Achievement);
    } else {
        CommonRedPoint::remove(CommonRedPoint::Type::Achievement);
    }
    EventHelper::sendEvent(Constant::Event::NET_ATTAINMENT_UPDATE, push);
}

}  // namespace salient::PlayerInfo
