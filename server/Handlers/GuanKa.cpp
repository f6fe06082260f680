// Entering and finishing the stages of the campaign. The client fights them, so the server checks what it can: that the
// stage was entered, and that what was picked up could have been.

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Rules/FightStarCheck.h"
#include "common/Rules/StageArmy.h"
#include "server/Frame/Reports.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/MapLoot.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

using Constant::TYPETAB;

// The numbers by which a report tells the two kinds of fragment apart. They differ from the award
// types, into which pickedFragments translates them.
enum class PickedFragment { Troop = 1, Commander = 2 };

bool hasMap(const Row& stage) {
    return !isBattleWithoutMap(stage.integer("mapType"));
}

/// The army that a player can have fought in a stage; 0 if there is none.
int armyOf(const Row& stage) {
    return stage.integer(hasMap(stage) ? "oilBOSS" : "winDemand");
}

// A stage without an army adds nothing to the coins that may be picked up.
int coinsOfRunaway(const Row& stage) {
    const Row* army = DataManager::getGuankaBoss(armyOf(stage));
    return army ? army->integer("EscapeBlameGold") : 0;
}

/// Adds what a report lists as one type; refuses lists that do not pair up.
void addPickups(std::vector<Award>& pickups, TYPETAB type, const std::vector<int>& ids,
                const std::vector<int>& counts) {
    // Ids and counts are matched by position, so this check also keeps the loop within both lists.
    refuseUnless(ids.size() == counts.size());
    for (std::size_t i = 0; i < ids.size(); ++i) pickups.push_back({type, ids[i], counts[i]});
}

std::vector<Award> pickedFragments(const GuanKaFinishRequest& request) {
    std::vector<Award> fragments;
    // All fragments are first entered as those of troops, and the ones marked for a commander are
    // changed afterwards. The three lists must be equally long; a kind other than 1 or 2 refuses
    // the whole report.
    addPickups(fragments, TYPETAB::SUIPIAN, request.pickSplitIDs, request.pickSplitCounts);
    refuseUnless(request.pickSplitType.size() == fragments.size());
    for (std::size_t i = 0; i < fragments.size(); ++i) {
        const PickedFragment kind{request.pickSplitType[i]};
        refuseUnless(kind == PickedFragment::Troop || kind == PickedFragment::Commander);
        if (kind == PickedFragment::Commander) fragments[i].type = TYPETAB::ZHIHUIGUAN;
    }
    return fragments;
}

void takeHome(Player& player, const Award& pickup) {
    if (pickup.type != TYPETAB::ZHIHUIGUAN) return grant(player, pickup);
    // Commander fragments are counted in a list of their own, not through grant. An entry that
    // exists is raised; otherwise one is added first.
    SplitSnap* held = findBy(player.leaderSplits, &SplitSnap::tempID, pickup.id);
    (held ? *held : player.leaderSplits.emplace_back(SplitSnap{.tempID = pickup.id})).splitCount += pickup.num;
}

void takeHomePickups(Player& player, const Row& stage, const std::string& otherMap, const GuanKaFinishRequest& request,
                     GuanKaAwardSnap& report) {
    const std::vector<Award> fragments = pickedFragments(request);
    std::vector<Award> pickups = fragments;
    addPickups(pickups, TYPETAB::GOODS, request.pickGoodsIDs, request.pickGoodsCounts);
    addPickups(pickups, TYPETAB::GOODS, request.pickBaoXiangIDs, request.pickBaoXiangCounts);
    const int money = request.pickMoney.value_or(0);
    const MapLoot loot(otherMap.empty() ? stage.text("mapID") : otherMap);
    // Everything is checked before the first grant, so a report is accepted whole or not at all.
    // If the map can yield 500 coins and the runaway 80, then 580 pass and 581 do not.
    refuseUnless(money >= 0 && money <= loot.mostCoins() + coinsOfRunaway(stage) && loot.canGive(pickups));

    grant(player, coins(money));
    for (const Award& pickup : pickups) takeHome(player, pickup);
    report.goodsIDs = request.pickGoodsIDs;
    report.goodsCounts = request.pickGoodsCounts;
    report.baoXiangIDs = request.pickBaoXiangIDs;
    report.baoXiangCounts = request.pickBaoXiangCounts;
    // The types come from the translated fragments, while ids and counts repeat the request. They
    // still match by position, since the order was kept.
    for (const Award& fragment : fragments) report.splitTypes.push_back(static_cast<int>(fragment.type));
    report.splitIDs = request.pickSplitIDs;
    report.splitCounts = request.pickSplitCounts;
}

/// Only an army that stands in the stage can have lost its runaway there.
void takeRunawaysDrop(Player& player, const Row& stage, int bossID, GuanKaAwardSnap& report) {
    // 0, which also stands for a missing id, means that no runaway was caught. What one drops is
    // read from the army's row, not from the report.
    if (bossID == 0) return;
    refuseUnless(bossID == armyOf(stage));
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
    // The whole state is replaced, so another map set for an earlier stage does not carry over.
    // The announcement follows, so that its listeners find the new run.
    player.state<StageRun>() = {.stageID = *request.guanKaTempID};
    player.announce(StageEntered{});
    return {.result = 1};
}

GuanKaFinishRequest::Reply finishStage(Player& player, const GuanKaFinishRequest& request) {
    const int stageID = given(request.guanKaTempID);
    auto& run = player.state<StageRun>();
    refuseUnless(run.stageID == stageID, "尚未进入该关卡");
    // A defeat leaves the stage entered, so it can be fought again without another request to
    // enter.
    if (!given(request.isWin)) return {};

    const Row& stage = requirePlayable(player, stageID);
    // From here a second report of the same victory is refused. Only the id is cleared, because
    // otherMap is still needed for the pickups below.
    run.stageID = 0;
    const int stars = given(request.starLevel);
    refuseUnless(stars >= 1 && stars <= FightStarCheck::kMaxStars);

    // The stage is passed first, since the stages that this opens are looked up by id for the
    // report two lines below and must exist by then.
    const std::vector<int> opened = passStage(player, stageID, stars);
    GuanKaAwardSnap report = rewardStage(player, stage);
    for (int id : opened) report.guanKaSnapList.push_back(*player.findStage(id));
    takeHomePickups(player, stage, run.otherMap, request, report);
    takeRunawaysDrop(player, stage, request.runMonsterID.value_or(0), report);
    // Listeners are given the finished report, so this has to come after all rewards and before
    // the report is moved into the reply.
    player.announce(StageFinished{report});
    player.announce(DeedDone{Deed::WinStage});
    return {.guanKaAwardSnap = std::move(report)};
}

const ReportType stageReport{GuanKaFinishRequest::kType};
const Registration guanKaHandlers{enterStage, finishStage};

}  // namespace
}  // namespace salient::server
