/*
 * Reads an orthogonal TMX file into a `TmxMap`, checking it on the way so that the code that draws
 * need not. `readMap` takes the size first, then the tilesets, then the layers, and each step
 * relies on the one before: cell counts come from the size, and tile ids are looked up in the
 * sorted tilesets. Groups are flattened, their look being folded into the layers inside them. A
 * layer's cells pass through one of several decoders, which all give plain 32-bit values for
 * `readLayer` to count and split into id and flips.
 */
#include "engine/TileMap/TmxMap.h"

#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <pugixml.hpp>
#include <utility>

#include "base/Within.h"
#include "engine/Files/Files.h"
#include "engine/Files/Measure.h"

namespace engine {
namespace {

/// Of all layers together: a bound on what a damaged file can make us allocate.
constexpr std::int64_t kMostCells = 1 << 22;

// A cell's value packs the flips above the tile id, so 0x80000005 is tile 5 flipped in x. Bit 28
// is in neither the flags nor the id mask and is dropped.
constexpr std::uint32_t kFlippedX = 1U << 31;
constexpr std::uint32_t kFlippedY = 1U << 30;
constexpr std::uint32_t kTransposed = 1U << 29;
constexpr std::uint32_t kIdBits = (1U << 28) - 1;

// The caller owns `document` because the node returned is only a handle into it. The text may go,
// as `load_buffer` parses a copy of its own.
pugi::xml_node loadRoot(pugi::xml_document& document, std::string_view file, const char* name,
                        const TmxMap::Reader& read) {
    const std::string text = read(file);
    const auto result = document.load_buffer(text.data(), text.size());
    base::require(result, "{} at byte {} of {}", result.description(), result.offset, file);
    base::require(document.child(name), "no <{}> in {}", name, file);
    return document.child(name);
}

/// Paths in the format are relative to the file that holds them, and may climb out of its folder.
std::string resolve(std::string_view file, const char* path) {
    // From "maps/town/a.tmx", "../sets/b.tsx" gives "maps/sets/b.tsx". This works on the text of
    // the paths alone, with forward slashes on every platform.
    return (std::filesystem::path(file).parent_path() / path).lexically_normal().generic_string();
}

TileProperties readProperties(pugi::xml_node owner) {
    TileProperties properties;
    for (const auto property : owner.child("properties").children("property")) {
        // A value may stand in the attribute or, failing that, as the text of the element. Of two
        // properties with the same name the later one wins.
        properties[property.attribute("name").value()] = property.attribute("value").as_string(property.child_value());
    }
    return properties;
}

float readMeasure(pugi::xml_node node, const char* name, double fallback = 0) {
    return files::measure(node.attribute(name).as_double(fallback));
}

// The file's y grows downwards and the engine's upwards, hence the minus. An absent attribute
// counts as 0.
Vec2 readOffset(pugi::xml_node node, const char* x, const char* y) {
    return {readMeasure(node, x), -readMeasure(node, y)};
}

// `file` is the one that holds this node, the map or a tileset file, since image paths are
// relative to it.
Tileset readTileset(pugi::xml_node node, std::string_view file, std::uint32_t firstId) {
    Tileset tileset;
    tileset.firstId = firstId;
    tileset.tileWidth = node.attribute("tilewidth").as_int();
    tileset.tileHeight = node.attribute("tileheight").as_int();
    tileset.margin = node.attribute("margin").as_int();
    tileset.spacing = node.attribute("spacing").as_int();
    tileset.offset = readOffset(node.child("tileoffset"), "x", "y");
    if (const auto image = node.child("image")) {
        base::require(tileset.tileWidth > 0 && tileset.tileHeight > 0 && tileset.margin >= 0 && tileset.spacing >= 0,
                      "a tileset has no proper tile size");
        tileset.image = resolve(file, image.attribute("source").value());
        // The last tile in a row has no spacing after it, so one is added to make the division
        // even: an image 72 wide with margin 1, spacing 2 and tiles of 16 gives (72 - 2 + 2) / 18
        // = 4 columns. The sum is done in 64 bits so that large attributes do not overflow.
        const std::int64_t span = image.attribute("width").as_int() - 2LL * tileset.margin + tileset.spacing;
        const auto fitting = static_cast<int>(span / (std::int64_t{tileset.tileWidth} + tileset.spacing));
        tileset.columns = node.attribute("columns").as_int(fitting);
        // `TileLayer::pictureOf` divides by the columns. A tileset without a common image skips
        // this check and keeps 0.
        base::require(tileset.columns > 0, "the tileset of {} has no columns", tileset.image);
    }
    for (const auto tile : node.children("tile")) {
        // The file numbers tiles from 0 within their tileset; both maps are keyed by the id that
        // cells use.
        const std::uint32_t id = firstId + tile.attribute("id").as_uint();
        tileset.tileProperties[id] = readProperties(tile);
        if (const auto image = tile.child("image")) {
            tileset.tileImages[id] = resolve(file, image.attribute("source").value());
        }
    }
    return tileset;
}

Tileset loadTileset(pugi::xml_node node, std::string_view mapFile, const TmxMap::Reader& read) {
    // The first id comes from the map's node even for a tileset in a file of its own, because the
    // map decides where each tileset's ids begin.
    const std::uint32_t firstId = node.attribute("firstgid").as_uint(1);
    if (!node.attribute("source")) return readTileset(node, mapFile, firstId);
    const std::string file = resolve(mapFile, node.attribute("source").value());
    pugi::xml_document document;
    return readTileset(loadRoot(document, file, "tileset", read), file, firstId);
}

std::string decodeBase64(std::string_view text) {
    constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    constexpr std::string_view kIgnored = "= \t\r\n";
    std::string bytes;
    std::uint32_t pending = 0;
    int bits = 0;
    for (const char character : text) {
        if (kIgnored.find(character) != kIgnored.npos) continue;
        const std::size_t digit = kDigits.find(character);
        base::require(digit != kDigits.npos, "malformed base64");
        // Old bits are left to run off the top of `pending`; only the lowest `bits` still count.
        // "AQI=" brings the digits 0, 16 and 8: after two there are 12 bits, giving byte 1 and
        // leaving 4, and the third makes 10, giving byte 2. The 2 bits left at the end are
        // dropped.
        pending = pending << 6 | static_cast<std::uint32_t>(digit);
        bits += 6;
        if (bits >= 8) bytes.push_back(static_cast<char>(pending >> (bits -= 8)));
    }
    return bytes;
}

std::string decompress(std::string packed, std::size_t size) {
    // Adding 32 to the window bits makes zlib tell its own header from that of gzip.
    constexpr int kZlibOrGzip = MAX_WBITS + 32;
    // The output has exactly the size that the map calls for, so packed data cannot make it grow.
    std::string bytes(size, '\0');
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data());
    stream.avail_out = static_cast<uInt>(size);
    const bool whole = inflateInit2(&stream, kZlibOrGzip) == Z_OK && inflate(&stream, Z_FINISH) == Z_STREAM_END;
    // Comes before the check, which would otherwise leave zlib's memory behind when it throws.
    inflateEnd(&stream);
    // Both conditions are needed: the stream must end within the buffer and must also fill it.
    base::require(whole && stream.avail_out == 0, "compressed tiles are damaged or do not fill the map");
    return bytes;
}

std::vector<std::uint32_t> readBase64(pugi::xml_node data, std::size_t cells) {
    std::string bytes = decodeBase64(data.child_value());
    if (const std::string_view compression = data.attribute("compression").value(); !compression.empty()) {
        base::require(compression == "zlib" || compression == "gzip", "compression {} is not supported", compression);
        bytes = decompress(std::move(bytes), cells * 4);
    }
    std::vector<std::uint32_t> values(bytes.size() / 4);
    for (std::size_t index = 0; index < values.size() * 4; ++index) {
        // The values are little-endian, whatever the machine: bytes 5, 0, 0, 128 make 0x80000005.
        // Going through `unsigned char` keeps a byte above 127 from spreading its sign over the
        // higher bits.
        values[index / 4] |= std::uint32_t{static_cast<unsigned char>(bytes[index])} << index % 4 * 8;
    }
    return values;
}

std::vector<std::uint32_t> readCsv(std::string_view text) {
    std::vector<std::uint32_t> values;
    // Separators are skipped in runs, so an empty entry adds no value and shows up later as a
    // wrong count. A minus sign or a number beyond 32 bits is an error of `from_chars`.
    for (std::size_t at = 0; (at = text.find_first_not_of(", \t\r\n", at)) != text.npos;) {
        const auto [end, error] = std::from_chars(text.data() + at, text.data() + text.size(), values.emplace_back());
        base::require(error == std::errc{}, "malformed CSV");
        at = static_cast<std::size_t>(end - text.data());
    }
    return values;
}

std::vector<std::uint32_t> readCells(pugi::xml_node data, std::size_t cells) {
    const std::string_view encoding = data.attribute("encoding").value();
    if (encoding == "base64") return readBase64(data, cells);
    if (encoding == "csv") return readCsv(data.child_value());
    // Without an encoding, the cells are `tile` elements, where a missing gid means an empty cell.
    base::require(encoding.empty(), "encoding {} is not supported", encoding);
    std::vector<std::uint32_t> values;
    for (const auto tile : data.children("tile")) values.push_back(tile.attribute("gid").as_uint());
    return values;
}

/// What a layer takes over from the groups around it.
struct Inherited {
    bool visible = true;
    float opacity = 1;
    Vec2 offset;

