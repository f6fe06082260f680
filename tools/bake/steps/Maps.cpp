// The tactical maps, and the template database, which lists what lies on them.

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <regex>
#include <sstream>

#include "base/Error.h"
#include "engine/TileMap/TmxMap.h"
#include "tools/bake/Bakery.h"
#include "tools/bake/Xml.h"

namespace {

/// Replaces the part of an attribute that the pattern's groups leave between them.
void edit(pugi::xml_attribute attribute, const char* pattern, const std::string& replacement) {
    // Two-digit group numbers are needed because the replacement may start with a digit: "$1"
    // followed by "07" would be read as group 10. Text that does not match stays as it is.
    const std::string text = std::regex_replace(attribute.value(), std::regex(pattern), "$01" + replacement + "$02");
    attribute.set_value(text.c_str());
}

/// A map with another theme's tile sets, and with its enemies, enemy groups and mines at another level.
std::string recast(const bake::Source& design, const std::string& theme, int level) {
    pugi::xml_document map;
    bake::parseXml(map, design.read(), design.origin);
    for (const auto& tileset : map.child("map").children("tileset")) {
        // With the theme "snow", "cave_ground.tsx" becomes "snow_ground.tsx". The empty first
        // group is there because edit puts back two groups.
        edit(tileset.attribute("source"), R"(^()[a-z]+(_[a-z]+\.tsx)$)", theme);
    }
    const std::string twoDigits = fmt::format("{:02}", level);
    for (const auto& found : map.select_nodes("//object")) {
        const pugi::xml_node object = found.node();
        // A missing property gives a null attribute, on which pugixml's reads are empty and writes
        // do nothing.
        pugi::xml_attribute itemID =
            object.child("properties").find_child_by_attribute("name", "itemID").attribute("value");
        // At level 7 the name "123450" becomes "123070" and, below, the itemID "645" becomes
        // "607".
        edit(object.attribute("name"), R"(^(\d{3})\d\d(0)$)", twoDigits);
        edit(itemID, R"(^(6)\d\d()$)", twoDigits);
        // This object takes the level as a plain number, without the leading zero.
        if (object.attribute("name").as_string() == std::string_view("1003")) itemID.set_value(level);
    }
    std::ostringstream text;
    map.save(text);
    return text.str();
}

// Copies the source maps unchanged, then makes a recast map for each mapID of the form
// DESIGN-THEME-LEVEL that the templates use. "cave-snow-7" takes titled/cave.tmx, gives it the
// snow tile sets and level 7, and is written as titled/cave-snow-7.tmx.
void writeMaps(bake::Bakery& bakery) {
    const auto files = bakery.sources().list("maps");
    for (const bake::Source& file : files) {
        std::string text = file.read();
        pugi::xml_document checked;
        // Parsed only so that broken XML fails here; the text written is the original.
        bake::parseXml(checked, text, file.origin);
        bakery.write(file.name, std::move(text), file.origin);
    }
    // Without any maps, every composed mapID below would fail for want of a design.
    if (files.empty()) return;

    const auto line = [&](const std::string& mapID) {
        return bakery.templates().originOf("GuanKaTemp.mapID", mapID, mapID.substr(0, mapID.rfind('-')));
    };
    for (const auto& row :
         bakery.templates().select("SELECT DISTINCT mapID FROM GuanKaTemp WHERE mapID LIKE '%-%-%'")) {
        std::smatch parts;
        // The query lets through anything with two hyphens or more; this demands exactly two, as
        // \w matches none, and a level of one or two digits.
        base::require(std::regex_match(row[0], parts, std::regex(R"((\w+)-(\w+)-(\d\d?))")),
                      "{}: the mapID {} is not DESIGN-THEME-LEVEL", line(row[0]), row[0]);
        const auto design = std::ranges::find(files, fmt::format("titled/{}.tmx", parts.str(1)), &bake::Source::name);
        base::require(design != files.end(), "{}: the mapID {} names no design in maps/titled", line(row[0]), row[0]);
        bakery.write(fmt::format("titled/{}.tmx", row[0]), recast(*design, parts.str(2), std::stoi(parts.str(3))),
                     design->origin);
    }
}

/// Fills `TacticalMapObject`.
void listObjects(bake::Bakery& bakery) {
    if (bakery.sources().list("maps").empty()) return;
    // Reads through the bakery, not the sources, so that recast maps are found as well as copied
    // ones.
    const auto read = [&](std::string_view name) { return bakery.read(name); };
    // UNION drops duplicates, so a map named in both tables has its objects listed once.
    for (const auto& row : bakery.templates().select(
             "SELECT mapID FROM TacticalMap UNION SELECT mapID FROM GuanKaTemp WHERE mapID <> ''")) {
        const std::string file = fmt::format("titled/{}.tmx", row[0]);
        if (!bakery.hasFile(file)) continue;  // A contract complains of it.
        const engine::TmxMap map = engine::TmxMap::load(file, read);
        const engine::TmxObjectGroup* group = map.objectGroup("obj");
        if (!group) continue;
        for (const engine::TmxObject& object : group->objects) {
            const auto itemID = object.properties.find("itemID");
            // An object without an itemID is still listed, with an empty one.
            bakery.templates().insert("TacticalMapObject",
                                      {row[0], object.name, itemID == object.properties.end() ? "" : itemID->second});
        }
    }
}

}  // namespace

// The order is fixed: objects are listed from the maps just written, and the templates are
// serialised only once those rows are in.
STEP(MapsAndTemplates) {
    writeMaps(bakery);
    listObjects(bakery);
    bakery.write("default.jpg", bakery.templates().serialise(), "templates");
}
