/*
 * Finds and reads the files of the content folder. A listed file carries its path in two forms,
 * one below the listed folder for use as a name and one below the root for messages.
 */
#include "tools/bake/Sources.h"

#include <algorithm>

#include "base/Error.h"
#include "base/File.h"

namespace bake {

namespace fs = std::filesystem;

std::string Source::read() const {
    auto text = base::readFile(path);
    base::require(text, "{}: cannot be read", origin);
    return std::move(*text);
}

Sources::Sources(fs::path root) : root_(std::move(root)) {}

std::vector<Source> Sources::list(std::string_view folder, std::string_view suffix) const {
    std::vector<Source> sources;
    const fs::path base = root_ / folder;
    // A missing folder counts as an empty one.
    if (!fs::is_directory(base)) return sources;
    for (const auto& entry : fs::recursive_directory_iterator(base)) {
        const fs::path& path = entry.path();
        if (!entry.is_regular_file() || path.filename().string().starts_with('.')) continue;
        if (!path.string().ends_with(suffix)) continue;
        sources.push_back(
            {path.lexically_relative(base).generic_string(), path.lexically_relative(root_).generic_string(), path});
    }
    // Directory iteration has no fixed order, and the template scripts depend on running by name.
    std::ranges::sort(sources, {}, &Source::name);
    return sources;
}

std::string Sources::read(std::string_view origin) const {
    return Source{.origin = std::string(origin), .path = root_ / origin}.read();
}

}  // namespace bake
