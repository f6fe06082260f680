#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math/Geometry.h"

namespace engine {

/// The custom properties of a map, layer, tile or object, all as text.
using TileProperties = std::map<std::string, std::string, std::less<>>;

/// What a cell holds: a tile id, 0 for none, and how its image is turned.
struct Tile {
    std::uint32_t id = 0;
    bool flippedX = false;
    bool flippedY = false;
    /// Mirrored across the diagonal from the top left, before the other two flips.
    bool transposed = false;
};

/// A run of tile ids, cut from one image or each with an image of its own.
struct Tileset {
    std::uint32_t firstId = 1;
    std::string image;
    int tileWidth = 0;
    int tileHeight = 0;
    int margin = 0;
    int spacing = 0;
    int columns = 0;
    /// Shifts every tile's image; y upwards.
    Vec2 offset;
    /// These two go by the tile's id in the map.
    std::map<std::uint32_t, std::string> tileImages;
    std::map<std::uint32_t, TileProperties> tileProperties;
};

struct TmxLayer {
    std::string name;
    bool visible = true;
    float opacity = 1;
    Vec2 offset;
    TileProperties properties;
    /// Row by row from the top.
    std::vector<Tile> tiles;
};

struct TmxObject {
    std::string name;
    std::string type;
    /// In the map's points: the origin is the object's lower left corner, measured from the map's.
    Rect box;
    TileProperties properties;
};

struct TmxObjectGroup {
    std::string name;
    TileProperties properties;
    std::vector<TmxObject> objects;
};

/// The contents of an orthogonal TMX file, without anything that draws. See docs/maps.md.
struct TmxMap {
    /// Throws an error that names the file if it, or a tileset that it refers to, is missing or malformed.
    static TmxMap load(std::string_view file);
    /// The same for files that are not among the resources: `read` gives the text of a name.
    using Reader = std::function<std::string(std::string_view file)>;
    static TmxMap load(std::string_view file, const Reader& read);

    /// The tileset of a tile id; nullptr for 0.
    const Tileset* tilesetOf(std::uint32_t id) const;
    /// Empty for a tile without any.
    const TileProperties& propertiesOf(std::uint32_t id) const;
    /// Nullptr if there is none of that name.
    const TmxObjectGroup* objectGroup(std::string_view name) const;

    int columns = 0;
    int rows = 0;
    Size tileSize;
    TileProperties properties;
    std::vector<Tileset> tilesets;
    std::vector<TmxLayer> layers;
    std::vector<TmxObjectGroup> objectGroups;
};

}  // namespace engine
