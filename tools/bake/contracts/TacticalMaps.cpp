/*
 * Tests the tactical maps by walking them as a player could, along with the tables that their
 * objects, stages and attack ranges rest on. For each map and win condition a MapCheck reads
 * terrain and objects, then spreads out from the start; its check methods use the cells found to
 * complain of objects out of reach, dead ends and goals that can't be met. The ids that objects
 * name gather in one References map and are looked up together after the last map. The other
 * contracts test columns and queries directly.
 */
#include <algorithm>
#include <cmath>
#include <pugixml.hpp>

#include "base/Error.h"
#include "common/Data/Tool.h"
#include "common/Rules/AttackRange.h"
#include "common/Rules/MapObject.h"
#include "engine/TileMap/TmxMap.h"
#include "tools/bake/Text.h"
#include "tools/bake/contracts/Awards.h"

namespace {

using namespace salient;
using Kind = MapObject::Kind;

// Positions read back as the right tile only between these heights.
constexpr float kLowestTile = 40;
constexpr float kHighestTile = 200;

// The end marker reaches from its cell up and to the right.
constexpr int kMarkerColumns = 2;
// Rows count downwards, so a marker at 10,8 covers columns 10 and 11 and rows 6 to 8.
constexpr int kMarkerRows = 3;

// The values are the numbers in the winCondition columns. Others, such as 1 or 5, are allowed
// there too and simply have no check of their own in checkWin.
enum class WinCondition { EndArea = 2, NoEnemyLeft = 3, KillPoints = 4 };

/// The ids that objects name, by the "Table.column" that must hold them.
using References = std::map<std::string_view, std::vector<bake::Values::Value>>;

/// One map file with the win condition that a row gives it.
class MapCheck {
public:
    // The members are initialized in the order of their declaration, and that order matters: map_
    // is loaded from file_, and terrain_ takes its size from map_.
    MapCheck(bake::Content& content, std::string file)
        : content_(content),
          file_(std::move(file)),
          map_(engine::TmxMap::load(file_, [&content](std::string_view name) { return content.read(name); })),
          origin_(content.originOf(file_)),
          terrain_(map_.columns, map_.rows) {
        // The lower bound is excluded and the upper one included: 40 fails, 200 passes.
        expect(map_.tileSize.height > kLowestTile && map_.tileSize.height <= kHighestTile,
               "its tile height is out of range");
        readTerrain();
        readObjects();
        // Must come last, since the walk starts from the objects and moves over the terrain.
        findReachable();
    }

    void checkImages() {
        for (const engine::Tileset& tileset : map_.tilesets) {
            for (const auto& [id, image] : tileset.tileImages) expect(content_.hasImage(image), "no image " + image);
        }
    }

    /// Every object can be got at. What they name is added to `references`.
    void checkObjects(References& references) {
        for (const MapObject& object : objects_) {
            const auto refers = [&](std::string_view column, int id) {
                // The id is kept with a description of its object, so that a failed lookup long
                // after this map is gone can still say where the id came from.
                references[column].push_back({std::to_string(id), describe(object)});
            };
            // An object without an itemID looks up 0, so a kind that needs one is reported unless
            // its table has a row 0.
            const int itemID = object.itemID.value_or(0);
            switch (object.kind) {
                case Kind::Talk: refers("Duihualiu.TalkId", object.Duihualiu); break;
                case Kind::BossLine: refers("GuanKaBOSS.bossID", object.bossid); break;
                case Kind::Pickup: refers("MapFunction01.itemID", itemID); break;
                case Kind::RandomPickup: refers("MapFunction02.itemID", itemID); break;
                case Kind::RandomEnemy: refers("MapFunction03.itemID", itemID); break;
                case Kind::Obstacle: refers("zhangAiTEMP.itemID", itemID); break;
                // An enemy has no id property for this: its name is the MonsterTemp id.
                case Kind::Enemy: refers("MonsterTemp.tempID", Tool::toInt(object.name)); break;
                default: break;
            }
            if (!object.res.empty()) content_.skeleton("mapitem/" + object.res + ".json").plays({"jump", "adle"});
            // This holds for obstacles and enemies as well, because the walk goes through the
            // cells they stand on.
            content_.expect(isReachable(object.cell), "{} cannot be reached", describe(object));
        }
    }

    /// Nobody gets stuck beside an enemy or an obstacle: what stands in his own column he can neither shoot nor pass.
    void checkCorners() const {
        for (const MapCell cell : reachable_) {
            // A held cell passes at once. leadsOn stops at held cells, so it would call every one
            // of them stuck.
            expect(isHeld(cell) || leadsOn(cell, -1) || leadsOn(cell, 1),
                   fmt::format("whoever comes to {},{} is stuck there", cell.x, cell.y));
        }
    }

