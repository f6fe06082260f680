/*
 * Carries out the steps that lead from a campaign screen into a chapter, a stage or a purchase.
 * playStage() records the stage, then takes the tactical map or goes through startBossBattle().
 * The two offers first check the player's state, and a confirmed reset reaches buyReset(), which
 * writes the server's counts into the stage's record.
 */
#include "client/Layer/Campaign/StageActions.h"

#include "client/Com/Routes/Battle.h"
#include "client/Com/Routes/Campaign.h"
#include "client/Com/Routes/TacticalMap.h"
#include "client/Global/CheckPointTool.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Stamina.h"
#include "client/Global/Troops.h"
#include "client/Layer/Campaign/BossDetail.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ModalLayer.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "client/Widget/Transition/EnterBossAnimation.h"
#include "client/Widget/Transition/Loading.h"
#include "common/Data/DataManager.h"
#include "common/Rules/StageArmy.h"

namespace salient {
namespace {

void buyReset(const Owner& owner, int stageID) {
    const auto store = [stageID](const BuyResetTimesRequest::Reply& reply) {
        if (reply.refused) return;
        PlayerInfo::changeGuanka(stageID, [&reply](GuanKaSnap& stage) {
            // A count that the reply leaves out keeps its present value.
            stage.passTimesDay = reply.usedTimes.value_or(stage.passTimesDay);
            stage.vipResetTimes = reply.usedVipResetTimes.value_or(stage.vipResetTimes);
        });
    };
    NetworkManager::sendPack(owner, BuyResetTimesRequest{.guanKaTempID = stageID}, store);
}

}  // namespace

void openChapter(int bigChapterID, int chapter, const ChapterSummary& summary) {
    if (summary.difficulty == Difficulty::Boss) {
        runningScene().add(std::make_unique<BossDetail>(bigChapterID, chapter), OverlayZ::kPopup);
    } else {
        Loading::goTo([=] { return Routes::chapterMapScene(bigChapterID, chapter); });
    }
}

void playStage(const Row& stage) {
    // Saved before the paths part, so that stages with and without a map are both remembered.
    CheckPointTool::saveLastEntered(stage, stage.integer("guanKaDiff"));
    if (isBattleWithoutMap(stage.integer("mapType"))) return startBossBattle(stage);
    CloudLoading::createAndRun([id = stage.integer("tempID")] { return Routes::tacticalMapScene(id); });
}

void offerAttemptReset(const Owner& owner, const StageView& stage) {
    // The price is that of the next reset: with vipResetTimes at 2, the row numbered 3 is looked
    // up. If there is no such row, nothing is offered.
    const Row* prices =
        DataManager::getDataItem("BuyNumberCost", "number", std::int64_t{stage.record.vipResetTimes} + 1);
    if (!prices) return;
    // The handler copies the ID instead of holding the view, which may be gone by the time the
    // player answers.
    TipsWindow::create({.msg = fmt::format("确定花费{}钻石购买1次?", prices->text("resetPlot")),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = [owner, id = stage.tempID()] { buyReset(owner, id); },
                        .owner = owner});
}

void offerStaminaFor(const Row& stage) {
    // Stamina is offered only where it would help. With a cost of 6, a player with 5 stamina and
    // one attempt left gets the offer; with 6 stamina, or with no attempts left, nothing happens.
    if (PlayerInfo::stamina() >= stage.integer("decTiLi") || StageView(stage).attemptsLeft() <= 0) return;
    const std::string reason = "体力不足!";
    ShowText::createAndRun(reason);
    // Only one message box is open at a time, and the offer says more than the server's warning.
    for (Node* child : runningScene().children()) {
        if (dynamic_cast<TipsWindow*>(child)) child->removeFromParent();
    }
    PlayerInfo::buyPower(nullptr, nullptr, reason);
}

// The row is held by reference through the clouds and the announcement, so it must outlive both.
void startBossBattle(const Row& stage, std::function<void()> onCovered) {
    const auto announce = [&stage, onCovered = std::move(onCovered)] {
        // The army is put together when the announcement is made, and the battle scene gets that
        // same army later.
        const auto fight = [&stage, army = Tool::createPlayerCard()] {
            Director::get().replaceScene(Routes::battleScene(
                {.bossID = stage.integer("winDemand"), .guankaID = stage.integer("tempID"), .playCard = army}));
        };
        runningScene().add(std::make_unique<EnterBossAnimation>(stage.text("name"), fight), EnterBossAnimation::kZ);
        if (onCovered) onCovered();
    };
    // The clouds take no touches, and nothing may be started beneath them.
    ModalLayer::addToTop();
    Loading::createAndRun(announce, true);
}

}  // namespace salient
