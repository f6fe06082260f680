#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/Com/Army.h"
#include "common/Data/Id.h"
#include "common/Data/Row.h"
#include "common/Rules/Slot.h"

namespace salient {

/// Which result screen follows a battle, and where it leads.
enum class ResultMode { Stage = 0, DailyCopy = 1, Endless = 2, Replay = 3, Battlefield = 8, FieldBattle = 9 };

/// The phase of the tactical map.
enum class MapPhase {
    None = 0,
    PLAY_PLAYMOVE = 1,  ///< The player's turn.
    PLAY_PLAYATK = 3,   ///< A round is being played.
    PLAY_TOBOSS = 5,    ///< The run is over, or is switching to a battle.
    PLAY_FIRST = 6,     ///< The opening march.
};

enum class MapModel { None = 0, Plain = 1001, Gold = 1002, Boss = 1003, Battlefield = 1005, FieldBattle = 1007 };

/// What is being played.
enum class MapType { TacticalMap = 1, Battle = 2 };

/// How the player left a lost battle that was pushed over the map.
enum class MapExit { Retry = 1, Leave = 2 };

/// What screens leave for one another across scene changes.
struct RunState {
    // The stage and its mode.
    int PLAY_MAPID = 1;                       ///< The stage, or daily copy, being played.
    std::optional<int> GAME_LAST_MAP;         ///< The stage of the tactical map being played, if one is.
    std::optional<int> GAME_LAST_MAP_BACKUP;  ///< The stage of the last battle, if it had one.
    const Row* mapTempData = nullptr;         ///< The `GuanKaTemp` row last opened on the map.
    int YEZHAN_GUANKATEMPID = 0;              ///< The stage at which the running field battle was accepted.
    ResultMode DAILYCOPY = ResultMode::Stage;
    MapType GAME_MAP_TYPE = MapType::TacticalMap;
    MapModel GAME_MAP_MODEL = MapModel::None;

    // The tactical map's run.
    MapPhase PLAY_ACTION = MapPhase::None;
    bool GAME_AOTU_PLAY = false;   ///< Auto-play is on.
    bool GAME_HERO_STAND = false;  ///< The active unit waits for the player.
    bool NEED_RETURN_MAP = false;  ///< The running battle was pushed over the map.
    std::optional<MapExit> GAME_MAP_NEEDREPLACE;
    Survivors MAP_CARD_HP;  ///< The player's army after the last battle.
    int BOSS_INDEXT = 1;    ///< The battlefield boss that comes next, from 1.
    int BOSS_MAXINDEXT = 0;

    // What the stars are judged by.
    int GAME_PLAY_ROUND = 0;
    double GAME_PLAY_MAXHP = 0;        ///< The army's full hit points.
    double GAME_END_HP = 0;            ///< The army's hit points left.
    int GAME_END_ISDIE = 0;            ///< Own units lost.
    int GAME_PLAY_GOLD = 0;            ///< Gold placed on the map.
    int GAME_END_NPCNUM = 0;           ///< Enemies on the map at the switch to a battle.
    int GAME_NPC_SIZE = 0;             ///< Enemies left.
    bool GAME_END_DETH = false;        ///< The fuel-out boss has come.
    bool GAME_INSERT_OILBOSS = false;  ///< The fuel-out boss has been placed.

    // Pickups. A relation id is the award that a pickup stands for.
    std::vector<int> ThearticlefallsItem;          ///< Item ids placed.
    std::vector<std::string> ThearticlefallsList;  ///< Relation ids placed.
    std::vector<int> ThearticlefallsItemIds;       ///< Item ids collected, newest first.
    std::vector<std::string> GetThearticleList;    ///< Relation ids collected, newest first.
    int ThearticlefallsGold = 0;                   ///< Gold collected.
    int GET_BOX_LIST = 0;                          ///< Chests collected.
    int G_FIGHT_TAOPAO_ID = 0;                     ///< The `GuanKaBOSS` row whose runaway's drop was collected.

    // Battles.
    float GAME_TIMESCALE = 1;     ///< The speed that the player has chosen.
    bool PASS_AOTU_ITEM = false;  ///< The auto-battle ticket for this run has been spent.
    int WIPE_OUT_TIMES = 0;       ///< The sweeps in flight: 0, 1 or 3.
    int ADD_RENOWN = 0;           ///< The prestige won by the last arena fight.
    bool ARENALAYERISWIN = false;
    int WUXIAN_GUANKAID = 0;    ///< The endless challenge's floor,
    int WUXIAN_GUANKATYPE = 0;  ///< its difficulty
    int WUXIAN_COUNT = 0;       ///< and the attempts left today.

    // The tutorial.
    int HELP_INDEXT = 0;           ///< The highest step done, or the weak guide that runs.
    int HELP_LOCALINDEXT = 0;      ///< The sub-step shown last.
    int HELP_TEMPINDEXT = 0;       ///< A marker that screens leave.
    int HELP_TROOP_BTNINDEXT = 0;  ///< The weak guide shown last.
    bool HELP_LOCK_MAP = false;    ///< The map's guide waits for the map.
    bool ISDO_HELP_OFF = true;     ///< The older main screen has not started the tutorial.

    // Countdowns, in seconds.
    std::vector<int> DEPOT_TIME;  ///< Until the free draw of each pool; empty before the server has told.
    int freeTime = 0;             ///< Free draws of the first pool left today.
    int ONLINE_REWARD_TIME = 0;

    // Popups and lists.
    bool POP_LVUP_LAYER = true;  ///< False while a result screen, which shows level-ups itself, is open.
    bool POP_NOTICE_LAYER = true;
    bool POP_EIGHTDAYLOGIN_LAYER = true;
    bool GET_RED_INFO = false;  ///< The server has been asked for the red points.
    bool IS_IN_TASKLAYER = false;
    bool IS_IN_RECRUITLAYER = false;
};

extern RunState& runState;

/// The game server. It is chosen before a login begins, and so outlives the login's state.
struct ChosenServer {
    int GAME_CUR_SERVER_ID = 0;
    std::string GAME_CUR_SERVER_NAME;
    std::string GAME_SERVER_IP_ADDRESS;  ///< Of the server that was entered.
    int GAME_SERVER_IP_PORT = 0;
};

inline ChosenServer chosenServer;

namespace PlayerInfo {

/// Readies the run state for a tactical map.
void initMapStaticData();
/// The part of that which every run of a map does again, a retry too: the star counters and the pickups.
void resetMapRun();
/// Readies it for a battle. What a battle needs in order to return to its map stays.
void initFightStaticData();

}  // namespace PlayerInfo
}  // namespace salient
