/*
 * Reads a sprite sheet's plist and cuts its picture into named frames. Both entry points parse the
 * plist anew through `SheetFile`, whose constructor rejects a file without frames or a picture
 * name. `loadSheet` goes on to fetch the texture and check each frame against its size, while
 * `pictureOfSheet` stops at the path.
 */
#include "engine/Render/Sheet.h"

#include <cstdio>
#include <pugixml.hpp>

#include "base/Within.h"
#include "engine/Files/Files.h"
#include "engine/Files/Measure.h"
#include "engine/Render/TextureCache.h"

namespace engine {
namespace {

/// The element that follows `key` in a plist's dictionary.
pugi::xml_node valueOf(pugi::xml_node dictionary, std::string_view key) {
    // The parser drops blank text and comments by default, so the next sibling of a key is its
    // value. A null dictionary has no children and leads to the null node below.
    for (const pugi::xml_node entry : dictionary.children("key")) {
        if (entry.child_value() == key) return entry.next_sibling();
    }
    return {};
}

Frame readFrame(pugi::xml_node key, const Frame& sheet, float scale) {
    const std::string_view name = key.child_value();
    const pugi::xml_node entry = key.next_sibling();

    // A missing entry reads as empty text, which gives fewer than four numbers and fails the check
    // below.
    float x = 0, y = 0, width = 0, height = 0;
    const bool hasPlace =
        std::sscanf(valueOf(entry, "frame").child_value(), "{{%f,%f},{%f,%f}}", &x, &y, &width, &height) == 4;
    const PixelSize pixels = sheet.texture->size();
    base::require(hasPlace && x >= 0 && y >= 0 && width > 0 && height > 0 && x + width <= pixels.width &&
                      y + height <= pixels.height,
                  "the frame {} does not lie on the sheet", name);

    // The plist counts in pixels, `part` takes them divided by the scale: at scale 2, a frame 64
    // pixels wide becomes 32.
    Frame frame = sheet.part({x / scale, y / scale, width / scale, height / scale});
    frame.name = files::shortName(name);
    if (const pugi::xml_node text = valueOf(entry, "insets")) {
        auto& [left, top, right, bottom] = frame.insets.emplace();
        const bool hasFour = std::sscanf(text.child_value(), "{%f,%f,%f,%f}", &left, &top, &right, &bottom) == 4;
        for (const float inset : {left, top, right, bottom}) {
            base::require(hasFour && files::measure(inset) >= 0, "the frame {} has malformed insets", name);
        }
    }
    return frame;
}

/// A plist that has been found to describe a sheet.
class SheetFile {
public:
    explicit SheetFile(std::string_view plist) : plist_(plist) {
        const std::string text = files::read(plist);
        // The document keeps its own copy of the buffer, so `text` may go when the constructor
        // ends.
        const pugi::xml_parse_result parsed = document_.load_buffer(text.data(), text.size());
        base::require(parsed, "{}: {}", plist, std::string_view(parsed.description()));
        base::require(section("frames") && !pictureName().empty(), "{}: not a sprite sheet", plist);
    }

    std::string picture() const { return files::sibling(plist_, pictureName()); }

    std::vector<Frame> frames() const {
        // A plist that names no scale counts as 1.
        const float scale = valueOf(section("metadata"), "scale").text().as_float(1);
        const Frame sheet = Frame::whole(TextureCache::get(picture()), scale);
        std::vector<Frame> frames;
        for (const pugi::xml_node key : section("frames").children("key"))
            frames.push_back(readFrame(key, sheet, scale));
        return frames;
    }

private:
    pugi::xml_node section(std::string_view key) const { return valueOf(document_.child("plist").child("dict"), key); }
    std::string_view pictureName() const { return valueOf(section("metadata"), "textureFileName").child_value(); }

    // Only a view: the caller's string must outlive this object.
    std::string_view plist_;
    pugi::xml_document document_;
};

}  // namespace

std::vector<Frame> loadSheet(std::string_view plist) {
    const SheetFile file(plist);
    return base::within(plist, [&] { return file.frames(); });
}

std::string pictureOfSheet(std::string_view plist) {
    return SheetFile(plist).picture();
}

}  // namespace engine
