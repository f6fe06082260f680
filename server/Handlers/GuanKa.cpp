// Entering and finishing the stages of the campaign. The client fights them, so the server checks what it can: that the
// stage was entered, and that what was picked up could have been.

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Rules/FightStarCheck.h"
#include "common/Rules/StageArmy.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

constexpr int kMostPickups = 50;
constexpr int kMostCoinsOnAMap = 50'000;

enum class PickedFragment { Troop = 1, Commander = 2 };

/// The stage that may be finished. A lost one is never reported, and costs nothing.
struct StageRun {
    static constexpr std::string_view kKey = "stageRun";
    int stageID = 0;
    FIELDS(stageID)
};

bool hasMap(const Row& stage) {
    return !isBattleWithoutMap(stage.integer("mapType"));
}

/// Refuses parallel lists of different lengths, and counts that no map holds.
void checkPickups(const Row& stage, const std::vector<int>& ids, const std::vector<int>& counts) {
    refuseUnless(ids.size() == counts.size());
    int left = hasMap(stage) ? kMostPickups : 0;
    for (int count : counts) {
        refuseUnless(count > 0 && count <= left);
        left -= count;
    }
}

void takeHomeGoods(Player& player, const Row& stage, const std::vector<int>& ids, const std::vector<int>& counts) {
    checkPickups(stage, ids, counts);
    for (std::size_t i = 0; i < ids.size(); ++i) {
        refuseUnless(DataManager::getGoodsData(ids[i]));
        grant(player, goods(ids[i], counts[i]));
    }
}

/// Returns the award type under which the result screen shows them.
Constant::TYPETAB takeHomeFragments(Player& player, PickedFragment kind, int id, int count) {
    if (kind == PickedFragment::Troop) {
        refuseUnless(DataManager::getRoleProperty(id));
        grant(player, troopFragments(id, count));
        return Constant::TYPETAB::SUIPIAN;
    }
    refuseUnless(kind == PickedFragment::Commander && DataManager::getDataItem("ZhiHuiGuanTemp", "leaderTempID", id));
    SplitSnap* held = findBy(player.leaderSplits, &SplitSnap::tempID, id);
    (held ? *held : player.leaderSplits.emplace_back(SplitSnap{.tempID = id})).splitCount += count;
    return Constant::TYPETAB::ZHIHUIGUAN;
}

void takeHomePickups(Player& player, const Row& stage, const GuanKaFinishRequest& request, GuanKaAwardSnap& report) {
    const int money = request.pickMoney.value_or(0);
    refuseUnless(money >= 0 && money <= (hasMap(stage) ? kMostCoinsOnAMap : 0));
    grant(player, coins(money));

    takeHomeGoods(player, stage, request.pickGoodsIDs, request.pickGoodsCounts);
    report.goodsIDs = request.pickGoodsIDs;
    report.goodsCounts = request.pickGoodsCounts;
    takeHomeGoods(player, stage, request.pickBaoXiangIDs, request.pickBaoXiangCounts);
    report.baoXiangIDs = request.pickBaoXiangIDs;
    report.baoXiangCounts = request.pickBaoXiangCounts;

    checkPickups(stage, request.pickSplitIDs, request.pickSplitCounts);
    refuseUnless(request.pickSplitType.size() == request.pickSplitIDs.size());
    for (std::size_t i = 0; i < request.pickSplitIDs.size(); ++i) {
        const auto kind = static_cast<PickedFragment>(request.pickSplitType[i]);
        const auto type = takeHomeFragments(player, kind, request.pickSplitIDs[i], request.pickSplitCounts[i]);
        report.splitTypes.push_back(static_cast<int>(type));
    }
    report.splitIDs = request.pickSplitIDs;
    report.splitCounts = request.pickSplitCounts;
}

/// Only an army that stands in the stage can have lost its runaway there.
void takeRunawaysDrop(Player& player, const Row& stage, int bossID, GuanKaAwardSnap& report) {
    if (bossID == 0) return;
    refuseUnless(bossID == stage.integer(hasMap(stage) ? "oilBOSS" : "winDemand"));
    const Row& army = found(DataManager::getGuankaBoss(bossID));
    for (const Award& drop : Tool::splitActivityAward(army.text("Thearticlefalls"))) {
        grant(player, drop);
        report.runMonsterAwardTypes.push_back(static_cast<int>(drop.type));
        report.runMonsterAwardIDs.push_back(drop.id);
        report.runMonsterAwardCounts.push_back(drop.num);
    }
}

EnterGuanKaRequest::Reply enterStage(Player& player, const EnterGuanKaRequest& request) {
    requirePlayable(player, given(request.guanKaTempID));
    player.state<StageRun>().stageID = *request.guanKaTempID;
    return {.result = 1};
}

GuanKaFinishRequest::Reply finishStage(Player& player, const GuanKaFinishRequest& request) {
    const int stageID = given(request.guanKaTempID);
    auto& run = player.state<StageRun>();
    refuseUnless(run.stageID == stageID, "尚未进入该关卡");
    if (!given(request.isWin)) return {};

    const Row& stage = requirePlayable(player, stageID);
    // A won map may be played again without entering it anew. Each win is charged, so none comes free.
    if (!hasMap(stage)) run.stageID = 0;
    const int stars = given(request.starLevel);
    refuseUnless(stars >= 1 && stars <= FightStarCheck::kMaxStars);

    const std::vector<int> opened = passStage(player, stageID, stars);
    GuanKaAwardSnap report = rewardStage(player, stage);
    for (int id : opened) report.guanKaSnapList.push_back(*player.findStage(id));
    takeHomePickups(player, stage, request, report);
    takeRunawaysDrop(player, stage, request.runMonsterID.value_or(0), report);
    player.announce(StageFinished{report});
    player.announce(DeedDone{Deed::WinStage});
    return {.guanKaAwardSnap = std::move(report)};
}

const Registration guanKaHandlers{enterStage, finishStage};

}  // namespace
}  // namespace salient::server
