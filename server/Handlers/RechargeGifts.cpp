// The gift for the first recharge, and what a month card brings.

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Activity.h"
#include "common/Protocol/Operat.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Post.h"
#include "server/Game/Recharges.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

using CommonRedPoint::Type;

/// The gifts depend on the commander with whom the player started.
const std::string& startersGift(const Player& player, std::string_view column) {
    // The credit field serves as the key of the starting commander's row here.
    return DataManager::requireItem("ChooseZhiHuiGuan", "tempID", player.record.credit).text(column);
}

// The first recharge

struct FirstRecharge {
    static constexpr std::string_view kKey = "firstRecharge";
    bool isTaken = false;
    FIELDS(isTaken)
};

// The numbers are sent to the client by describeFirstRecharge, so they must not be changed on this
// side alone.
enum class Charge { None = 0, Taken = 1, Open = 2 };

// sumCharge alone tells whether there has been a recharge; grantRecharge raises it.
Charge firstRechargeOf(Player& player) {
    if (player.record.sumCharge == 0) return Charge::None;
    return player.state<FirstRecharge>().isTaken ? Charge::Taken : Charge::Open;
}

ChargeDetailRequest::Reply describeFirstRecharge(Player& player, const ChargeDetailRequest&) {
    return {.charge = static_cast<int>(firstRechargeOf(player))};
}

FirstChargeRewardRequest::Reply takeFirstRecharge(Player& player, const FirstChargeRewardRequest&) {
    // Refuses both a player who has never recharged and one who already has the gift.
    refuseUnless(firstRechargeOf(player) == Charge::Open, "首充奖励不可领取");
    const std::string& gift = startersGift(player, "firstRecharge");
    grant(player, gift);
    player.state<FirstRecharge>().isTaken = true;
    return {.firstRecharge = gift};
}

void closeFirstRecharge(Player& player, const ClosedTabsWanted& wanted) {
    // The tab stays for players who have not recharged yet, and goes only after the gift is taken.
    if (firstRechargeOf(player) == Charge::Taken) wanted.closed.push_back(ActivityTab::shouChong);
}

// The month card

constexpr int kMonthCardDiamonds = 100;

// hadCard is kept for good, while renewCardReward clears isTaken with each new day.
struct MonthCardRewards {
    static constexpr std::string_view kKey = "monthCardRewards";
    bool hadCard = false;
    bool isTaken = false;  ///< Today's.
    FIELDS(hadCard, isTaken)
};

/// The day on which a card ends has no reward, since the one on which it was bought has.
int daysOfCard(Player& player) {
    const std::int64_t until = player.state<MonthCard>().until;
    // Calendar days are compared, not spans of 24 hours. A card of 30 days bought on day 100 ends
    // on day 130: it gives 30 on day 100, 1 on day 129 and 0 on day 130, so 30 rewards in all. An
    // expired card would give a negative number, hence the zero.
    return static_cast<int>(
        std::max<std::int64_t>(0, base::Clock::dayNumber(until) - base::Clock::dayNumber(base::Clock::now())));
}

// Shared by the claim and the red point, so the mark shows exactly when takeCardReward would
// accept.
bool hasCardReward(Player& player) {
    return daysOfCard(player) > 0 && !player.state<MonthCardRewards>().isTaken;
}

ViewCardRequest::Reply describeCard(Player& player, const ViewCardRequest&) {
    return {.leftDay = daysOfCard(player), .reward = player.state<MonthCardRewards>().isTaken};
}

MonthCardRewardRequest::Reply takeCardReward(Player& player, const MonthCardRewardRequest&) {
    refuseUnless(hasCardReward(player), "今日没有可领取的钻石");
    grant(player, diamonds(kMonthCardDiamonds));
    player.state<MonthCardRewards>().isTaken = true;
    return {.isSuccess = 1, .gold = kMonthCardDiamonds};
}

// Mails the starting gift once, for the first card. It listens to every recharge, so one made
// without a card must leave hadCard false for a later purchase.
void welcomeCard(Player& player, const Recharged&) {
    MonthCardRewards& rewards = player.state<MonthCardRewards>();
    if (rewards.hadCard || daysOfCard(player) == 0) return;
    rewards.hadCard = true;
    sendMail(player, {.sender = "后勤处",
                      .title = "月卡赠礼",
                      .content = "感谢你办理月卡。这批赠礼随信送达，每天的钻石请到活动中领取。",
                      .mailItem = startersGift(player, "firstMonthRecharge")});
}

// Resets only the daily flag; clearing hadCard too would send the welcome mail again at the next
// recharge with a card.
void renewCardReward(Player& player, const DayBegan&) {
    player.state<MonthCardRewards>().isTaken = false;
}

// The two marks are independent, and both can be due at once.
void markRechargeGifts(Player& player, const RewardsCounted& counted) {
    if (firstRechargeOf(player) == Charge::Open) counted.due.push_back(Type::FirstRecharge);
    if (hasCardReward(player)) counted.due.push_back(Type::Monthcard);
}

const Registration rechargeGiftHandlers{describeFirstRecharge, takeFirstRecharge, closeFirstRecharge,
                                        describeCard,          takeCardReward,    welcomeCard,
                                        renewCardReward,       markRechargeGifts};

}  // namespace
}  // namespace salient::server
