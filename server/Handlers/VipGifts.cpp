/*
 * Hands out two kinds of VIP gifts: one for each level reached, taken in order, and one a day.
 * Both requests end in describeVipGifts, so opening the window and taking a gift give the same
 * kind of answer. The progress lives in the VipGifts state; the start of a day clears only its
 * daily flag, while the level gifts taken stay counted. The same two conditions that allow a gift
 * also decide whether the red point is due.
 */
#include "common/Data/DataManager.h"
#include "common/Protocol/Operat.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

struct VipGifts {
    static constexpr std::string_view kKey = "vipGifts";
    int levelTaken = 0;  ///< The last level whose gift is taken. They are taken in order, from 1.
    bool isDayTaken = false;
    FIELDS(levelTaken, isDayTaken)
};

enum class VipGift { OfLevel = 0, Daily = 1 };

const std::string& vipGift(int level, std::string_view column) {
    return DataManager::requireItem("VipTemp", "vip", level).text(column);
}

// With gifts taken up to level 2 and a VIP level of 5, three are still waiting and this stays true
// until the third is taken.
bool hasLevelGift(Player& player) {
    return player.state<VipGifts>().levelTaken < player.record.vipLevel;
}

VipGiftReply describeVipGifts(Player& player) {
    const VipGifts& gifts = player.state<VipGifts>();
    const bool isLast = !DataManager::getDataItem("VipTemp", "vip", gifts.levelTaken + 1);
    // The flag adds 0 or 1. After level 3 the gift of level 4 is shown if the table has such a
    // row; otherwise the last one taken stays on show.
    const int shown = gifts.levelTaken + !isLast;
    // Both status flags are true when there is nothing to take. The level gift shown may lie above
    // the player's VIP level, while the daily one is that of the present level.
    return {.vipReward = vipGift(shown, "vipReward"),
            .vipDay = vipGift(player.record.vipLevel, "vipDay"),
            .vipRewardStatus = !hasLevelGift(player),
            .vipDayStatus = gifts.isDayTaken,
            .nextVipRewardStatus = shown};
}

VipGiftReply openVipGifts(Player& player, const VipOpenRequest&) {
    return describeVipGifts(player);
}

VipGiftReply takeVipGift(Player& player, const VipRewardRequest& request) {
    VipGifts& gifts = player.state<VipGifts>();
    // Any integer can be turned into this enum, so numbers other than 0 and 1 get as far as the
    // default case and are refused there.
    switch (VipGift{given(request.type)}) {
        case VipGift::OfLevel:
            refuseUnless(hasLevelGift(player), "VIP等级不足");
            // The increment comes first: after level 3 this grants the gift of level 4. One
            // request takes one gift, even if several are due.
            grant(player, vipGift(++gifts.levelTaken, "vipReward"));
            break;
        case VipGift::Daily:
            refuseUnless(!gifts.isDayTaken, "今日礼包已经领取");
            gifts.isDayTaken = true;
            grant(player, vipGift(player.record.vipLevel, "vipDay"));
            break;
        default: refuse();
    }
    markAgain(player, CommonRedPoint::Type::VipAward);
    return describeVipGifts(player);
}

void renewVipGift(Player& player, const DayBegan&) {
    player.state<VipGifts>().isDayTaken = false;
}

void markVipGifts(Player& player, const RewardsCounted& counted) {
    // One mark stands for both kinds, so it is added once even if both are due.
    if (hasLevelGift(player) || !player.state<VipGifts>().isDayTaken) {
        counted.due.push_back(CommonRedPoint::Type::VipAward);
    }
}

const Registration vipGiftHandlers{openVipGifts, takeVipGift, renewVipGift, markVipGifts};

}  // namespace
}  // namespace salient::server
