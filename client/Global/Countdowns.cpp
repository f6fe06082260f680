#include "client/Global/Countdowns.h"

#include "base/Clock.h"
#include "client/Global/LoginState.h"
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/Resync.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Sign.h"

namespace salient::PlayerInfo {

std::vector<int>& DEPOT_TIME = LoginState::make<std::vector<int>>();
int& freeTime = LoginState::make<int>();
int& ONLINE_REWARD_TIME = LoginState::make<int>();

namespace {

constexpr std::size_t kPoolsWithFreeDraws = 2;
/// A countdown that reaches this has just run out.
constexpr int kRunOut = -1;

std::int64_t& today = LoginState::make<std::int64_t>();

/// At midnight the server mails what was not claimed, but it lowers no red point.
void watchForMidnight() {
    const std::int64_t day = base::Clock::dayNumber(base::Clock::now());
    if (day == std::exchange(today, day)) return;
    ActivityRed::removeAll();
    askUntilAnswered(RedPointRequest{}, [](const auto&) {});
}

/// The first pool's free draws are limited by the day.
bool hasFreeDraws(std::size_t pool) {
    return pool > 0 || freeTime != 0;
}

void countDownDraws() {
    bool hasBecomeFree = false;
    for (std::size_t pool = 0; pool < DEPOT_TIME.size(); ++pool) {
        // The times go on falling, so each passes this only once.
        if (--DEPOT_TIME[pool] == kRunOut && hasFreeDraws(pool)) hasBecomeFree = true;
    }
    if (!hasBecomeFree || CommonRedPoint::has(CommonRedPoint::Type::Shop)) return;
    CommonRedPoint::add(CommonRedPoint::Type::Shop);
    EventHelper::sendEvent(Constant::Event::DEPOT_FREE_TIMEUP);
}

void storeDraws(const GetExtractCardRequest::Reply& draws) {
    freeTime = draws.freeTime;
    DEPOT_TIME = draws.leftTimes;
    DEPOT_TIME.resize(std::min(draws.leftTimes.size(), kPoolsWithFreeDraws));
    for (int& seconds : DEPOT_TIME) seconds = std::max(seconds, kRunOut);  // A far lower one could not fall any more.

    // One that was made may still be marked, if its answer was lost.
    for (std::size_t pool = 0; pool < DEPOT_TIME.size(); ++pool) {
        if (DEPOT_TIME[pool] <= 0 && hasFreeDraws(pool)) return;
    }
    CommonRedPoint::remove(CommonRedPoint::Type::Shop);
}

void storeOnlineReward(const OnlineLeftTimeRequest::Reply& reward) {
    ONLINE_REWARD_TIME = reward.left;
}

}  // namespace

void askForCountdowns() {
    askUntilAnswered(GetExtractCardRequest{}, storeDraws);
    askUntilAnswered(OnlineLeftTimeRequest{}, storeOnlineReward);
}

Subscription updateGlobalTime() {
    askForCountdowns();
    today = base::Clock::dayNumber(base::Clock::now());
    const auto tick = [] {
        watchForMidnight();
        countDownDraws();
    };
    return Director::get().scheduler().every(Owner::none(), 1, tick, TimeBase::Real);
}

}  // namespace salient::PlayerInfo