    void checkWin(WinCondition condition, const std::string& demand) const {
        // Random enemies count like fixed ones, both for the presence of an enemy and for the kill
        // points.
        const auto enemies = count(Kind::Enemy) + count(Kind::RandomEnemy);
        if (condition == WinCondition::NoEnemyLeft) expect(enemies > 0, "it has no enemy to defeat");
        if (condition == WinCondition::KillPoints) {
            expect(enemies * MapObject::kPointsPerKill >= Tool::toInt(demand),
                   "it has too few enemies for its kill points");
        }
        if (condition != WinCondition::EndArea) return;
        const auto corners = parseOffsets(demand);
        // The demand must give two corners, upper left first. "9,6" and "11,8" in that order form
        // an area; swapped, they don't.
        const bool isArea = corners.size() == 2 && corners[0].dx <= corners[1].dx && corners[0].dy <= corners[1].dy;
        // Auto-play heads for the upper left corner.
        expect(isArea && isReachable({corners[0].dx, corners[0].dy}), "its end area " + demand + " cannot be reached");
        // Two markers or none are a fault even if the area itself can be reached.
        expect(count(Kind::EndMarker) == 1, "it needs exactly one end marker, judian");
        for (const MapObject& object : objects_) {
            // Without a proper area there may be no two corners to index, and the complaint above
            // has already been made.
            if (!isArea || object.kind != Kind::EndMarker) continue;
            const auto [x, y] = object.cell;
            // The whole marker must lie within the area. At 10,8 it spans columns 10 to 11 and
            // rows 6 to 8, which an area from 9,6 to 11,8 just holds.
            content_.expect(corners[0].dx <= x && x + kMarkerColumns - 1 <= corners[1].dx && y <= corners[1].dy &&
                                corners[0].dy <= y - kMarkerRows + 1,
                            "{} stands apart from the end area {} of winDemand", describe(object), demand);
        }
    }

private:
    void expect(bool condition, const std::string& complaint) const {
        content_.expect(condition, "{}: {}", origin_, complaint);
    }

    std::string describe(const MapObject& object) const {
        // The index is worked out from the object's address, so it must be an element of objects_
        // and not a copy. lines_ runs parallel to objects_.
        return fmt::format("{}:{}: {} at {},{}", origin_, lines_.at(&object - objects_.data()), object.name,
                           object.cell.x, object.cell.y);
    }

    long count(Kind kind) const { return std::ranges::count(objects_, kind, &MapObject::kind); }
    bool isReachable(MapCell cell) const { return std::ranges::count(reachable_, cell) > 0; }

    bool isHeld(MapCell cell) const {
        return std::ranges::any_of(
            objects_, [cell](const MapObject& object) { return object.cell == cell && object.occupiesAtLoad(); });
    }

    /// Whether the column can be left from a cell, or from those that follow it upwards (-1) or downwards (1).
    bool leadsOn(MapCell cell, int direction) const {
        // Starts with the cell itself and ends at the first one that is blocked or held, since
        // nobody gets past that within the column.
        for (; terrain_.isFree(toTile(cell)) && !isHeld(cell); cell.y += direction) {
            const bool isStairs = std::ranges::any_of(objects_, [cell](const MapObject& object) {
                return object.kind == Kind::Stairs && object.cell == cell;
            });
            const MapCell next{cell.x + 1, cell.y};
            // Stairs, the map's last column or free terrain to the right are ways out. What stands
            // to the right doesn't count against it, as it can be shot. The test for the last
            // column comes first, so terrain beyond the map isn't asked for.
            if (isStairs || next.x == map_.columns || terrain_.isFree(toTile(next))) return true;
        }
        return false;
    }

    void readTerrain() {
        const auto layer = std::ranges::find(map_.layers, "layer_02", &engine::TmxLayer::name);
        base::require(layer != map_.layers.end(), "{}: it has no layer_02", file_);
        for (int index = 0; const engine::Tile& tile : layer->tiles) {
            // The grid uses kOccupied for units, and tile ids are stored in the same grid, so they
            // have to stay below it.
            expect(tile.id < BlockedGrid::kOccupied, "an obstacle's tile id would read as a unit");
            // Tiles are listed row by row from the top: with 20 columns, index 45 is column 5 of
            // row 2.
            terrain_.set(toTile({index % map_.columns, index / map_.columns}), static_cast<int>(tile.id));
            ++index;
        }
    }

