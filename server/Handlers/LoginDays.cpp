// The rewards for a player's first eight days in the game. A day missed is not lost.

#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

struct LoginDays {
    static constexpr std::string_view kKey = "loginDays";
    int claimed = 0;
    bool isClaimedToday = false;
    FIELDS(claimed, isClaimedToday)
};

/// Null when all are claimed.
const Row* nextLoginDay(Player& player) {
    // The row is found by the number of claims and not by the date: with claimed = 3 it is tempID
    // 4, however many days have gone by.
    return DataManager::getDataItem("keepLoginTemp", "tempID", player.state<LoginDays>().claimed + 1);
}

bool isLoginDayOpen(Player& player) {
    return !player.state<LoginDays>().isClaimedToday && nextLoginDay(player);
}

KeepLoginReply describeLoginDays(Player& player, const KeepLoginRequest&) {
    const LoginDays& days = player.state<LoginDays>();
    return {.lastReceiveDay = days.claimed, .todayIsReceive = days.isClaimedToday};
}

KeepLoginReply claimLoginDay(Player& player, const KeepLoginReceiveAwardRequest&) {
    LoginDays& days = player.state<LoginDays>();
    refuseUnless(!days.isClaimedToday, "今天的奖励已经领取");
    // The row is looked up from `claimed`, so this has to come before the count rises. With
    // claimed = 0 it grants tempID 1; after the increment it would skip to tempID 2.
    grant(player, found(nextLoginDay(player), "奖励已经全部领取").text("reward"));
    ++days.claimed;
    days.isClaimedToday = true;
    // Built after the change, so the reply already counts this claim.
    return describeLoginDays(player, {});
}

KeepPopUpRequest::Reply offerLoginDay(Player& player, const KeepPopUpRequest&) {
    return {.isPop = isLoginDayOpen(player)};
}

void markLoginDay(Player& player, const RewardsCounted& counted) {
    if (isLoginDayOpen(player)) counted.due.push_back(CommonRedPoint::Type::EightDayLogin);
}

// Unlike `isLoginDayOpen`, this ignores `isClaimedToday`: a claim made today leaves the tab open
// for tomorrow's, and the last claim closes it at once.
void closeLoginDays(Player& player, const ClosedTabsWanted& wanted) {
    if (!nextLoginDay(player)) wanted.closed.push_back(ActivityTab::baTian);
}

// `claimed` stays as it is; only the limit of one claim a day is lifted.
void beginLoginDay(Player& player, const DayBegan&) {
    player.state<LoginDays>().isClaimedToday = false;
}

const Registration loginDayHandlers{describeLoginDays, claimLoginDay,  offerLoginDay,
                                    markLoginDay,      closeLoginDays, beginLoginDay};

}  // namespace
}  // namespace salient::server
