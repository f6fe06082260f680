/*
 * Decides what follows a finished battle. Routes::fightResult either pops back to the map or
 * builds the layer, whose constructor settles a race, hands a field battle to its own screen, or
 * shows victory or defeat. The victory panel is put up first and its show starts when the finish
 * report is answered; meanwhile growth_ collects the pushed attribute changes, which the panel
 * reads as it goes. The buttons of both panels act through exits_.
 */
#include "client/Layer/Result/FightEndLayer.h"

#include "client/Com/Routes/Daily.h"
#include "client/Global/BattleField.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/CheckPointTool.h"
#include "client/Global/LevelUp.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RunState.h"
#include "client/Layer/Result/EncounterEndLayer.h"
#include "client/Layer/Result/FightEndWinLayer.h"
#include "client/Layer/Result/FightLostEndNode2.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/TipsWindow.h"

namespace salient {
namespace {

bool isRace() {
    return runState.DAILYCOPY() == ResultMode::Battlefield;
}

bool isDailyCopy() {
    return runState.DAILYCOPY() == ResultMode::DailyCopy;
}

/// The server has decided the whole race beforehand.
bool isRaceBossBeaten() {
    const auto& race = PlayerInfo::BattleFieldData;
    if (!race || !race->a) return false;
    // BOSS_INDEXT counts from 1, so boss 3 is read from battleResults[2]. An index of 0, one past
    // the results, or missing race data all count as not beaten.
    const int index = runState.BOSS_INDEXT - 1;
    return index >= 0 && index < std::ssize(race->a->battleResults) && race->a->battleResults[index] == 1;
}

bool isLastRaceBoss() {
    return runState.BOSS_INDEXT >= runState.BOSS_MAXINDEXT;
}

/// Whether this was a battle on a tactical map, after which the map carries on without a result.
bool returnsToMap(const FightEndArgs& args) {
    if (!runState.NEED_RETURN_MAP || args.robbery) return false;
    // In a race args.v is not consulted: the results decided beforehand tell whether the map
    // carries on. A lost boss, or the last one, leads to the settlement instead.
    return isRace() ? isRaceBossBeaten() && !isLastRaceBoss() : args.v == FightOutcome::Won;
}

std::unique_ptr<Node> settleRace() {
    using Routes::RaceResult;
    // The map must not come back and end the race a second time.
    runState.NEED_RETURN_MAP = false;
    Director::get().dropCoveredScenes();
    if (!isRaceBossBeaten() || !isLastRaceBoss()) return Routes::raceSettlement(RaceResult::Defeated);
    // The race data is known to exist here, because isRaceBossBeaten answers false without it.
    // With the last boss beaten, isWin alone tells a won race from one in which the player was
    // outrun.
    return Routes::raceSettlement(PlayerInfo::BattleFieldData->isWin ? RaceResult::Won : RaceResult::Outrun);
}

void saveGuanKaID() {
    CheckPointTool::saveLastPassMapID(runState.PLAY_MAPID);
    CheckPointTool::saveNormalLastPassMapID(runState.PLAY_MAPID);
}

}  // namespace

std::unique_ptr<Node> Routes::fightResult(FightEndArgs args) {
    // Stored before the choice below, so that the map finds the army's state as well when it
    // carries on.
    if (args.army) runState.MAP_CARD_HP = *args.army;
    if (!returnsToMap(args)) return std::make_unique<FightEndLayer>(args);
    Director::get().popScene();
    // The caller still expects a node, so it gets an empty one; the pop has already led back to
    // the map.
    return std::make_unique<Node>();
}

FightEndLayer::FightEndLayer(const FightEndArgs& args) : exits_(this, args.v == FightOutcome::Won, args.robbery) {
    Tool::setInitGameSpeed();
    // Listening starts before any report is sent, so that the changes a win brings are not missed.
    // The member initialiser of growth_ has by then taken the fight values to compare them with.
    NetworkManager::addPushListener<AttributeChangeNotify>(this, [this](const AttributeChangeNotify& push) {
        growth_.note(push);
        const bool isCommandPoints = push.owner == AttributeOwner::Player && push.xhpType == Attribute::LevelPoint;
        if (isCommandPoints) PlayerInfo::noteCommandPoints(push.tar);
    });

    if (isRace()) {
        add(settleRace());
    } else if (runState.DAILYCOPY() == ResultMode::FieldBattle) {
        emplace<EncounterEndLayer>(EncounterEndLayer::FieldBattle{args.v, checkStart()});
    } else {
        emplace<Veil>();
        // Every outcome but Won gets the defeat panel, Unknown included.
        args.v == FightOutcome::Won ? showVictory(args.robbery) : showDefeat(args.robbery.has_value());
    }
}

void FightEndLayer::onEnter() {
    // Lowered while this layer is on stage, where the victory panel shows a level-up as a step of
    // its own. onExit raises the flag again whatever it was before.
    PlayerInfo::POP_LVUP_LAYER = false;
}

void FightEndLayer::onExit() {
    PlayerInfo::POP_LVUP_LAYER = true;
}

void FightEndLayer::showVictory(const std::optional<Robbery>& robbery) {
    const auto replay = [this, isRobResource = robbery.has_value()] { askToReplay(isRobResource); };
    auto* panel = emplace<FightEndWinLayer>(growth_, actionsWith(replay));
    // A robbery brings its result along, so it returns here without a finish report, stars or a
    // saved stage.
    if (robbery) return panel->showRobbery(*robbery);

    const bool isStage = !isDailyCopy();
    const int stars = isStage ? checkStart() : 0;
    // The stage is saved as passed before the report goes out, so this does not depend on the
    // answer.
    if (isStage) saveGuanKaID();
    // A daily copy has no map: whatever gold is noted was left by an earlier one.
    const int gold = isStage ? runState.ThearticlefallsGold : 0;
    // The plain panel pointer holds because the panel is a child of this layer, and sendFinish
    // drops the answer once its owner is gone.
    sendFinish(panel, stars, [this, panel, stars, gold](const std::optional<GuanKaAwardSnap>& awards) {
        if (!awards) return panel->showUnsettled();
        exits_.offer = awards->fuckVsSnap;
        panel->startShow(stars, *awards, rewardEntries(*awards, gold));
    });
}

void FightEndLayer::showDefeat(bool isRobResource) {
    // A lost robbery gets no retry. The lambda is wrapped in std::function because the conditional
    // needs one type for it and nullptr.
    emplace<FightLostEndNode2>(actionsWith(isRobResource ? nullptr : std::function([this] { exits_.replayFight(); })),
                               isRobResource);
}

/// A daily copy is entered from its list alone, which tells the attempts that are left.
ResultActions FightEndLayer::actionsWith(std::function<void()> retry) {
    return {.retry = isDailyCopy() ? nullptr : std::move(retry), .leave = [this] { exits_.leaveFight(); }};
}

void FightEndLayer::askToReplay(bool isRobResource) {
    // A replay after a victory is confirmed first, whereas the defeat panel calls replayFight
    // directly.
    TipsWindow::create({.msg = isRobResource ? "是否再抢一次？" : "是否重新开始本关卡?",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = [this] { exits_.replayFight(); },
                        .owner = this});
}

}  // namespace salient
