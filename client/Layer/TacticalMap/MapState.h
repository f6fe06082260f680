#pragma once

namespace salient {

/// The phase of the tactical map.
enum class MapPhase {
    None = 0,
    PLAY_PLAYMOVE = 1,  ///< The player's turn.
    PLAY_PLAYATK = 3,   ///< A round is being played.
    PLAY_TOBOSS = 5,    ///< The run is over, or is switching to a battle.
    PLAY_FIRST = 6,     ///< The opening march.
};

enum class MapModel { None = 0, Plain = 1001, Gold = 1002, Boss = 1003, Battlefield = 1005, FieldBattle = 1007 };

/// The run of the tactical map, as far as only the map's own classes care.
struct MapState {
    MapModel GAME_MAP_MODEL = MapModel::None;
    MapPhase PLAY_ACTION = MapPhase::None;
    bool GAME_AOTU_PLAY = false;   ///< Auto-play is on.
    bool GAME_HERO_STAND = false;  ///< The active unit waits for the player.
};

extern MapState& mapState;

}  // namespace salient
