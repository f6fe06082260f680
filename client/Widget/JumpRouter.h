#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "client/Com/Engine.h"

namespace salient {

struct TaskRow;

/// Who asks for a jump. Some ids lead elsewhere, or are gated or opened differently, for each.
enum class JumpCaller {
    GetWayWindow,
    TaskTracker,
    TaskList,
    /// The get-way lists of the barracks and of the encyclopedia.
    TroopWays,
    /// `JumpToHelper`, which leads to older screens.
    OlderHelper,
};

/// One way to get a thing.
struct GetWay {
    static constexpr int kStage = 101;
    static constexpr int kJump = 102;

    struct Target {
        int type = 0;
        int id = 0;
        bool operator==(const Target&) const = default;
    };

    std::string des;
    std::optional<Target> target;
    bool operator==(const GetWay&) const = default;
};

/// Leads from jump ids and stages to their screens. A locked target says why and opens nothing; an id that is not
/// routed for the caller does nothing. Each function answers whether something opens.
namespace JumpRouter {

/// Pairs the texts of a `getWay` column with the entries of its `getWayID` column.
std::vector<GetWay> orderData(std::string_view getWay, std::string_view getWayID);

bool jump_logic(int jumpID, JumpCaller caller);
bool jumpToStage(int stageID, JumpCaller caller);
bool follow(const GetWay& way, JumpCaller caller);
/// Leads to where a task is done, or towards its stage while that is closed.
bool follow(const TaskRow& task, JumpCaller caller);

/// Whether a list's go button should stop taking touches once it has led to this id.
bool isOneShot(int jumpID, JumpCaller caller);

}  // namespace JumpRouter
}  // namespace salient
