#pragma once

#include <string>
#include <string_view>

namespace salient::Tool {

// The signed-in player's own settings, which are kept apart from those of other roles on this device.
void setBoolForKey(std::string_view name, bool value);
void setStringForKey(std::string_view name, std::string_view value);
void setIntegerForKey(std::string_view name, int value);
void setFloatForKey(std::string_view name, double value);
bool getBoolForKey(std::string_view name, bool fallback = false);
std::string getStringForKey(std::string_view name, std::string_view fallback = {});
int getIntegerForKey(std::string_view name, int fallback = 0);
double getFloatForKey(std::string_view name, double fallback = 0);

/// False the first time that this device asks for `key`, true ever after.
bool getOnceValue(std::string_view key);

/// The version of the resources held; empty on the first start of a client version.
std::string getCurrentVersion();
void setCurrentVersion(std::string_view version);

}  // namespace salient::Tool
