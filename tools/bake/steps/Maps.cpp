// The tactical maps, and the template database, which lists what lies on them.

#include <fmt/format.h>

#include <algorithm>
#include <regex>

#include "base/Error.h"
#include "engine/TileMap/TmxMap.h"
#include "tools/bake/Bakery.h"

namespace {

/// A map with another theme's tile sets, and with its enemies, enemy groups and mines at another level.
std::string recast(std::string map, const std::string& theme, int level) {
    const std::pair<const char*, std::string> edits[] = {
        {R"re((source=")[a-z]+(_[a-z]+\.tsx))re", fmt::format("$01{}$02", theme)},
        {R"re((<object name="\d{3})\d\d(0"))re", fmt::format("$01{:02}$02", level)},
        {R"re((<object name="1003".*"itemID" value=")\d+("))re", fmt::format("$01{}$02", level)},
        {R"re(("itemID" value="6)\d\d("))re", fmt::format("$01{:02}$02", level)},
    };
    for (const auto& [pattern, replacement] : edits) map = std::regex_replace(map, std::regex(pattern), replacement);
    return map;
}

void writeMaps(bake::Bakery& bakery) {
    const auto files = bakery.sources().list("maps");
    for (const bake::Source& file : files) bakery.write(file.name, file.read(), file.origin);
    if (files.empty()) return;

    for (const auto& row :
         bakery.templates().select("SELECT DISTINCT mapID FROM GuanKaTemp WHERE mapID LIKE '%-%-%'")) {
        std::smatch parts;
        base::require(std::regex_match(row[0], parts, std::regex(R"((\w+)-(\w+)-(\d\d?))")),
                      "the mapID {} is not DESIGN-THEME-LEVEL", row[0]);
        const auto design = std::ranges::find(files, fmt::format("titled/{}.tmx", parts.str(1)), &bake::Source::name);
        base::require(design != files.end(), "the mapID {} names no design", row[0]);
        bakery.write(fmt::format("titled/{}.tmx", row[0]),
                     recast(design->read(), parts.str(2), std::stoi(parts.str(3))), design->origin);
    }
}

/// Fills `TacticalMapObject`.
void listObjects(bake::Bakery& bakery) {
    if (bakery.sources().list("maps").empty()) return;
    const auto read = [&](std::string_view name) { return bakery.read(name); };
    for (const auto& row : bakery.templates().select(
             "SELECT mapID FROM TacticalMap UNION SELECT mapID FROM GuanKaTemp WHERE mapID <> ''")) {
        const std::string file = fmt::format("titled/{}.tmx", row[0]);
        if (!bakery.hasFile(file)) continue;  // A contract complains of it.
        const engine::TmxMap map = engine::TmxMap::load(file, read);
        const engine::TmxObjectGroup* group = map.objectGroup("obj");
        if (!group) continue;
        for (const engine::TmxObject& object : group->objects) {
            const auto itemID = object.properties.find("itemID");
            bakery.templates().insert("TacticalMapObject",
                                      {row[0], object.name, itemID == object.properties.end() ? "" : itemID->second});
        }
    }
}

}  // namespace

STEP(MapsAndTemplates) {
    writeMaps(bakery);
    listObjects(bakery);
    bakery.write("default.jpg", bakery.templates().serialise(), "templates");
}
