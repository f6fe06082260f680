/*
 * Keeps the messages in a vector in order of arrival: new ones go to the back and `takeMsg` takes
 * from the front. The list is a login value, so `LoginState::reset` empties it as well as `init`.
 */
#include "client/Global/MsgQueue.h"

#include <algorithm>

#include "client/Global/LoginState.h"

namespace salient::MsgQueue {
namespace {

auto& msgList = LoginState::make<std::vector<TaskMsg>>();

}  // namespace

void init() {
    msgList.clear();
}

void insertMsg(TaskMsg message) {
    msgList.push_back(message);
}

const std::vector<TaskMsg>& getMsg() {
    return msgList;
}

std::optional<TaskMsg> takeMsg() {
    if (msgList.empty()) return std::nullopt;
    const TaskMsg oldest = msgList.front();
    msgList.erase(msgList.begin());
    return oldest;
}

void removeMsg(int tempID) {
    // Only the first match goes: with tasks 5, 7, 5 waiting, removing 5 leaves 7, 5. An unknown id
    // changes nothing.
    const auto found = std::ranges::find(msgList, tempID, &TaskMsg::tempID);
    if (found != msgList.end()) msgList.erase(found);
}

}  // namespace salient::MsgQueue
