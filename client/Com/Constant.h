#pragma once

#include <array>

#include "client/Com/Events.h"
#include "common/Data/Codes.h"

// The client's own constants. Those it shares with the server are in common/Data/Codes.h, and the values that
// change during play in client/Global/RunState.h.
namespace salient {

/// The kinds of card that `CardManager` makes.
enum CardKind { MINICARD_TYPE = 1, GOODSCARD_TYPE = 2 };

namespace Constant {

namespace Network {
/// The value of a reply's success field that means success.
inline constexpr int CODE_SUCCESS = 1;
/// Seconds that the wait overlay stays before it gives up.
inline constexpr float REQUEST_TIMEOUT = 30;
}  // namespace Network

/// The starting commanders in the order in which they are offered, and their camps.
namespace CreateRole {
inline constexpr std::array CommanderIDArray{120, 115, 101};
inline constexpr std::array CommanderCamp{4, 3, 2};
}  // namespace CreateRole

/// The login token's key in the protected storage.
inline constexpr const char* KEY_GAME_TOKEN = "KEY_GAME_TOKEN";

// Keys of the preferences.
inline constexpr const char* KEY_GAME_USERNAME = "KEY_GAME_USERNAME";
inline constexpr const char* KEY_GAME_ROLEID = "KEY_GAME_ROLEID";
inline constexpr const char* KEY_GAME_ROLENAME = "KEY_GAME_ROLENAME";
inline constexpr const char* KEY_GAME_MUSIC = "KEY_GAME_MUSIC";
inline constexpr const char* KEY_GAME_SOUND = "KEY_GAME_SOUND";
inline constexpr const char* KEY_CURRENT_VERSION = "current-version-codejx";

// The results of entering the game.
inline constexpr int RESULT_NORMAL = 1;
inline constexpr int RESULT_FAIL = 2;
inline constexpr int RESULT_OF_ERROR_KEY = -2;
inline constexpr int RESULT_OF_ROLE_NOT_EXISTS = -3;
inline constexpr int RESULT_OF_ROLE_IS_LOCKED = -4;

namespace Style::BmpLabel {
/// An image of equally wide glyphs, the first of which is the character `start`.
struct Digits {
    const char* file;
    int width;
    int height;
    char start = '0';
};
inline constexpr Digits Style1{"res/fonts/number_26_33.png", 26, 33};
inline constexpr Digits Style2{"res/fonts/number_21_25.png", 21, 25};
inline constexpr Digits Style3{"res/fonts/number_35_50.png", 35, 50};
inline constexpr Digits Style4{"res/fonts/num_white_small_16x16.png", 16, 16};
inline constexpr Digits Style5{"res/fonts/num_orange_small_12x14.png", 12, 14};
inline constexpr Digits Style6{"res/fonts/num_green_small_18x19.png", 18, 19};
}  // namespace Style::BmpLabel

/// The paths of projectiles.
enum class Flyer { LINE = 1, JUMP, PURE_LINE };

/// The scales at which unit skeletons are shown.
namespace Role {
inline constexpr float SCALE_DEFAULT = 0.35F;
inline constexpr float SCALE_SOLDIER = 0.35F;
inline constexpr float SCALE_TANK = 0.35F;
inline constexpr float SCALE_CANNON = 0.35F;
}  // namespace Role

// The three battle speeds, and the speed of everything else.
inline constexpr float GAME_TIMESCALE1 = 1;
inline constexpr float GAME_TIMESCALE2 = 2;
inline constexpr float GAME_TIMESCALE3 = 3;
inline constexpr float GAME_TIMESCALE_DEFAULT = 1;

// Seconds on the tactical map: one step, the pause between two enemies, and a long press.
inline constexpr float HERO_MOVE_TIME = 0.3F;
inline constexpr float NPC_ACTION_TIME = 0.25F;
inline constexpr float LONG_PRESS_TIME = 0.6F;

/// Points that a finger may stray on the formation wheel and still tap.
inline constexpr float MOVED_EVENT_FIXED = 12;

namespace MenuButtonID {
inline constexpr const char* MainPage = "主页";
}

/// The result screen's usual style.
inline constexpr int FIGHT_END_STYLE_FIGHT = 1;

}  // namespace Constant
}  // namespace salient
