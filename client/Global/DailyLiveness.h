#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Data/Award.h"
#include "common/Protocol/Vitality.h"

/// What the screens of the daily liveness work out from the server's state. They differ in the points that their tiers
/// take (common/Rules/LivenessTiers.h).
namespace salient::DailyLiveness {

using State = GetAllVitalityRequest::Reply;

/// A task in use, with what has been done of it today.
struct Task {
    int tempID = 0;
    std::string title;
    int score = 0;
    int finishTimes = 0;  ///< Not more than `totalNumber`.
    int totalNumber = 0;

    bool isFinished() const { return finishTimes >= totalNumber; }
};
std::vector<Task> tasks(const State& state);

enum class Tier {
    unfinish,     ///< The points are lacking.
    uncollected,  ///< It can be claimed.
    collected,    ///< Whatever the points.
};
/// `tier` counts from 1; `points` are those of the screen.
Tier tierState(const State& state, std::span<const int> points, int tier);
bool hasUncollected(const State& state, std::span<const int> points);
std::vector<Award> rewardsOf(int tier);

/// Keeps a screen's state as the server has it, and runs `show` after each change. `state` must live as long as
/// `screen`.
void follow(const Owner& screen, std::optional<State>& state, std::function<void()> show);

/// Takes in the data of `NET_ACTIVITY_UPDATE`. News of a single task mean nothing before the first state.
void update(std::optional<State>& state, const std::variant<VitalityNotify, VitalityItemNotify>& news);

}  // namespace salient::DailyLiveness
