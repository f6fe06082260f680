/*
 * Looks pictures up in one cache shared by the whole program, filling it on demand. `get` falls
 * back on the placeholder where `find` gives nothing, and `find` may load a sheet through
 * `addSheet` on its way. Failures are remembered as well as successes, so that asking again for a
 * broken picture costs no further reading until `reset`.
 */
#include "engine/Render/FrameCache.h"

#include <set>
#include <unordered_map>

#include "base/Error.h"
#include "base/Json.h"
#include "engine/Files/Files.h"
#include "engine/Render/Sheet.h"
#include "engine/Render/TextureCache.h"

namespace engine::FrameCache {
namespace {

constexpr std::string_view kIndexFile = "frames.json";

using Index = std::unordered_map<std::string, std::string>;

struct Cache {
    std::unordered_map<std::string, Frame> frames;
    std::unordered_map<std::string, std::vector<std::string>> sheets;  ///< the names that each brought
    std::optional<Index> index;
    std::set<std::string> broken;  ///< sheets and files that failed once, and are not tried again
    std::set<std::string> missing;
};

Cache cache;

std::string keyOf(std::string_view name) {
    return std::string(files::shortName(name));
}

const Index& index() {
    if (cache.index) return *cache.index;
    // Set before the file is read, so a missing or malformed index is not read again. After an
    // error the entries taken until then remain.
    Index& index = cache.index.emplace();
    if (!files::exists(kIndexFile)) return index;
    base::guarded([&] {
        const base::Json file = base::Json::parse(files::read(kIndexFile), kIndexFile);
        base::require(file.isObject(), "{}: not an index of frames", kIndexFile);
        for (const auto& [name, plist] : file.members()) {
            base::require(plist.isText(), "{}: {} names no sheet", kIndexFile, name);
            index.emplace(name, plist.text());
        }
    });
    return index;
}

void loadUnlessBroken(const std::string& file, const std::function<void()>& load) {
    if (!cache.broken.contains(file) && !base::guarded(load)) cache.broken.insert(file);
}

std::optional<Frame> findInSheets(const std::string& key) {
    if (!cache.frames.contains(key)) {
        const auto sheet = index().find(key);
        if (sheet != index().end()) loadUnlessBroken(sheet->second, [&] { addSheet(sheet->second); });
    }
    // Searched anew, because the sheet may have failed to load or may lack the picture that the
    // index promised.
    const auto found = cache.frames.find(key);
    return found == cache.frames.end() ? std::nullopt : std::optional(found->second);
}

std::optional<Frame> findAsFile(const std::string& key) {
    std::optional<Frame> frame;
    // Such a frame is not put into `cache.frames`, so each lookup builds it again from the texture
    // cache.
    if (files::exists(key)) loadUnlessBroken(key, [&] { frame = Frame::whole(TextureCache::get(key)); });
    if (frame) frame->name = key;
    return frame;
}

/// A chequer, for when even the placeholder's file is missing.
Frame builtInPlaceholder() {
    constexpr float kSide = 32;
    Bitmap chequer({2, 2}, {40, 40, 40, 255});
    chequer.at(0, 0) = chequer.at(1, 1) = {255, 0, 255, 255};
    const auto texture = std::make_shared<Texture>(std::move(chequer));
    texture->setFilter(Texture::Filter::Nearest);
    return {.name = std::string(kPlaceholder), .texture = texture, .size = {kSide, kSide}};
}

}  // namespace

Frame get(std::string_view name) {
    if (name.empty()) return {};
    if (auto frame = find(name)) return std::move(*frame);
    const std::string key = keyOf(name);
    // `second` is true only for a name that is new to the set, so later misses stay quiet. A file
    // that exists but failed to load is not called missing.
    if (!cache.broken.contains(key) && cache.missing.insert(key).second) base::report("{}: no such image", name);
    return placeholder();
}

std::optional<Frame> find(std::string_view name) {
    const std::string key = keyOf(name);
    auto frame = findInSheets(key);
    return frame ? std::move(frame) : findAsFile(key);
}

Frame placeholder() {
    // This must be `find` and not `get`, which ends here itself: without a placeholder file the
    // two would call each other for ever.
    auto frame = find(kPlaceholder);
    return frame ? std::move(*frame) : builtInPlaceholder();
}

void addSheet(std::string_view plist) {
    if (hasSheet(plist)) return;
    std::vector<std::string> names;
    for (Frame& frame : loadSheet(plist)) {
        names.push_back(frame.name);
        // A sheet loaded later replaces frames of the same name. The name was copied first, as the
        // frame is moved away here.
        cache.frames.insert_or_assign(names.back(), std::move(frame));
    }
    // Entered last, so a sheet whose loading threw does not count as loaded.
    cache.sheets.emplace(keyOf(plist), std::move(names));
}

void removeSheet(std::string_view plist) {
    const auto sheet = cache.sheets.extract(keyOf(plist));
    if (!sheet) return;
    for (const std::string& name : sheet.mapped()) cache.frames.erase(name);
}

bool hasSheet(std::string_view plist) {
    return cache.sheets.contains(keyOf(plist));
}

void reset() {
    cache = {};
    TextureCache::reset();
}

}  // namespace engine::FrameCache
