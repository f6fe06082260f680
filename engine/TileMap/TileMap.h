#pragma once

#include <map>
#include <memory>
#include <string_view>

#include "engine/Render/Sprite.h"
#include "engine/TileMap/TmxMap.h"

namespace engine {

/// One layer of a `TileMap`. It is a single node, which draws the cells that are on screen.
/// Columns count from the left and rows from the top, both from 0.
class TileLayer : public Node {
public:
    TileLayer(std::shared_ptr<const TmxMap> map, const TmxLayer& layer);

    /// The tile's id; 0 for a cell that is empty or outside the map. Taking a tile does not change it.
    std::uint32_t tileAt(int column, int row) const;
    const TileProperties& properties() const { return layer_.properties; }

    /// Stops drawing a cell and hands its tile over as a sprite, which covers the same place once it is added to the
    /// map. Its position is its lower left corner. Nothing for a cell that is empty or already taken.
    std::unique_ptr<Sprite> takeTile(int column, int row);

protected:
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    struct Picture {
        Frame frame;
        Vec2 offset;
    };

    std::optional<std::size_t> indexOf(int column, int row) const;
    Picture pictureOf(std::uint32_t id) const;
    Vec2 cornerOf(int column, int row) const;

    std::shared_ptr<const TmxMap> map_;
    const TmxLayer& layer_;
    std::vector<bool> taken_;
    std::map<std::uint32_t, Picture> pictures_;
    /// How far any tile reaches beyond its cell.
    float overhang_ = 0;
};

/// A TMX map as a node of the map's size, anchored at its lower left. Its children are its layers, in the file's order.
class TileMap : public Node {
public:
    /// Throws an error that names the file if it is missing or malformed.
    explicit TileMap(std::string_view file);

    /// Sizes, tile properties and objects.
    const TmxMap& data() const { return *data_; }
    /// Nullptr if there is none of that name.
    TileLayer* layer(std::string_view name) const { return tryChild<TileLayer>(name); }

private:
    std::shared_ptr<const TmxMap> data_;
};

}  // namespace engine
