/*
 * Writes small maps to a temporary folder, loads them and checks tiles, objects, errors and
 * drawing. The folder holds one picture with two tiles of 10 by 10 and a tileset that uses it,
 * while each test supplies the layer data through write(). Rows in the file run downwards, but
 * positions in the engine run upwards, which explains most of the expected rectangles.
 */
#include "engine/TileMap/TileMap.h"

#include <gtest/gtest.h>

#include "base/Error.h"
#include "base/File.h"
#include "engine/Files/Files.h"
#include "engine/Render/FrameCache.h"
#include "engine/Scene/Director.h"

namespace engine {
namespace {

class TileMapTest : public testing::Test {
protected:
    TileMapTest() {
        files::setSearchPaths({folder_.path()});
        FrameCache::reset();
        Bitmap({20, 10}).savePng(folder_.path() / "tiles.png");
        // The picture's path is relative to the tileset's own folder, not to the map's. Tile 1 is
        // the second tile, which a map with firstgid 1 calls 2.
        base::writeFile(folder_.path() / "sets/ground.tsx", R"(<tileset tilewidth="10" tileheight="10">
            <image source="../tiles.png" width="20"/>
            <tile id="1"><properties><property name="id" value="3"/></properties></tile></tileset>)");
    }
    // The frame cache is reset on both sides because other tests may use the same picture names.
    ~TileMapTest() override {
        files::setSearchPaths(paths_);
        FrameCache::reset();
    }

    // Overwrites the same map each time, with two rows of the given number of columns. The
    // returned name is relative to the search path.
    std::string write(std::string_view data, int columns = 2, std::string_view more = "") {
        base::writeFile(
            folder_.path() / "maps/a.tmx",
            fmt::format(R"(<map orientation="orthogonal" width="{}" height="2" tilewidth="10" tileheight="10">
                            <tileset firstgid="1" source="../sets/ground.tsx"/><layer name="floor">{}</layer>{}</map>)",
                        columns, data, more));
        return "maps/a.tmx";
    }

    std::vector<std::filesystem::path> paths_ = files::searchPaths();
    base::TemporaryFolder folder_;
    Director director_;
};

// 2147483650 is 2^31 + 2: the top bit flips the tile horizontally and the rest is tile 2. The
// space before it must be tolerated.
constexpr std::string_view kCsv = R"(<data encoding="csv">1,0, 2147483650,1</data>)";

TEST_F(TileMapTest, EveryEncodingGivesTheSameTiles) {
    const std::string_view encodings[] = {
        kCsv,
        R"(<data><tile gid="1"/><tile/><tile gid="2147483650"/><tile gid="1"/></data>)",
        R"(<data encoding="base64"> AQAAAAAAAAACAACAAQAAAA== </data>)",
        R"(<data encoding="base64" compression="zlib">eJxjZIAAJgaGBkYgDQACtACF</data>)",
        R"(<data encoding="base64" compression="gzip">H4sIAAAAAAACA2NkgAAmBoYGRiANAE4KrAkQAAAA</data>)",
    };
    for (const std::string_view data : encodings) {
        const TmxMap map = TmxMap::load(write(data));
        const auto& tiles = map.layers.at(0).tiles;
        EXPECT_TRUE(tiles[0].id == 1 && tiles[1].id == 0 && tiles[2].id == 2 && tiles[3].id == 1) << data;
        EXPECT_TRUE(tiles[2].flippedX && !tiles[2].flippedY && !tiles[0].flippedX) << data;
        EXPECT_EQ(map.propertiesOf(2).at("id"), "3");
    }
}

// The map is 2 * 10 = 20 high. A plain object's y is its upper edge, so its lower one is at 20 - 0
// - 4 = 16. For an object with a gid, y is already the lower edge, giving 20 - 15 = 5.
TEST_F(TileMapTest, ObjectsAreMeasuredUpwardsToTheirLowerEdge) {
    const TmxMap map = TmxMap::load(write(kCsv, 2, R"(<objectgroup name="obj">
        <object name="box" x="10" y="0" width="10" height="4"/><object gid="1" x="0" y="15" width="10" height="10"/>
        </objectgroup>)"));
    EXPECT_EQ(map.objectGroup("obj")->objects.at(0).box, Rect(10, 16, 10, 4));
    EXPECT_EQ(map.objectGroup("obj")->objects.at(1).box, Rect(0, 5, 10, 10));
}

// In turn: an unclosed tag, three numbers for four cells, a cell that is no number, invalid base64
// and data that does not inflate. An exception of another type would escape the catch and fail the
// test.
TEST_F(TileMapTest, AMalformedMapIsOneErrorThatNamesIt) {
    const std::string_view faults[] = {"<data", R"(<data encoding="csv">1,1,1</data>)",
                                       R"(<data encoding="csv">1,x,1,1</data>)", R"(<data encoding="base64">*</data>)",
                                       R"(<data encoding="base64" compression="zlib">AAAA</data>)"};
    for (const std::string_view data : faults) {
        try {
            TmxMap::load(write(data));
            ADD_FAILURE() << data;
        } catch (const base::Error& error) {
            EXPECT_NE(std::string(error.what()).find("maps/a.tmx"), std::string::npos);
        }
    }
}

TEST_F(TileMapTest, ALayerDrawsOnlyTheCellsOnScreenThatWereNotTaken) {
    constexpr int kColumns = 500;
    std::string cells;
    // The list ends with a comma, which must not count as one more cell.
    for (int cell = 0; cell < 2 * kColumns; ++cell) cells += "1,";
    TileMap map(write("<data encoding=\"csv\">" + cells + "</data>", kColumns));
    const auto drawn = [&map] {
        Renderer renderer;
        // The view spans x 1001 to 1029 and y 1 to 19, so it touches columns 100 to 102 in both
        // rows: 6 tiles.
        renderer.begin({1001, 1, 28, 18});
        map.visit(renderer, {});
        renderer.finish();
        return renderer.quads().size();
    };
    EXPECT_EQ(drawn(), 6U);

    const auto tile = map.layer("floor")->takeTile(101, 0);
    // Row 0 is the top one, so its lower edge is at 10 in a map 20 high.
    EXPECT_EQ(tile->bounds(), Rect(1010, 10, 10, 10));
    EXPECT_EQ(drawn(), 5U);
    EXPECT_FALSE(map.layer("floor")->takeTile(101, 0));
    // Taking a tile stops the layer from drawing it but leaves its id readable. A cell outside the
    // map reads as 0.
    EXPECT_EQ(map.layer("floor")->tileAt(101, 0), 1U);
    EXPECT_EQ(map.layer("floor")->tileAt(-1, 0), 0U);
}

}  // namespace
}  // namespace engine
