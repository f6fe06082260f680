#include "client/Global/RunState.h"

#include "client/Global/LoginState.h"

namespace salient {

RunState& runState = LoginState::make<RunState>();

}  // namespace salient

namespace salient::PlayerInfo {
namespace {

void resetArmyCounters() {
    runState.GAME_PLAY_ROUND = 0;
    runState.GAME_PLAY_MAXHP = 0;
    runState.GAME_END_HP = 0;
    runState.GAME_END_ISDIE = 0;
}

}  // namespace

void initMapStaticData() {
    resetMapRun();
    runState.GAME_MAP_TYPE = MapType::TacticalMap;
    runState.PASS_AOTU_ITEM = false;
    runState.DAILYCOPY = ResultMode::Stage;
    runState.GAME_LAST_MAP.reset();
}

void resetMapRun() {
    resetArmyCounters();
    runState.NEED_RETURN_MAP = false;
    runState.GAME_END_DETH = false;
    runState.GAME_INSERT_OILBOSS = false;
    runState.GAME_END_NPCNUM = 0;
    runState.GAME_NPC_SIZE = 0;
    runState.GAME_PLAY_GOLD = 0;

    runState.ThearticlefallsGold = 0;
    runState.G_FIGHT_TAOPAO_ID = 0;
    runState.ThearticlefallsList.clear();
    runState.GetThearticleList.clear();
    runState.ThearticlefallsItem.clear();
    runState.ThearticlefallsItemIds.clear();
}

void initFightStaticData() {
    runState.GAME_MAP_TYPE = MapType::Battle;
    runState.PASS_AOTU_ITEM = false;
    resetArmyCounters();
}

}  // namespace salient::PlayerInfo