    Inherited within(pugi::xml_node node) const {
        // Gives a new value and leaves this one alone, so siblings do not affect each other. One
        // hidden group hides all inside it, opacities multiply and offsets add up.
        return {visible && node.attribute("visible").as_bool(true), opacity * readMeasure(node, "opacity", 1),
                offset + readOffset(node, "offsetx", "offsety")};
    }
};

TmxLayer readLayer(pugi::xml_node node, const TmxMap& map, const Inherited& look) {
    TmxLayer layer{node.attribute("name").value(), look.visible, look.opacity, look.offset, readProperties(node), {}};
    const auto cells = static_cast<std::size_t>(map.columns) * static_cast<std::size_t>(map.rows);
    // Checked before the cells are decoded. Layers already read have `cells` cells each, so a map
    // of 1024 by 1024 may have 4 layers and fails at the fifth.
    base::require(std::cmp_less_equal(cells * (map.layers.size() + 1), kMostCells), "there are too many layers");
    const auto values = readCells(node.child("data"), cells);
    base::require(values.size() == cells, "layer {} has {} cells instead of {}", layer.name, values.size(), cells);
    for (const std::uint32_t value : values) {
        const std::uint32_t id = value & kIdBits;
        const Tileset* tileset = map.tilesetOf(id);
        // `TileLayer` relies on this: a tile that is not 0 has a tileset with either a shared
        // image or one for that very id.
        base::require(id == 0 || (tileset && (!tileset->image.empty() || tileset->tileImages.contains(id))),
                      "layer {} uses the unknown tile {}", layer.name, id);
        layer.tiles.push_back({id, (value & kFlippedX) != 0, (value & kFlippedY) != 0, (value & kTransposed) != 0});
    }
    return layer;
}

TmxObjectGroup readObjectGroup(pugi::xml_node node, const TmxMap& map, Vec2 offset) {
    TmxObjectGroup group{node.attribute("name").value(), readProperties(node), {}};
    // Objects are measured down from the map's top edge. With 10 rows of 16 that is y 160, so a
    // plain object at y 32 and 24 high has its lower edge at 160 - 32 - 24 = 104.
    const Vec2 topLeft = offset + Vec2{0, static_cast<float>(map.rows) * map.tileSize.height};
    for (const auto object : node.children("object")) {
        const Size size{readMeasure(object, "width"), readMeasure(object, "height")};
        Vec2 corner = topLeft + readOffset(object, "x", "y");
        // The file gives a tile object by its lower edge and any other by its upper one.
        if (!object.attribute("gid")) corner.y -= size.height;
        group.objects.push_back({object.attribute("name").value(),
                                 object.attribute("type").as_string(object.attribute("class").value()),
                                 {corner, size},
                                 readProperties(object)});
    }
    return group;
}

void readLayers(pugi::xml_node parent, TmxMap& map, const Inherited& outer, int depth) {
    constexpr int kDeepestGroup = 32;
    // Bounds the recursion. The map itself is depth 0, so 31 groups within each other pass and one
    // more fails.
    base::require(depth < kDeepestGroup, "groups are nested too deep");
    for (const auto node : parent.children()) {
        const std::string_view kind = node.name();
        const Inherited look = outer.within(node);
        // Layers are added in document order, inside groups or not, and `TileMap` stacks them in
        // that order.
        if (kind == "layer") map.layers.push_back(readLayer(node, map, look));
        if (kind == "objectgroup") map.objectGroups.push_back(readObjectGroup(node, map, look.offset));
        if (kind == "group") readLayers(node, map, look, depth + 1);
    }
}

TmxMap readMap(std::string_view file, const TmxMap::Reader& read) {
    pugi::xml_document document;
    const auto root = loadRoot(document, file, "map", read);
    base::require(std::string_view(root.attribute("orientation").value()) == "orthogonal" &&
                      !root.attribute("infinite").as_bool(),
                  "only finite orthogonal maps are supported");
    TmxMap map;
    map.columns = root.attribute("width").as_int();
    map.rows = root.attribute("height").as_int();
    map.tileSize = {static_cast<float>(root.attribute("tilewidth").as_int()),
                    static_cast<float>(root.attribute("tileheight").as_int())};
    // Multiplied in 64 bits, since two large ints could overflow before the comparison.
    base::require(map.columns > 0 && map.rows > 0 && std::int64_t{map.columns} * map.rows <= kMostCells &&
                      map.tileSize.width > 0 && map.tileSize.height > 0,
                  "the size is out of range");
    map.properties = readProperties(root);
    for (const auto tileset : root.children("tileset")) map.tilesets.push_back(loadTileset(tileset, file, read));
    // Must come before the layers are read, as `tilesetOf` does a binary search by first id.
    std::ranges::stable_sort(map.tilesets, {}, &Tileset::firstId);
    readLayers(root, map, {}, 0);
    return map;
}

}  // namespace

