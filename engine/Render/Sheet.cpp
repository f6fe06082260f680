#include "engine/Render/Sheet.h"

#include <cstdio>
#include <pugixml.hpp>

#include "base/Error.h"
#include "engine/Files/Files.h"
#include "engine/Render/TextureCache.h"

namespace engine {
namespace {

/// The element that follows `key` in a plist's dictionary.
pugi::xml_node valueOf(pugi::xml_node dictionary, std::string_view key) {
    for (const pugi::xml_node entry : dictionary.children("key")) {
        if (entry.child_value() == key) return entry.next_sibling();
    }
    return {};
}

Frame readFrame(std::string_view plist, pugi::xml_node key, const Frame& sheet, float scale) {
    const std::string_view name = key.child_value();
    const pugi::xml_node entry = key.next_sibling();

    float x = 0, y = 0, width = 0, height = 0;
    const bool hasPlace =
        std::sscanf(valueOf(entry, "frame").child_value(), "{{%f,%f},{%f,%f}}", &x, &y, &width, &height) == 4;
    const PixelSize pixels = sheet.texture->size();
    base::require(hasPlace && x >= 0 && y >= 0 && width > 0 && height > 0 && x + width <= pixels.width &&
                      y + height <= pixels.height,
                  "{}: the frame {} does not lie on the sheet", plist, name);

    Frame frame = sheet.part({x / scale, y / scale, width / scale, height / scale});
    frame.name = files::shortName(name);
    if (const pugi::xml_node text = valueOf(entry, "insets")) {
        auto& [left, top, right, bottom] = frame.insets.emplace();
        const bool hasFour = std::sscanf(text.child_value(), "{%f,%f,%f,%f}", &left, &top, &right, &bottom) == 4;
        base::require(hasFour && left >= 0 && top >= 0 && right >= 0 && bottom >= 0,
                      "{}: the frame {} has malformed insets", plist, name);
    }
    return frame;
}

}  // namespace

std::vector<Frame> loadSheet(std::string_view plist) {
    const std::string text = files::read(plist);
    pugi::xml_document document;
    const pugi::xml_parse_result parsed = document.load_buffer(text.data(), text.size());
    base::require(parsed, "{}: {}", plist, std::string_view(parsed.description()));

    const pugi::xml_node root = document.child("plist").child("dict");
    const pugi::xml_node metadata = valueOf(root, "metadata");
    const std::string_view picture = valueOf(metadata, "textureFileName").child_value();
    const float scale = valueOf(metadata, "scale").text().as_float(1);
    base::require(valueOf(root, "frames") && !picture.empty() && scale > 0, "{}: not a sprite sheet", plist);

    const Frame sheet = Frame::whole(TextureCache::get(files::sibling(plist, picture)), scale);
    std::vector<Frame> frames;
    for (const pugi::xml_node key : valueOf(root, "frames").children("key")) {
        frames.push_back(readFrame(plist, key, sheet, scale));
    }
    return frames;
}

}  // namespace engine
