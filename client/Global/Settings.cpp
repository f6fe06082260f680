/*
 * Keeps settings on the device through the engine's preferences. The typed getters and setters put
 * the signed-in player's id before the name, so `PlayerInfo::state` must already hold that player.
 * The once-flags and the resource version use bare keys, which all roles on the device share.
 */
#include "client/Global/Settings.h"

#include "client/Com/Config.h"
#include "client/Com/Constant.h"
#include "client/Global/PlayerInfo.h"
#include "engine/Files/Preferences.h"

namespace salient::Tool {
namespace {

namespace preferences = engine::preferences;

std::string playerKey(std::string_view name) {
    // For player 42 the name `music` becomes the key `42music`.
    return fmt::format("{}{}", PlayerInfo::state.player.playerID, name);
}

}  // namespace

void setBoolForKey(std::string_view name, bool value) {
    preferences::setBool(playerKey(name), value);
}

void setStringForKey(std::string_view name, std::string_view value) {
    preferences::setString(playerKey(name), value);
}

void setIntegerForKey(std::string_view name, int value) {
    preferences::setInteger(playerKey(name), value);
}

void setFloatForKey(std::string_view name, double value) {
    preferences::setFloat(playerKey(name), value);
}

bool getBoolForKey(std::string_view name, bool fallback) {
    return preferences::getBool(playerKey(name), fallback);
}

std::string getStringForKey(std::string_view name, std::string_view fallback) {
    return preferences::getString(playerKey(name), fallback);
}

int getIntegerForKey(std::string_view name, int fallback) {
    return static_cast<int>(preferences::getInteger(playerKey(name), fallback));
}

double getFloatForKey(std::string_view name, double fallback) {
    return preferences::getFloat(playerKey(name), fallback);
}

bool getOnceValue(std::string_view key) {
    // Asking is what uses up the first time: the text stored below makes the next call with this
    // key return true.
    if (!preferences::getString(key).empty()) return true;
    preferences::setString(key, "true");
    return false;
}

// The first call under a client version clears what is stored, so a version set before that call
// is lost, while one set after it stays.
std::string getCurrentVersion() {
    // What an older client version downloaded says nothing about the resources that came with this one.
    if (!getOnceValue(fmt::format("ver_{}", Config::PUBLISH_CLIENT_VER))) setCurrentVersion("");
    return preferences::getString(Constant::KEY_CURRENT_VERSION);
}

void setCurrentVersion(std::string_view version) {
    preferences::setString(Constant::KEY_CURRENT_VERSION, version);
}

}  // namespace salient::Tool