TmxMap TmxMap::load(std::string_view file) {
    return load(file, files::read);
}

TmxMap TmxMap::load(std::string_view file, const Reader& read) {
    return base::within(fmt::format("tile map {}", file), [&] { return readMap(file, read); });
}

const Tileset* TmxMap::tilesetOf(std::uint32_t id) const {
    // Finds the first tileset that starts after `id` and steps back one. With first ids 1 and 101,
    // id 100 belongs to the first and 101 to the second; the last takes all ids from its start up.
    // The pointer refers into `tilesets`, so changing that vector can invalidate it.
    const auto after = std::ranges::upper_bound(tilesets, id, {}, &Tileset::firstId);
    return id == 0 || after == tilesets.begin() ? nullptr : &*std::prev(after);
}

const TileProperties& TmxMap::propertiesOf(std::uint32_t id) const {
    // Static because a reference to it is returned.
    static const TileProperties kNone;
    const Tileset* tileset = tilesetOf(id);
    if (!tileset) return kNone;
    const auto found = tileset->tileProperties.find(id);
    return found == tileset->tileProperties.end() ? kNone : found->second;
}

const TmxObjectGroup* TmxMap::objectGroup(std::string_view name) const {
    const auto found = std::ranges::find(objectGroups, name, &TmxObjectGroup::name);
    return found == objectGroups.end() ? nullptr : &*found;
}

}  // namespace engine
