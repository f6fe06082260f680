/*
 * Runs a simulated player's daily errands as requests to the server: gifts when he comes,
 * supplies, draws, shopping, and the rewards for his play before he leaves. Most replies are
 * ignored, so a refusal does no harm; where a loop depends on the answer, manages tells whether to
 * go on. The account is read again through me() wherever an earlier request may have changed it.
 * Only chests_ is remembered on this side, to keep him from asking twice for the same chest.
 */
#include <algorithm>

#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Data/TaskType.h"
#include "common/Protocol/Attainment.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Operat.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Sign.h"
#include "common/Protocol/Task.h"
#include "common/Protocol/Vip.h"
#include "common/Protocol/Vitality.h"
#include "common/Rules/LivenessTiers.h"
#include "server/Game/Items.h"
#include "server/Game/Stamina.h"
#include "tests/server/PlainPlayer.h"

namespace salient::server {
namespace {

constexpr int kMapDifficulty = 1;  // by which a chapter's map asks for its chests, whatever its own
constexpr int kMealTaps = 50;      // in the ten seconds that a meal lasts
constexpr int kDailyVipGift = 1;

constexpr int kCoinPool = 1;
constexpr int kDiamondPool = 2;
// Each one that he holds is worth one draw from the diamond pool.
constexpr int kDrawCup = 9116;

constexpr int kSupplies[] = {8201, 8202, 8203, 8301, 8302};  // food, purses and crates
constexpr int kStageBonuses[] = {8100, 8101};

// With less than this left, shop buys more stamina and plays it away at once.
constexpr int kTiredStamina = 12;
constexpr int kSavings = 100;         // diamonds for the next day's stamina
constexpr int kCoinSavings = 80'000;  // which the troops' growth may need at once
constexpr int kArmsDealer = 1;
constexpr int kFeastForRenown = 706;

// The goal is reached and its reward has not been fetched.
bool isClaimable(int finish, int reward) {
    return finish == 1 && reward == 0;
}

}  // namespace

/// What waits for whoever comes.
void PlainPlayer::takeGifts() {
    ask(SignInRequest{});
    ask(KeepLoginReceiveAwardRequest{});
    ask(VipRewardRequest{.type = kDailyVipGift});
    ask(EatPowerRequest{.eatTimes = kMealTaps});
    for (const MailSnap& mail : ask(GetAllMailRequest{}).mailSnaps) {
        // Letters without an item are left as they are.
        if (!mail.mailItem.empty()) ask(SingleExtractMailItemRequest{.mailID = mail.mailID});
    }
    const std::vector<int> taken = ask(ViewLevelRequest{}).levels;
    for (const Row* gift : DataManager::getTempData("levelReward")) {
        const int level = gift->integer("level");
        // Relies on the table being in rising order of level: the first gift above his level ends
        // the search.
        if (level > me().record.level) break;
        if (std::ranges::count(taken, level) == 0) ask(LevelRewardRequest{.level = level});
    }
    // Comes last, so that what the mail and the gifts have just brought is used on the same visit.
    useSupplies();
}

/// What his play has brought, before he leaves.
void PlainPlayer::claimEarnings() {
    // A claimed task may make way for another, so the list is fetched again until a round brings
    // nothing. A refused claim does not count as progress, or the loop would never end.
    for (bool isDone = false; !isDone;) {
        isDone = true;
        for (const TaskSnap& task : ask(GetAllTaskRequest{}).taskSnaps) {
            const TaskType type{DataManager::requireItem("TaskTemp", "tempID", task.tempID).integer("Tasktype")};
            // No list that he can open tells of the goals of levels.
            if (type == TaskType::Level || !isClaimable(task.finish, task.reward)) continue;
            if (manages(GetTaskRewardRequest{.tempID = task.tempID})) isDone = false;
        }
    }
    for (const AttainmentSnap& line : me().attainments) {
        if (isClaimable(line.finish, line.reward)) ask(AttainmentRewardRequest{.tempID = line.tempID});
    }
    claimChests();
    // The step is asked for anew each time, and the one after it is claimed: after step 2 he asks
    // for 3. The first refusal ends it.
    while (manages(OnlineRewardRequest{.tempID = ask(OnlineLeftTimeRequest{}).step + 1})) {
    }
    // One reply serves for all tiers. Its claimed marks are not renewed in the loop, which is
    // enough because each tier is asked for once at most.
    const auto liveness = ask(GetAllVitalityRequest{});
    for (int tier = 1; tier <= LivenessTiers::kCount; ++tier) {
        if (liveness.totalScore >= LivenessTiers::lowest(tier) && !LivenessTiers::isClaimed(liveness.levelStep, tier)) {
            ask(GetVitalityRewardRequest{.levelStep = tier});
        }
    }
}

// Adds up the stars by chapter and asks for each chest that the sum pays for. Stages with 3, 3 and
// 2 stars give a chapter 8, which covers a price of 8 but not of 9.
void PlainPlayer::claimChests() {
    std::map<int, int> stars;
    for (const GuanKaSnap& stage : me().stages) {
        stars[DataManager::getMapTemp(stage.guanKaTempID)->integer("chapterID")] += stage.maxPassStar;
    }
    for (const auto& [chapter, held] : stars) {
        for (const int price : Campaign::kChestStars) {
            // The order of the two tests matters: a chest is entered in chests_ only once he has
            // the stars for it. The other way round it would be marked too early and never asked
            // for.
            if (held < price || !chests_.emplace(chapter, price).second) continue;
            ask(StarsAwardRequest{.chapterID = chapter, .diff = kMapDifficulty, .star = price});
        }
    }
}

void PlainPlayer::useSupplies() {
    const Account account = me();
    // Sends nothing for a count of 0, so the lists of supplies may name things that he does not
    // have.
    const auto use = [&](int item, int count) {
        if (count == 0) return;
        ask(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot, .goodsTempID = item, .number = count});
    };
    for (const int item : kSupplies) use(item, countItems(account, item));
    // One of each at a time; the rest stay in the bag for later visits.
    for (const int item : kStageBonuses) use(item, std::min(1, countItems(account, item)));
}

