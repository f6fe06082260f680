/*
 * Decides which scene follows when the player replays or leaves a battle. The choice rests on the
 * robbery, the outcome, the waiting encounter and the global run state, tested in a fixed order in
 * which the first match wins. Some ways pop the result, some replace it, and some ask the server
 * first. One busy flag serves both buttons, so that a second tap does not start another way.
 */
#include "client/Layer/Result/ResultExits.h"

#include "client/Com/Constant.h"
#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Battle.h"
#include "client/Com/Routes/Campaign.h"
#include "client/Com/Routes/Robbery.h"
#include "client/Com/Routes/TacticalMap.h"
#include "client/Global/RunState.h"
#include "client/Layer/Result/ZhaoyuStartLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/FightScene.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "common/Protocol/DuoBao.h"
#include "common/Protocol/GuanKa.h"
#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

constexpr float kIntoBattleSeconds = 0.5f;

// The map is told what to do through the run state, so both fields are set before the pop.
void giveUpOnMap(MapExit wish) {
    runState.NEED_RETURN_MAP = false;
    runState.GAME_MAP_NEEDREPLACE = wish;
    Director::get().popScene();
}

void reopenMap() {
    CloudLoading::createAndRun(Routes::tacticalMapAgain);
}

void playEncounter(const FuckVsSnap& offer) {
    // The encounter has been decided already: it is played from a record, and the offer brings the
    // outcome along.
    FightArgs args{.mode = Constant::FightMode::ZAOYUZHAN,
                   .isrecord = true,
                   .recordjson = offer.vobj,
                   .isWin = offer.isWin ? FightOutcome::Won : FightOutcome::Lost,
                   .bossName = offer.name};
    // An ID of 0 means that there is no item to show.
    if (offer.baoXiangTempID != 0) args.itemid = {{Constant::TYPETAB::GOODS, offer.baoXiangTempID, 1}};
    Director::get().pushScene(Routes::battleScene(std::move(args)), transition::fadeUp(kIntoBattleSeconds));
}

void announceEncounter(const FuckVsSnap& offer) {
    // The offer is copied into the callback, so the notice does not depend on the one held by the
    // exits.
    ZhaoyuStartLayer::Args args{offer.name, offer.level, [offer] { playEncounter(offer); }};
    runningScene().add(std::make_unique<ZhaoyuStartLayer>(std::move(args)), OverlayZ::kModal);
}

}  // namespace

void ResultExits::replayFight() {
    // Robberies go ahead of the busy flag and leave it alone, so the player can still leave when
    // the claim brings no battle.
    if (robbery_) return robAgain();
    if (std::exchange(isBusy_, true)) return;

    if (!runState.GAME_LAST_MAP) {
        // The server may turn the new attempt down, and then the player is still here.
        isBusy_ = false;
        EventHelper::sendEvent(Constant::Event::NET_RESTART_FIGHT);
    } else if (runState.NEED_RETURN_MAP) {
        // The flag stays set from here on, as the screen is being left.
        giveUpOnMap(MapExit::Retry);
    } else if (isWin_) {
        enterMapAgain();
    } else {
        // After a defeat the map opens without asking the server first.
        reopenMap();
    }
}

/// The win has used up stamina and an attempt. The player must hear now, not after the map, if he has none left.
void ResultExits::enterMapAgain() {
    // Used both for a refusal and for a request that fails, since the player then stays here and
    // needs his buttons.
    const auto unlock = [this] { isBusy_ = false; };
    const auto onReply = [unlock](const EnterGuanKaRequest::Reply& reply) {
        reply.result == Constant::Network::CODE_SUCCESS ? reopenMap() : unlock();
    };
    NetworkManager::sendPack(screen_, EnterGuanKaRequest{.guanKaTempID = runState.GAME_LAST_MAP}, Wait::AtOnce, onReply,
                             unlock);
}

void ResultExits::leaveFight() {
    if (std::exchange(isBusy_, true)) return;

    if (robbery_) {
        leaveBattleFor(Routes::robberySceneFor(robbery_->originSplitTempID));
    } else if (runState.DAILYCOPY() == ResultMode::DailyCopy) {
        Director::get().popScene();
    } else if (!isWin_ && runState.NEED_RETURN_MAP) {
        // A won map does not come this way but goes on to the encounter or the stage map.
        giveUpOnMap(MapExit::Leave);
    } else if (offer && offer->vobj) {
        // An offer without a battle record cannot be played, and is passed over.
        announceEncounter(*offer);
    } else {
        CloudLoading::createAndRun(Routes::lastStageMapScene);
    }
}

void ResultExits::robAgain() const {
    const BattleRequest request{.splitTempID = robbery_->originSplitTempID,
                                .index = static_cast<Byte>(robbery_->splitIndex)};
    // The request is copied into the reply handler, as the battle route needs it again.
    NetworkManager::sendClaim(screen_, request, [request](const BattleRequest::Reply& reply) {
        // Without a battle in the reply the player stays on the result.
        if (!reply.vobj) return;
        Director::get().replaceScene(Routes::robberyBattle(request, reply), transition::fadeUp(kIntoBattleSeconds));
    });
}

}  // namespace salient
