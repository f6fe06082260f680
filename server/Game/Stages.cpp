/*
 * Decides which stages are open, whether one can be played, and what a win pays. A stage is open
 * once the account holds a record of it; records are added when a role is created, when a level is
 * reached and when a stage is passed. requirePlayable checks without changing anything,
 * rewardStage takes the costs and pays out, and passStage separately notes the pass and its stars.
 * Daily counters are cleared by a listener when a day begins.
 */
#include "server/Game/Stages.h"

#include <algorithm>

#include "base/Error.h"
#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Rules/FightStarCheck.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

// What the default rule, id minus one, gives for stage 1, which therefore waits for no other.
constexpr int kNoStage = 0;

Difficulty difficultyOf(const Row& stage) {
    return Difficulty{stage.integer("guanKaDiff")};
}

bool hasEveryStar(const Account& account, int bigChapterID) {
    const Rows& stages = DataManager::getDataTableByTowKeys("GuanKaTemp", "bigChapterID", bigChapterID, "guanKaDiff",
                                                            Difficulty::Normal);
    // A stage without a record counts as lacking its stars. Only the normal stages of the big
    // chapter matter.
    return std::ranges::all_of(stages, [&](const Row* stage) {
        const GuanKaSnap* record = account.findStage(stage->integer("tempID"));
        return record && record->maxPassStar == FightStarCheck::kMaxStars;
    });
}

/// A stage waits for the player's level and for one stage before it; an elite chapter waits for every star of its big
/// chapter instead.
bool isDue(const Account& account, const Row& stage) {
    if (account.record.level < stage.integer("levelLimit")) return false;
    // Only the first stage of an elite chapter takes this path; the later ones wait for a
    // predecessor like any other.
    if (difficultyOf(stage) == Difficulty::Elite && stage.integer("guanKa") == 1) {
        return hasEveryStar(account, stage.integer("bigChapterID"));
    }
    // With opensAfter empty, stage 12 waits for stage 11; a value there names another stage
    // instead.
    const int beforeID = stage.text("opensAfter").empty() ? stage.integer("tempID") - 1 : stage.integer("opensAfter");
    const GuanKaSnap* before = account.findStage(beforeID);
    return beforeID == kNoStage || (before && before->isPass);
}

GuanKaSnap& openStage(Account& account, int stageID) {
    return account.stages.emplace_back(GuanKaSnap{.guanKaID = account.newId(), .guanKaTempID = stageID});
}

std::vector<int> openDueStages(Account& account) {
    std::vector<int> opened;
    for (const Row* stage : DataManager::getTempData("GuanKaTemp")) {
        const int id = stage->integer("tempID");
        // Stages that already have a record are skipped, so repeated calls add no duplicates.
        if (account.findStage(id) || !isDue(account, *stage)) continue;
        openStage(account, id);
        opened.push_back(id);
    }
    return opened;
}

void openFirstStage(Player& player, const RoleCreated&) {
    openDueStages(player);
}

void openStagesOfLevel(Player& player, const LevelReached&) {
    openDueStages(player);
}

/// What a win takes besides stamina and an attempt.
std::vector<Award> ticketsFor(const Row& stage) {
    if (difficultyOf(stage) != Difficulty::Boss) return {};
    return {goods(Campaign::kBossTicket, 1)};
}

void resetAttempts(Player& player, const DayBegan&) {
    for (GuanKaSnap& stage : player.stages) stage.passTimesDay = stage.vipResetTimes = 0;
}

// Constructed at start-up, which registers the three listeners; nothing here calls them directly.
const Registration stagesHandlers{openFirstStage, openStagesOfLevel, resetAttempts};

}  // namespace

const Row& requirePlayable(const Account& account, int stageID) {
    const GuanKaSnap& record = found(account.findStage(stageID), "关卡尚未开启");
    const Row& stage = DataManager::requireItem("GuanKaTemp", "tempID", stageID);
    // With a limit of 3, counts of 0, 1 and 2 still pass; rewardStage raises the count afterwards.
    refuseUnless(record.passTimesDay < stage.integer("numberLimit"), "今日挑战次数已用完");
    for (const Award& ticket : ticketsFor(stage)) {
        refuseUnless(countOf(account, ticket) >= ticket.num, "首领挑战券不足");
    }
    // The last, since only stamina is for sale.
    refuseUnless(staminaOf(account) >= stage.integer("decTiLi"), "体力不足");
    return stage;
}

std::vector<int> passStage(Account& account, int stageID, int stars) {
    GuanKaSnap* held = account.findStage(stageID);
    // A stage that was never opened gets its record here, so stages can be passed without having
    // been due.
    GuanKaSnap& record = held ? *held : openStage(account, stageID);
    record.isPass = true;
    // A worse result keeps the best: 3 stars followed by 1 stay 3.
    record.maxPassStar = std::max(record.maxPassStar, stars);
    // Comes last, because the due stages depend on the pass just noted, and opening them adds to
    // the container that holds `record`.
    return openDueStages(account);
}

GuanKaAwardSnap rewardStage(Player& player, const Row& stage) {
    const int stageID = stage.integer("tempID");
    spendStamina(player, stage.integer("decTiLi"));
    take(player, ticketsFor(stage));
    ++found(player.findStage(stageID)).passTimesDay;

    GuanKaAwardSnap report;
    // Copies, because listeners of StageWon change them through references. The announcement has
    // to come before anything is paid: if 100 coins are raised to 200, then 200 are granted and
    // reported.
    int playerExp = stage.integer("addPlayerExp");
    int money = stage.integer("addMoney");
    player.announce(StageWon{stage, playerExp, money, report});

    // The player rises first, because his level caps that of his troops.
    report.playerExpSnap = gainExp(player, playerExp);
    for (const FormationGridSnap& slot : player.formation) {
        // Taken straight from the row, so a raise by a listener reaches the player and his
        // commander but not the troops.
        gainExp(player, found(player.findSoldier(slot.soldierID)), stage.integer("addSoldierExp"));
    }
    gainExp(player, player.leader(), playerExp);
    grant(player, coins(money));
    // The three lists are parallel: entries at the same index describe one reward.
    report.fixBonusTypes.push_back(static_cast<int>(Constant::TYPETAB::MONEY));
    report.fixBonusIDs.push_back(Campaign::kCoinsItem);
    report.fixBonusCounts.push_back(money);
    report.guanKaRandomSnapList = drawLuckyCards(player, Tool::splitActivityAward(stage.text("mayReward")));
    // Copied at the end, so the client sees the attempt already counted.
    report.guanKaSnapList.push_back(*player.findStage(stageID));
    return report;
}

std::vector<GuanKaRandomSnap> drawLuckyCards(Player& player, std::vector<Award> pool) {
    base::require(!pool.empty(), "there are no awards to draw lucky cards from");
    // The pool is passed by value, so shuffling leaves the caller's list alone.
    player.random().shuffle(pool);
    const int target = player.random().between(0, Campaign::kLuckyCards - 1);

    std::vector<GuanKaRandomSnap> cards;
    for (int index = 0; index < Campaign::kLuckyCards; ++index) {
        // A pool smaller than the number of cards repeats: two awards on three cards show the
        // first one again on the third.
        const Award& award = pool[index % pool.size()];
        cards.push_back({static_cast<int>(award.type), award.id, award.num, false, index == target});
        if (index == target) grant(player, award);
    }
    return cards;
}

}  // namespace salient::server
