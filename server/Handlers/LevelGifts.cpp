/*
 * Gives a player one gift for each level in the levelReward table, strictly in order. A single
 * number, the level of the last gift taken, is all the state: nextLevelGift derives the next from
 * it, and the list, the red point and the closing of the tab follow.
 */
#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Protocol/Operat.h"
#include "server/Game/Awards.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

using CommonRedPoint::Type;

struct LevelGifts {
    static constexpr std::string_view kKey = "levelGifts";
    int taken = 0;  ///< The level of the last one. They are taken in order.
    FIELDS(taken)
};

/// Null when all are taken.
const Row* nextLevelGift(Player& player) {
    const std::vector<const Row*>& gifts = DataManager::getTempData("levelReward");
    // Takes the first row above the stored level, so the table must be in ascending order. After
    // 10, rows of 5, 10 and 15 give 15.
    const auto next = std::ranges::find_if(
        gifts, [&](const Row* gift) { return gift->integer("level") > player.state<LevelGifts>().taken; });
    return next == gifts.end() ? nullptr : *next;
}

ViewLevelRequest::Reply listLevelGifts(Player& player, const ViewLevelRequest&) {
    ViewLevelRequest::Reply reply;
    for (const Row* gift : DataManager::getTempData("levelReward")) {
        if (gift->integer("level") <= player.state<LevelGifts>().taken) reply.levels.push_back(gift->integer("level"));
    }
    return reply;
}

LevelRewardRequest::Reply takeLevelGift(Player& player, const LevelRewardRequest& request) {
    const Row& gift = found(nextLevelGift(player), "礼包已经全部领取");
    const int level = gift.integer("level");
    // Refuses a repeated request too, since the next gift has moved on by then.
    refuseUnless(given(request.level) == level, "请按顺序领取礼包");
    refuseUnless(player.record.level >= level, "等级不足");
    grant(player, gift.text("reward"));
    // Stored before markAgain, so that a new count looks at the following gift.
    player.state<LevelGifts>().taken = level;
    markAgain(player, Type::Levelpack);
    return {.isSuccess = 1};
}

void markLevelGift(Player& player, const RewardsCounted& counted) {
    const Row* gift = nextLevelGift(player);
    // The next gift may exist but lie above the player's level, and then nothing is due.
    if (gift && gift->integer("level") <= player.record.level) counted.due.push_back(Type::Levelpack);
}

void closeLevelGifts(Player& player, const ClosedTabsWanted& wanted) {
    if (!nextLevelGift(player)) wanted.closed.push_back(ActivityTab::dengJi);
}

const Registration levelGiftHandlers{listLevelGifts, takeLevelGift, markLevelGift, closeLevelGifts};

}  // namespace
}  // namespace salient::server
