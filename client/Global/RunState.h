#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Com/Army.h"

namespace salient {

/// What a result reports, and where it leads.
enum class ResultMode { Stage = 0, DailyCopy = 1, Endless = 2, Replay = 3, Battlefield = 8, FieldBattle = 9 };

/// What is being played.
enum class MapType { TacticalMap = 1, Battle = 2 };

/// How the player left a lost battle that was pushed over the map.
enum class MapExit { Retry = 1, Leave = 2 };

/// What is being played: the stage and its mode, what its stars are judged by, and the pickups. The ways into a fight,
/// the map, the battle and the result write it. Anything that only one feature uses is kept by that feature.
class RunState {
public:
    /// Puts everything back to its start, for what is about to be played. `Routes::battleScene` and
    /// `Routes::tacticalMapScene` call it, so that no screen has to. Without a stage, `PLAY_MAPID` stays as it is.
    void begin(MapType type, ResultMode mode, std::optional<int> stage = std::nullopt);

    /// Only `begin` changes it.
    ResultMode DAILYCOPY() const { return mode_; }

    int PLAY_MAPID = 1;                ///< The stage, or daily copy, being played.
    std::optional<int> GAME_LAST_MAP;  ///< The same, if it is played on a tactical map.
    int YEZHAN_GUANKATEMPID = 0;       ///< The stage at which the running field battle was accepted.
    MapType GAME_MAP_TYPE = MapType::TacticalMap;
    bool PASS_AOTU_ITEM = false;  ///< The auto-battle ticket for this run has been spent.

    // Between a tactical map and the battles pushed over it.
    bool NEED_RETURN_MAP = false;  ///< The running battle was pushed over the map.
    std::optional<MapExit> GAME_MAP_NEEDREPLACE;
    Survivors MAP_CARD_HP;  ///< The player's army after the last battle.
    int BOSS_INDEXT = 1;    ///< The battlefield boss that comes next, from 1.
    int BOSS_MAXINDEXT = 0;

    // What the stars are judged by. On a tactical map these tell of the whole run, with the battles pushed over it.
    int GAME_PLAY_ROUND = 0;
    double GAME_PLAY_MAXHP = 0;        ///< The army's full hit points.
    double GAME_END_HP = 0;            ///< The army's hit points left.
    int GAME_END_ISDIE = 0;            ///< Own units lost.
    int GAME_NPC_SIZE = 0;             ///< Enemies left.
    int enemiesPassed = 0;             ///< Those of them that nobody can reach any more.
    bool GAME_INSERT_OILBOSS = false;  ///< The fuel-out boss has come.

    // Pickups. A relation id is the award that a pickup stands for.
    std::vector<int> ThearticlefallsItem;        ///< Item ids placed.
    int pickupsPassed = 0;                       ///< Those that lie behind.
    std::vector<int> ThearticlefallsItemIds;     ///< Item ids collected, newest first.
    std::vector<std::string> GetThearticleList;  ///< Relation ids collected, newest first.
    int ThearticlefallsGold = 0;                 ///< Gold collected.
    int coinsShed = 0;                           ///< Of it, a runaway's. A stage pays one, however often it comes.
    int G_FIGHT_TAOPAO_ID = 0;                   ///< The `GuanKaBOSS` row whose runaway's drop was collected.

private:
    ResultMode mode_ = ResultMode::Stage;
};

extern RunState& runState;

}  // namespace salient