/// The free draws, and those that cups pay for.
void PlainPlayer::draw() {
    const auto draws = ask(GetExtractCardRequest{});
    // The first entry of leftTimes belongs to the coin pool and the second to the diamond pool. A
    // coin draw also needs a free try to be left.
    if (draws.freeTime > 0 && draws.leftTimes.at(0) <= 0) ask(ExtractCardRequest{.cardType = kCoinPool});
    // The comparison adds 1 when the free draw is due: three cups give four draws then, and three
    // otherwise.
    int left = countItems(me(), kDrawCup) + (draws.leftTimes.at(1) <= 0);
    for (; left > 0; --left) ask(ExtractCardRequest{.cardType = kDiamondPool});
}

/// Stamina comes first, and a purse of coins a day. What diamonds are left go into draws, and spare coins to the
/// dealer.
void PlainPlayer::shop() {
    while (staminaOf(me()) < kTiredStamina && manages(BuyPowerRequest{})) replayStages();
    if (ask(VipFunTimesRequest{}).buyMoney == 0) {
        ask(VipFunRequest{.funID = VipFunction::BuyMoney, .number = 1});
    }
    // The savings are added to the price, so a draw never takes him below them. At a price of 200
    // he would need 300 diamonds to go on.
    const int price = DataManager::requireItem("TrainMallTemp", "cardType", kDiamondPool).integer("oneCost");
    const int tenCost = DataManager::requireItem("TrainMallTemp", "cardType", kCoinPool).integer("tenCost");
    while (me().record.gold >= price + kSavings) ask(ExtractCardRequest{.cardType = kDiamondPool});
    // The loop ends when the coins above his savings no longer pay for ten draws, or when the
    // server refuses.
    while (me().record.money >= kCoinSavings + tenCost && manages(TenExtractCardRequest{.cardType = kCoinPool})) {
    }
    while (me().record.renown >= 150 && manages(ShopBuyItemRequest{.shopID = kFeastForRenown, .number = 1})) {
    }
    ask(QuickSaleRequest{});
    const auto stall = ask(MallListRequest{.type = kArmsDealer});
    for (const int id : stall.mallIDs) {
        const Row& row = DataManager::requireItem("MallTemp", "maillID", id);
        const bool isForCoins = row.integer("sellType") == static_cast<int>(Constant::TYPETAB::MONEY);
        // Looked up again for each offer, since the purchase before it may have used up the spare
        // coins.
        const bool isSpare = me().record.money >= kCoinSavings + row.integer("price");
        if (!isForCoins || !isSpare || std::ranges::count(stall.mallIDStr, id) > 0) continue;
        ask(MallBuyItemRequest{.mallID = id, .number = Tool::splitGoods1(row.text("goods")).num});
    }
}

}  // namespace salient::server
