/*
 * Turns the data of a TMX map into nodes that draw it. `TileMap` loads the file and makes a
 * `TileLayer` for each of its layers, which share ownership of the data because they refer into
 * it. A layer looks up the picture of a tile id once, on construction; drawing and taking tiles
 * then rely on finding it. The flags in `taken_` run parallel to the layer's cells and keep a tile
 * that was handed out as a sprite from being drawn twice.
 */
#include "engine/TileMap/TileMap.h"

#include <algorithm>
#include <cmath>

#include "engine/Render/FrameCache.h"

namespace engine {
namespace {

/// Takes a picture of `size` to where a tile's flips put it, with the lower left corner staying at the origin.
Affine turnOf(const Tile& tile, Size size) {
    Affine turn;
    if (tile.transposed) {
        // Mirrors across the diagonal, keeping the top left on top: in a 16 by 32 picture (0, 32)
        // goes to (0, 16). The sides swap here because the flips below mirror within the turned
        // picture, now 32 by 16.
        turn = {0, -1, -1, 0, size.height, size.width};
        size = {size.height, size.width};
    }
    if (tile.flippedX) turn = Affine{-1, 0, 0, 1, size.width, 0} * turn;
    if (tile.flippedY) turn = Affine{1, 0, 0, -1, 0, size.height} * turn;
    return turn;
}

/// A tile that has left its layer and kept its flips.
class TileSprite : public Sprite {
public:
    TileSprite(const Frame& frame, const Tile& tile) : Sprite(frame), turn_(turnOf(tile, frame.size)) {
        setAnchor(Anchor::BottomLeft);
    }

protected:
    void draw(Renderer& renderer, const DrawState& state) override {
        Sprite::draw(renderer, {state.toWorld * turn_, state.tint, state.globalZ});
    }

private:
    Affine turn_;
};

/// The cell that holds `distance`, kept within the `count` cells.
int cellAt(float distance, float cellSize, int count) {
    // Clamped while still a float, as a distance too large for an int could not be converted.
    // `count` must be at least 1. With 10 cells of 32, 70 gives cell 2 and -5 gives cell 0.
    return static_cast<int>(std::clamp(std::floor(distance / cellSize), 0.0f, static_cast<float>(count - 1)));
}

Size sizeOf(const TmxMap& map) {
    return {static_cast<float>(map.columns) * map.tileSize.width, static_cast<float>(map.rows) * map.tileSize.height};
}

}  // namespace

// Keeps only a reference to `layer`, so it must belong to `map` or otherwise outlive the node.
TileLayer::TileLayer(std::shared_ptr<const TmxMap> map, const TmxLayer& layer)
    : map_(std::move(map)), layer_(layer), taken_(layer.tiles.size()) {
    setName(layer.name);
    setVisible(layer.visible);
    setOpacity(static_cast<int>(std::lround(std::clamp(layer.opacity, 0.0f, 1.0f) * 255)));
    setPosition(layer.offset);
    setSize(sizeOf(*map_));
    const float cellSide = std::min(map_->tileSize.width, map_->tileSize.height);
    for (const Tile& tile : layer.tiles) {
        if (tile.id == 0 || pictures_.contains(tile.id)) continue;
        const auto& [frame, offset] = pictures_[tile.id] = pictureOf(tile.id);
        // The longer side of the picture against the shorter side of the cell covers a transposed
        // tile too. A 32 by 64 picture in cells of 32 without an offset gives 32.
        overhang_ = std::max(overhang_, std::max(frame.size.width, frame.size.height) - cellSide + offset.length());
    }
}

TileLayer::Picture TileLayer::pictureOf(std::uint32_t id) const {
    // Not null for the ids that reach this, since `readLayer` refuses a layer with a tile that has
    // no tileset or image.
    const Tileset& set = *map_->tilesetOf(id);
    if (const auto own = set.tileImages.find(id); own != set.tileImages.end()) {
        return {FrameCache::get(own->second), set.offset};
    }
    const auto columns = static_cast<std::uint32_t>(set.columns);
    // With 4 columns of 16 wide tiles, margin 1 and spacing 2, the sixth tile has place 5 % 4 = 1
    // and starts at 1 + 1 * 18 = 19.
    const auto start = [&](std::uint32_t place, int side) { return set.margin + place * (1.0 * side + set.spacing); };
    const Rect part{start((id - set.firstId) % columns, set.tileWidth),
                    start((id - set.firstId) / columns, set.tileHeight), set.tileWidth, set.tileHeight};
    return {FrameCache::get(set.image).part(part), set.offset};
}

std::optional<std::size_t> TileLayer::indexOf(int column, int row) const {
    if (column < 0 || column >= map_->columns || row < 0 || row >= map_->rows) return std::nullopt;
    return static_cast<std::size_t>(row * map_->columns + column);
}

Vec2 TileLayer::cornerOf(int column, int row) const {
    // Rows count downwards but y grows upwards: of 10 rows, row 0 lies 9 cells up.
    return map_->tileSize.at({column, map_->rows - 1 - row});
}

std::uint32_t TileLayer::tileAt(int column, int row) const {
    const auto index = indexOf(column, row);
    return index ? layer_.tiles[*index].id : 0;
}

std::unique_ptr<Sprite> TileLayer::takeTile(int column, int row) {
    const auto index = indexOf(column, row);
    if (!index || taken_[*index] || layer_.tiles[*index].id == 0) return nullptr;
    taken_[*index] = true;
    const Tile& tile = layer_.tiles[*index];
    const Picture& picture = pictures_.at(tile.id);
    auto sprite = std::make_unique<TileSprite>(picture.frame, tile);
    sprite->setPosition(position() + cornerOf(column, row) + picture.offset);
    // The sprite is drawn apart from the layer, so it needs the layer's position and opacity for
    // itself.
    sprite->setOpacity(opacity());
    return sprite;
}

void TileLayer::draw(Renderer& renderer, const DrawState& state) {
    const auto toLayer = state.toWorld.inverse();
    if (!toLayer) return;
    const Rect view = toLayer->apply(renderer.view());
    const Size cell = map_->tileSize;
    const int firstColumn = cellAt(view.left() - overhang_, cell.width, map_->columns);
    const int lastColumn = cellAt(view.right() + overhang_, cell.width, map_->columns);
    // The top of the view gives the first row. With 10 rows of 16 and no overhang, a view from y
    // 40 to 100 covers rows 3 to 7.
    const int firstRow = map_->rows - 1 - cellAt(view.top() + overhang_, cell.height, map_->rows);
    const int lastRow = map_->rows - 1 - cellAt(view.bottom() - overhang_, cell.height, map_->rows);

    for (int row = firstRow; row <= lastRow; ++row) {
        for (int column = firstColumn; column <= lastColumn; ++column) {
            const std::size_t index = *indexOf(column, row);
            const Tile& tile = layer_.tiles[index];
            if (tile.id == 0 || taken_[index]) continue;
            const auto& [frame, offset] = pictures_.at(tile.id);
            const Affine place = Affine::from(cornerOf(column, row) + offset, 0, {1, 1}) * turnOf(tile, frame.size);
            frame.draw(renderer, {state.toWorld * place, state.tint, state.globalZ}, {{}, frame.size});
        }
    }
}

TileMap::TileMap(std::string_view file) : data_(std::make_shared<const TmxMap>(TmxMap::load(file))) {
    setSize(sizeOf(*data_));
    int z = 0;
    for (const TmxLayer& layer : data_->layers) emplace<TileLayer>(data_, layer)->setZ(z++);
}

}  // namespace engine
