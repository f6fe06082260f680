#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// The player's settings: typed values by key, kept in "preferences.json" in the writable folder.
///
/// Every change replaces the file atomically. Reading a key that is absent or holds another type gives the fallback.
/// A file that cannot be understood is renamed, never overwritten. Without a writable folder values stay in memory.
namespace engine::preferences {

bool getBool(std::string_view key, bool fallback = false);
std::int64_t getInteger(std::string_view key, std::int64_t fallback = 0);
double getFloat(std::string_view key, double fallback = 0);
std::string getString(std::string_view key, std::string_view fallback = {});

void setBool(std::string_view key, bool value);
void setInteger(std::string_view key, std::int64_t value);
void setFloat(std::string_view key, double value);
void setString(std::string_view key, std::string_view value);

bool contains(std::string_view key);
void erase(std::string_view key);

/// Forgets what is in memory, as a new run would. A change of the writable folder does the same.
void reload();

}  // namespace engine::preferences
