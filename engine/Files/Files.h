#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Where resources are found and where the player's own files go.
///
/// A resource name is tried under each search path in turn, first as it stands and then below "res/". Some names come
/// from the server, so a name that could lead out of the search paths is never found.
namespace engine::files {

/// Replaces the search paths. At the start there is one: the install folder.
void setSearchPaths(std::vector<std::filesystem::path> folders);
/// Appends a search path, unless it is there already.
void addSearchPath(const std::filesystem::path& folder);
const std::vector<std::filesystem::path>& searchPaths();

/// Chooses the writable folder and makes it. With an empty path there is none, and nothing is stored.
void setWritableFolder(const std::filesystem::path& folder);
const std::filesystem::path& writableFolder();
/// The user's data folder for `application`: below $XDG_DATA_HOME, else below ~/.local/share. Empty if
/// neither is known.
std::filesystem::path userDataFolder(std::string_view application);

/// False for empty and absolute names, and for those with a ".." step, a backslash or a NUL.
bool isSafeName(std::string_view name);
/// `name` without a leading "res/": the one spelling by which caches know a resource.
std::string_view shortName(std::string_view name);
/// The name of `file` in the folder that holds `name`.
std::string sibling(std::string_view name, std::string_view file);

std::optional<std::filesystem::path> find(std::string_view name);
bool exists(std::string_view name);
/// The whole resource. Throws an error that names it if it cannot be read.
std::string read(std::string_view name);

}  // namespace engine::files