    void readObjects() {
        const engine::TmxObjectGroup* group = map_.objectGroup("obj");
        base::require(group, "{}: it has no object group obj", file_);
        for (const engine::TmxObject& entry : group->objects) {
            const float column = entry.box.left() / map_.tileSize.width;
            // Boxes are measured from the bottom of the map but rows from the top. With 30 rows of
            // height 50, a bottom edge at 100 gives 29 - 2 = row 27.
            const float row = static_cast<float>(map_.rows - 1) - entry.box.bottom() / map_.tileSize.height;
            // A box off the grid is reported here and still goes on, cut down to the cell that its
            // fractions fall into.
            expect(column == std::floor(column) && row == std::floor(row), entry.name + " is off the grid");
            const MapCell cell{static_cast<int>(column), static_cast<int>(row)};
            objects_.push_back(MapObject::parse(entry.name, cell, entry.properties));
        }
        // Counts what was just read, so it has to follow the loop.
        expect(count(Kind::Start) == 1, "it needs exactly one start");

        // A copy's objects stand in the order of its design, which is what can be mended.
        const std::string source = content_.sources().read(origin_);
        pugi::xml_document document;
        document.load_string(source.c_str());
        for (const auto& object : document.select_nodes("//objectgroup[@name='obj']/object")) {
            // The parser's offset into the source is turned into a line. Entry i must belong to
            // objects_[i], which holds as long as both files list the objects in the same order.
            lines_.push_back(bake::lineAt(source, object.node().offset_debug()));
        }
    }

    /// Walks as the player may: never to the left, down every stairs, and through whatever can be shot away.
    void findReachable() {
        // A copy, so that marking visited cells leaves terrain_ as it is for leadsOn.
        BlockedGrid unseen = terrain_;
        const auto reach = [&](MapCell cell) {
            // Blocked and visited cells look alike here, so each cell enters reachable_ at most
            // once and the walk comes to an end.
            if (!unseen.isFree(toTile(cell))) return;
            unseen.set(toTile(cell), BlockedGrid::kOccupied);
            reachable_.push_back(cell);
        };
        // Without a start nothing is reachable, and every object is then reported as out of reach.
        for (const MapObject& object : objects_) {
            if (object.kind == Kind::Start) reach(object.cell);
        }
        // reachable_ is both the result and the queue. It grows during the loop, hence the index
        // and the copied cell: push_back may move the elements and would leave iterators and
        // references dangling.
        for (std::size_t next = 0; next < reachable_.size(); ++next) {
            const MapCell cell = reachable_[next];
            const auto stairs = std::ranges::find_if(objects_, [cell](const MapObject& object) {
                return object.kind == Kind::Stairs && object.cell == cell;
            });
            if (stairs != objects_.end()) {
                expect(terrain_.isFree(toTile(stairs->jump)), "stairs lead into an obstacle");
                // The same column is already a fault: from column 7 the stairs must lead to 8 or
                // beyond.
                expect(stairs->jump.x > cell.x, "stairs don't lead further right, so auto-play may take them for ever");
                reach(stairs->jump);
                // Stairs carry the player off, so the cells beside them are not entered from here.
                continue;
            }
            // From 4,3 the walk tries 5,3, then 4,2 above and 4,4 below, but not 3,3 to the left.
            for (const MapCell step :
                 {MapCell{cell.x + 1, cell.y}, MapCell{cell.x, cell.y - 1}, MapCell{cell.x, cell.y + 1}})
                reach(step);
        }
    }

    bake::Content& content_;
    std::string file_;
    engine::TmxMap map_;
    std::string origin_;  ///< The source that the file was made from.
    // Holds the tiles alone. Enemies and obstacle objects are not entered; isHeld finds those.
    BlockedGrid terrain_;
    std::vector<MapObject> objects_;
    std::vector<std::size_t> lines_;  ///< Those of the objects in the source.
    std::vector<MapCell> reachable_;
};

}  // namespace

CONTRACT(TacticalMaps) {
    // The keys are views of string literals in checkObjects, so they outlive the maps that add
    // them.
    References references;
    // UNION drops equal rows, so a map shared by stages is checked once for each distinct
    // condition and demand.
    for (const auto& row : content.templates().select(R"(
             SELECT mapID, winCondition, winDemand FROM TacticalMap
             UNION SELECT mapID, winCondition, winDemand FROM GuanKaTemp WHERE mapID <> '')")) {
        try {
            MapCheck map(content, "titled/" + row[0] + ".tmx");
            map.checkImages();
            map.checkObjects(references);
            map.checkCorners();
            map.checkWin(WinCondition{Tool::toInt(row[1])}, row[2]);
        } catch (const base::Error& error) {
            // An error ends the check of this map alone. It becomes a fault, and the next map
            // still gets its turn.
            content.expect(false, "{}", error.what());
        }
    }
    for (const auto& [column, ids] : references) bake::Values(content, ids).areIn(column);
    content.never("SELECT tempID FROM GuanKaTemp WHERE mapID <> '' AND greasyWeather IS NULL",
                  "is under fog by mistake: only 0 means none");
    content.never("SELECT tempID, mapID FROM GuanKaTemp WHERE mapID <> '' AND winCondition IS NULL",
                  "plays a map without saying what wins it");
}

