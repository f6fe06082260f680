#include "client/Global/Countdowns.h"

#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RunState.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Sign.h"

namespace salient::PlayerInfo {
namespace {

constexpr std::size_t kPoolsWithFreeDraws = 2;

void tick() {
    bool hasBecomeFree = false;
    for (std::size_t pool = 0; pool < runState.DEPOT_TIME.size(); ++pool) {
        // The times go on falling, so each passes -1 only once. The first pool's free draws are limited by the day.
        const bool hasRunOut = --runState.DEPOT_TIME[pool] == -1;
        if (hasRunOut && (pool > 0 || runState.freeTime != 0)) hasBecomeFree = true;
    }
    if (!hasBecomeFree || CommonRedPoint::has(CommonRedPoint::Type::Shop)) return;
    CommonRedPoint::add(CommonRedPoint::Type::Shop);
    EventHelper::sendEvent(Constant::Event::DEPOT_FREE_TIMEUP);
}

void storeDraws(const GetExtractCardRequest::Reply& draws) {
    runState.freeTime = draws.freeTime;
    runState.DEPOT_TIME = draws.leftTimes;
    runState.DEPOT_TIME.resize(std::min(draws.leftTimes.size(), kPoolsWithFreeDraws));
}

void storeOnlineReward(const OnlineLeftTimeRequest::Reply& reward) {
    runState.ONLINE_REWARD_TIME = reward.left;
}

}  // namespace

Subscription updateGlobalTime() {
    NetworkManager::sendPack(Owner::none(), GetExtractCardRequest{}, Wait::None, storeDraws);
    NetworkManager::sendPack(Owner::none(), OnlineLeftTimeRequest{}, Wait::None, storeOnlineReward);
    return Director::get().scheduler().every(Owner::none(), 1, tick, TimeBase::Real);
}

}  // namespace salient::PlayerInfo
