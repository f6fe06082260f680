/*
 * Turns resource names into paths below a list of search folders, reads the files there, and
 * remembers the folder for written data. Both settings live in one static that the functions
 * share. Lookups go through `find`, which refuses an unsafe name before it touches the disk;
 * `exists` and `read` build on it.
 */
#include "engine/Files/Files.h"

#include <algorithm>
#include <cstdlib>

#include "base/Error.h"
#include "base/File.h"

namespace engine::files {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kResourceFolder = "res/";

struct Folders {
    std::vector<fs::path> searched{base::installFolder()};
    fs::path writable;
};

// Built on the first call, so it is ready even for code that runs while other statics are being
// initialised.
Folders& folders() {
    static Folders instance;
    return instance;
}

fs::path folderFromEnvironment(const char* variable) {
    const char* value = std::getenv(variable);
    // A variable that is unset, empty or holds a relative path counts as absent.
    return value && *value == '/' ? value : "";
}

}  // namespace

void setSearchPaths(std::vector<fs::path> paths) {
    folders().searched = std::move(paths);
}

void addSearchPath(const fs::path& folder) {
    auto& searched = folders().searched;
    if (!folder.empty() && std::ranges::find(searched, folder) == searched.end()) searched.push_back(folder);
}

const std::vector<fs::path>& searchPaths() {
    return folders().searched;
}

void setWritableFolder(const fs::path& folder) {
    std::error_code error;
    if (!folder.empty()) fs::create_directories(folder, error);
    // The error code decides, not the return value, which is also false when the folder exists
    // already. A failure throws before the assignment, so the previous folder stays in force.
    base::require(!error, "cannot make the folder {}: {}", folder.string(), error.message());
    folders().writable = folder;
}

const fs::path& writableFolder() {
    return folders().writable;
}

fs::path userDataFolder(std::string_view application) {
    if (const fs::path data = folderFromEnvironment("XDG_DATA_HOME"); !data.empty()) return data / application;
    const fs::path home = folderFromEnvironment("HOME");
    return home.empty() ? home : home / ".local/share" / application;
}

bool isSafeName(std::string_view name) {
    // The length is given because a NUL would otherwise end the literal early.
    constexpr std::string_view kForbidden{"\\\0", 2};
    if (name.empty() || name.starts_with('/') || name.find_first_of(kForbidden) != name.npos) return false;
    const fs::path path(name);
    // Whole steps are compared: "a/../b" is refused, while "a..b" passes.
    return std::none_of(path.begin(), path.end(), [](const fs::path& step) { return step == ".."; });
}

std::string_view shortName(std::string_view name) {
    return name.starts_with(kResourceFolder) ? name.substr(kResourceFolder.size()) : name;
}

std::string sibling(std::string_view name, std::string_view file) {
    return (fs::path(name).parent_path() / file).generic_string();
}

std::optional<fs::path> find(std::string_view name) {
    if (!isSafeName(name)) return std::nullopt;
    for (const fs::path& folder : searchPaths()) {
        // An earlier folder wins over a later one. For "res/a.png" the first candidate already
        // fits, for "a.png" the second finds the same file.
        for (const fs::path& candidate : {folder / name, folder / kResourceFolder / name}) {
            if (std::error_code ignored; fs::is_regular_file(candidate, ignored)) return candidate;
        }
    }
    return std::nullopt;
}

bool exists(std::string_view name) {
    return find(name).has_value();
}

std::string read(std::string_view name) {
    const auto path = find(name);
    base::require(path, "{}: no such resource", name);
    auto content = base::readFile(*path);
    base::require(content, "{}: cannot be read", name);
    return std::move(*content);
}

}  // namespace engine::files