CONTRACT(StageConditions) {
    for (const std::string table : {"GuanKaTemp", "TacticalMap"}) {
        content.column(table + ".winCondition").shapedLike("[1-5]", "is no win condition");
        content.column(table + ".guanKaWeather").shapedLike("1|2|3|10", "is no weather");
        // Bars and then commas are split, so "1,2|3" is tested as 1, 2 and 3.
        content.column(table + ".evaluationConditions")
            .split('|')
            .split(',')
            .shapedLike("[1-8]", "is no condition for a star");
    }
    content.column("ChapterTemp.guanKaWeather").shapedLike("[123]", "is no weather");
}

// The search for a place to attack from adds a range's rows to the target's, which is right only for such ranges.
CONTRACT(AttackRangesAreSymmetric) {
    for (const auto& range :
         content.select("SELECT attackRange FROM SoldierTemp UNION SELECT attackRange FROM MonsterTemp")) {
        const auto offsets = parseOffsets(range.text);
        // Each offset needs its mirror image: 2,1 asks for 2,-1, while 2,0 is its own. An empty
        // list passes.
        const bool isSymmetric = std::ranges::all_of(offsets, [&](RangeOffset offset) {
            return std::ranges::count(offsets, RangeOffset{offset.dx, -offset.dy}) > 0;
        });
        content.expect(isSymmetric, "the attack range {} differs above and below", range.text);
    }
}

CONTRACT(MapPieces) {
    // The second column is 1 for the item ids 400 to 699, both included, and 0 otherwise. g_box1
    // is added with both values, so it has to meet both demands below.
    for (const auto& row : content.templates().select("SELECT DISTINCT res, itemID BETWEEN 400 AND 699 FROM "
                                                      "MapFunction01 UNION VALUES ('g_box1', 0), ('g_box1', 1)")) {
        const auto skeleton = content.skeleton("mapitem/" + row[0] + ".json");
        skeleton.plays({"jump", "adle"});
        // A mine must have "skill01"; any other piece must raise "move" once during "get".
        const bool isMine = row[1] == "1";
        isMine ? skeleton.plays("skill01") : skeleton.raises("get", "move", 1);
    }
    for (const auto& file : content.column("zhangAiTEMP.res").as("mapitem/{}.json")) {
        content.skeleton(file.text).plays({"adle", "hurt", "die", "skill01"});
    }
    content.column("MapFunction01.itemID").areUnique();
    content.select("SELECT words FROM MapFunction01 UNION SELECT words FROM zhangAiTEMP").areIn("words.tempID");
    // Of relations such as "1,305" the second field is taken as the item id.
    bake::expectUseful(content.column("MapFunction01.relationID").startingWith("1,").field(',', 1));
    content.never("SELECT itemID, relationID FROM MapFunction01 WHERE relationID IN ('1,1', '1,2', '1,3')",
                  "would put a currency into the bag");
    content.column("MapFunction02.list").split('|').areIn("MapFunction01.itemID");
    // An object named 1002 stands for every item in its random list, any other for its own itemID.
    // The bars on both sides keep item 12 from matching in "112|13".
    content.never(R"(
        SELECT mapID, pickup.itemID FROM GuanKaTemp JOIN TacticalMapObject AS object USING (mapID)
        LEFT JOIN MapFunction02 AS random ON object.name = '1002' AND random.itemID = object.itemID
        JOIN MapFunction01 AS pickup
          ON instr('|' || coalesce(list, object.itemID) || '|', '|' || pickup.itemID || '|')
        WHERE mapType = 7 AND relationID <> '')",
                  "lies on the map of a field battle, which pays coins alone");
    content.column("MapFunction03.list").split('|').areIn("MonsterTemp.tempID");
    content.select("SELECT DISTINCT Thearticlefalls FROM MonsterTemp").split('|').areIn("MapFunction01.itemID");
    // Every player level needs its own skill: level 5 asks for 20005.
    content.select("SELECT 20000 + level FROM PlayerUpgradeTemp").areIn("ZhangAiSkillTemp.tempID");
}
