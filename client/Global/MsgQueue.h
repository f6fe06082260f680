#pragma once

#include <optional>
#include <vector>

/// Finished tasks that wait for a screen that is ready to open the task list for them. No message outlives a snapshot.
namespace salient::MsgQueue {

struct TaskMsg {
    int tempID = 0;           ///< The finished task.
    int highLightTempID = 0;  ///< The task to highlight in the list.
};

void init();
void insertMsg(TaskMsg message);
/// The waiting messages, oldest first.
const std::vector<TaskMsg>& getMsg();
/// Hands over the oldest message.
std::optional<TaskMsg> takeMsg();
/// Drops the oldest message about a task, whose reward has been claimed.
void removeMsg(int tempID);

}  // namespace salient::MsgQueue
