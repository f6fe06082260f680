/*
 * Builds the board of a stage from its tile map file. The constructor reads the blocked cells, the
 * terrain and the objects, then moves the tiles out of the file's layers into a few nodes sorted
 * by depth, so the loaded map itself is not kept. Grid and terrain share one cell order, which the
 * later queries rely on. The remaining methods give scroll limits and put markers, lines and
 * flying fuel icons on the board.
 */
#include "client/Layer/TacticalMap/Board/TitleMap.h"

#include <array>
#include <map>

#include "base/Error.h"
#include "base/Random.h"
#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/Render/Scenery.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/TileMap/TileMap.h"

namespace salient {
namespace {

constexpr std::string_view kFloorLayer = "floor";
constexpr std::string_view kObstacleLayer = "layer_02";
constexpr std::string_view kObjectGroup = "obj";

/// Ground tiles lie unevenly: up to `kJitter` above or below a level `kSinking` under their cells.
constexpr int kJitter = 5;
constexpr int kSinking = 10;

constexpr Vec2 kEndMarkerOffset{140, 160};
constexpr Vec2 kEndSmokePosition{65, 0};
constexpr float kScrollMargin = 10;

constexpr int kOilScatter = 20;
constexpr float kOilRestSeconds = 1.5f;
constexpr Vec2 kFuelGauge{66, -60};  ///< from the screen's upper left corner

/// A tile that is being lifted out of its layer.
struct TileSpot {
    int column;
    int row;
    int jitter;
    float y;
};

/// The tiles of one depth on the board share a node, in which they are drawn by their order.
struct TileDepth {
    int onBoard;
    int order;
};

// How the tiles of one layer are placed. A floor tile in row 2, column 3 with jitter -5 gets the
// order 60 - 5 + 6 = 61, and a "sea02" tile on the same cell 60 + 20 + 3 = 83. Both are at ground
// depth and share a node, so these numbers decide between them.
struct LayerRule {
    std::string_view name;
    bool isUneven;
    TileDepth (*depthOf)(const TileSpot&);
};

// clang-format off
constexpr std::array<LayerRule, 7> kLayers{{
    {kFloorLayer,    true,  [](const TileSpot& at) { return TileDepth{MapDepth::kGround, 30 * at.row + at.jitter + 2 * at.column}; }},
    {"sea01",        true,  [](const TileSpot& at) { return TileDepth{MapDepth::kGround, 10 * at.row + at.column}; }},
    {"sea02",        false, [](const TileSpot& at) { return TileDepth{MapDepth::kGround, 30 * at.row + 20 + at.column}; }},
    {"bianjie01",    false, [](const TileSpot& at) { return TileDepth{MapDepth::kGround, 30 * at.row + 19 + at.column}; }},
    {"layer_01",     false, [](const TileSpot& at) { return TileDepth{MapDepth::kDecoration, at.column}; }},
    {kObstacleLayer, false, [](const TileSpot& at) { return TileDepth{MapDepth::standing(at.y), 0}; }},
    {"layer_03",     false, [](const TileSpot& at) { return TileDepth{MapDepth::foremost(at.y), 0}; }},
}};
// clang-format on

template <class Visit>
void forEachCell(const TitledConfig& config, Visit visit) {
    // Goes row by row from row 0. `readGrid` appends the terrain in this order and
    // `walkableHeights` takes the first and last row from it, so changing the order breaks both.
    for (int row = 0; row < config.SizHeight; ++row) {
        for (int column = 0; column < config.SizWidth; ++column) visit(MapCell{column, row});
    }
}

// The icon changes its parent first, so it no longer scrolls with the board, and the gauge is
// located in the new parent's coordinates. The callback may be empty; it runs on arrival, before
// the icon is removed.
void flyToGauge(Node& icon, Node& layer, float seconds, const std::function<void()>& callback) {
    moveOnto(layer, icon, MapDepth::kMarker);
    const Vec2 gauge = layer.toLocal(VisibleRect::leftTop() + kFuelGauge);
    icon.run(act::sequence({act::spawn({act::moveTo(seconds, gauge).eased(Ease::SineOut), act::fadeOut(seconds)}),
                            act::call([callback] {
                                if (callback) callback();
                            }),
                            act::removeSelf()}));
}

}  // namespace

TitleMap::TitleMap(const Row& stage) : weather_{stage.integer("guanKaWeather")} {
    const std::string file = fmt::format("res/titled/{}.tmx", stage.text("mapID"));
    engine::TileMap map(file);
    // `readGrid` uses this layer without a test. The other layers and the object group may be
    // absent.
    base::require(map.layer(kObstacleLayer), "{} has no layer {}", file, kObstacleLayer);
    config_ = {map.data().tileSize.width, map.data().tileSize.height, map.data().columns, map.data().rows};
    setSize(map.size());
    readGrid(map);
    readObjects(map);
    // Has to be last, since it empties the layers from which `readGrid` takes its numbers.
    liftLayers(map);
}

void TitleMap::readGrid(const engine::TileMap& map) {
    grid_ = BlockedGrid(config_.SizWidth, config_.SizHeight);
    const engine::TileLayer* obstacles = map.layer(kObstacleLayer);
    const engine::TileLayer* floor = map.layer(kFloorLayer);
    forEachCell(config_, [&](MapCell cell) {
        grid_.set(toTile(cell), static_cast<int>(obstacles->tileAt(cell.x, cell.y)));
        const auto& properties = map.data().propertiesOf(floor ? floor->tileAt(cell.x, cell.y) : 0);
        const auto id = properties.find(/*given*/ "id");
        // A cell without terrain still gets an entry, so that `grid_.indexOf` fits `terrain_` as
        // well.
        terrain_.push_back(id == properties.end() ? std::nullopt : std::optional(Terrain{Tool::toInt(id->second)}));
    });
}

void TitleMap::readObjects(const engine::TileMap& map) {
    const engine::TmxObjectGroup* group = map.data().objectGroup(kObjectGroup);
    if (!group) return;
    for (const engine::TmxObject& entry : group->objects) {
        // An object's lower left corner belongs to the tile on its left, and reads as the row below.
        const Tile corner = config_.touch(entry.box.origin);
        // A corner on tile (5, 7) gives the cell (5, 5).
        const MapCell cell{corner.x, corner.y - 2};
        objArr_.push_back(MapObject::parse(entry.name, cell, entry.properties));
        // Replaces what the obstacle layer put there, so the objects must be read after the grid.
        if (objArr_.back().occupiesAtLoad()) grid_.set(toTile(cell), BlockedGrid::kOccupied);
    }
}

void TitleMap::liftLayers(engine::TileMap& map) {
    // One jitter for each cell, shared by the uneven layers, so that floor and "sea01" tiles of a
    // cell shift together. With `kSinking`, a jitter of 3 puts them 7 lower, and the full range is
    // 5 to 15 lower.
    std::vector<int> jitters(grid_.size());
    for (int& jitter : jitters) jitter = base::Random::cosmetics().between(-kJitter, kJitter);

    std::map<int, Node*> planes;
    for (const LayerRule& rule : kLayers) {
        engine::TileLayer* layer = map.layer(rule.name);
        if (!layer) continue;
        forEachCell(config_, [&](MapCell cell) {
            auto tile = layer->takeTile(cell.x, cell.y);
            if (!tile) return;
            const int jitter = jitters[grid_.indexOf(toTile(cell))];
            const TileDepth depth = rule.depthOf({cell.x, cell.y, jitter, config_.cornerOf(cell).y});
            if (rule.isUneven) tile->setY(tile->y() + static_cast<float>(jitter - kSinking));
            tile->frame().texture->setFilter(engine::Texture::Filter::Nearest);
            // A reference into the map: the first tile of a depth creates the node, and later
            // tiles find it, also those of other layers.
            Node*& plane = planes[depth.onBoard];
            if (!plane) plane = add(std::make_unique<engine::Scenery>(), depth.onBoard);
            plane->add(std::move(tile), depth.order);
        });
    }
}

// Limits for the position of the node that carries the board. `right` and `bottom` are the least x
// and y, `left` and `top` the greatest. On a screen 960 wide that starts at 0, a map 2000 wide
// with tiles of 80 may move from x = -960 to -20.
MapMoveSiz TitleMap::getMapMoveSiz() const {
    const Rect screen = VisibleRect::getVisibleRect();
    return {.top = screen.bottom() + config_.TitledHeight / 3,
            .bottom = screen.size.height + config_.offsetY() + kScrollMargin - config_.MapHeight(),
            .left = screen.left() - config_.TitledWidth / 4,
            .right = screen.size.width + config_.TitledWidth - config_.MapWidth()};
}

std::pair<float, float> TitleMap::walkableHeights() const {
    std::vector<int> rows;
    forEachCell(config_, [&](MapCell cell) {
        if (grid_.isFree(toTile(cell))) rows.push_back(cell.y);
    });
    if (rows.empty()) return {0, config_.MapHeight()};
    // Rows were gathered in rising order and count downwards, so the last is the lowest on the
    // board and comes first in the pair. Column 0 serves only to get the height.
    return {config_.middleOf({0, rows.back()}).y, config_.middleOf({0, rows.front()}).y};
}

std::optional<Terrain> TitleMap::terrainAt(Tile tile) const {
    // Nothing is returned both for a tile off the board and for a floor tile without an id.
    return grid_.contains(tile) ? terrain_[grid_.indexOf(tile)] : std::nullopt;
}

// Each icon rests 1.5 seconds and then flies for 0.2 to 1.5 seconds on its own. The callback
// therefore runs once for each icon that arrives, three times for a count of 3 and not at all for
// 0.
void TitleMap::createOilIcon(Node& layer, int count, Vec2 point, const std::function<void()>& callback) {
    for (int i = 0; i < count; ++i) {
        const int scatter = base::Random::cosmetics().between(-kOilScatter, kOilScatter);
        const float seconds = static_cast<float>(base::Random::cosmetics().between(2, 15)) / 10;
        Node* icon = add(std::make_unique<engine::Sprite>("zhanshuditu/icon/xingdongli.png"), MapDepth::kMarker);
        // One draw serves both axes, so the icons lie on a diagonal through the point.
        icon->setPosition(point + Vec2{scatter, scatter});
        icon->delay(kOilRestSeconds, [icon, layer = Ref<Node>(&layer), seconds, callback] {
            // The layer may have gone during the rest; then there is neither flight nor callback.
            if (layer) flyToGauge(*icon, *layer, seconds, callback);
        });
    }
}

void TitleMap::createEndNode(MapCell cell) {
    auto* marker = add(std::make_unique<engine::Skeleton>("res/ui_animation/zhongdian.json"), MapDepth::kMarker);
    marker->setPosition(config_.cornerOf(cell) + kEndMarkerOffset);
    marker->setAnimation("zhongdian", true);
    // As a child of the marker, the smoke is placed relative to it and goes when it goes.
    marker->emplace<engine::ParticleSystem>("res/particle/smoke/smoke.plist")->setPosition(kEndSmokePosition);
    endMarker_ = marker;
}

// Only the column matters: row 0 merely supplies the x, and the line is set at half the map's
// height.
void TitleMap::addGoldLine(int column) {
    add(csh::createWidget("res/ncsui/BossLine.json"), MapDepth::kLine)
        ->setPosition(config_.cornerOf({column, 0}).x, config_.MapHeight() / 2);
}

}  // namespace salient
