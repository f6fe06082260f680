/*
 * Runs the bake on small sources written into a temporary folder and compares the files made, the
 * error messages and the faults listed with what is expected. Most tests go through the fixture:
 * put a source, construct a Bakery, which runs the steps, then update the resource folder or let
 * Content check the result. A few call a single part directly, such as the expressions, the
 * drawings, the page packing or the synthesiser. Expected messages hold line numbers, so the line
 * breaks within the source strings matter.
 */
#include <gtest/gtest.h>

#include "base/Error.h"
#include "base/File.h"
#include "tools/bake/Contract.h"
#include "tools/bake/art/Expression.h"
#include "tools/bake/art/Pages.h"
#include "tools/bake/sound/Synthesiser.h"

namespace bake {
namespace {

constexpr const char* kDrawings = R"svg(<svg>
<symbol id="dot" viewBox="0 0 10 10" color="#f00"><clipPath id="c"/><circle r="5" fill="{lit(color)}" clip-path="url(#c)"/></symbol>
<symbol id="row" count="2" text=""><use repeat="count" href="dot" x="{i * w / count}"/><text if="text">{text}</text></symbol>
<symbol id="endless"><use href="endless"/></symbol>
</svg>)svg";

// Each test gets a folder of its own, with the drawings already in content/ and with res/ still to
// be made.
class BakeTest : public testing::Test {
protected:
    BakeTest() { put("art/a.svg", kDrawings); }

    void put(const std::string& name, std::string_view text) { base::writeFile(content() / name, text); }
    std::filesystem::path content() const { return folder_.path() / "content"; }
    std::filesystem::path res() const { return folder_.path() / "res"; }
    int bake() const { return Bakery(content()).update(res()); }
    // A missing file reads as "absent", which keeps it apart from a file that exists but is empty.
    std::string baked(const std::string& name) const { return base::readFile(res() / name).value_or("absent"); }

    base::TemporaryFolder folder_;
};

TEST_F(BakeTest, RedoesOnlyWhatChangedAndRemovesWhatIsStale) {
    put("art/a.art", "sheet one\nx.png a/dot\nsheet two\ny.png a/dot\nsheet three\nz.png a/dot\n");
    bake();
    EXPECT_TRUE(baked("three.dds").starts_with("DDS "));
    EXPECT_EQ(bake(), 0);

    // Only the colour of x.png differs and sheet three is gone. The page of y.png keeps its digest
    // and is not made again, while three.dds is no longer planned and must be removed.
    put("art/a.art", "sheet one\nx.png a/dot color=#00f\nsheet two\ny.png a/dot\n");
    EXPECT_EQ(bake(), 2) << "the page of x.png, and the index";
    EXPECT_EQ(baked("three.dds"), "absent");

    // The ledger still lists two.dds with the right digest, so only the check that the file exists
    // can bring it back.
    std::filesystem::remove(res() / "two.dds");
    EXPECT_FALSE(Bakery::isIntact(res()));
    EXPECT_EQ(bake(), 1);
    EXPECT_TRUE(Bakery::isIntact(res()));
}

// Two values of n times two rows of T give four images. For q and n = 2, pad makes "02", hence
// q02.png with count=3.
TEST_F(BakeTest, FamiliesOfNamesReachTheIndexThePlistAndTheFont) {
    put("templates/t.sql", "CREATE TABLE T(img); INSERT INTO T VALUES ('p'), ('q');");
    put("art/a.art",
        "with a/row 40x20 insets=4,2  # shared\n"
        "    for n in 1..2\n"
        "        for img in sql \"SELECT img FROM T\"\n"
        "            {img}{pad(n, 2)}.png count={n + 1}\n"
        "font f.fnt a/row 10x10 narrow=4\n"
        "glyphs f.fnt 兵A\n");
    bake();
    const auto index = base::Json::parse(baked("frames.json"), "frames.json");
    EXPECT_EQ(index.size(), 4U);
    EXPECT_EQ(index["q02.png"].text(), "sheets/a.plist");
    // The 40x20 drawing is listed at twice its size, 80x40, while the two insets are repeated for
    // the opposite sides.
    EXPECT_NE(baked("sheets/a.plist").find("{80,40}}</string><key>insets</key><string>{4,2,4,2}"), std::string::npos);
    // 20853 is 0x5175, the code point of 兵.
    EXPECT_NE(baked("f.fnt").find("char id=20853 "), std::string::npos);
    // These numbers fit a 10x10 glyph at twice its size: the advance is 2 * 4 = 8, and the offset
    // (8 - 20) / 2 = -6 centres 20 pixels on it.
    EXPECT_NE(baked("f.fnt").find("xoffset=-6 yoffset=0 xadvance=8"), std::string::npos);
}

TEST_F(BakeTest, BadSourcesNameTheirFileAndLine) {
    const struct {
        const char* file;
        const char* text;
        // A part of the expected message, so a case need not spell out the whole error.
        const char* message;
    } cases[] = {
        {"art/b.art", "x.png a/dot\nx.png a/dot", "art/b.art:2: x.png is already defined in art/b.art:1"},
        {"art/b.art", "\nx.png a/dot colour=#fff", "art/b.art:2: a/dot has no parameter \"colour\""},
        {"art/b.art", "x.png a/dot color=plaid", "art/b.art:1: art/a.svg:2: {lit(color)}: \"plaid\" is not a colour"},
        {"art/b.art", "x.png a/endless 8x8", "art/a.svg:4: drawings use each other without end"},
        {"art/b.art", "x.png a/dot insets=6", "art/b.art:1: the insets are larger"},
        {"art/b.art", "sheet ../up\nx.png a/dot", "art/b.art:2: \"../up.plist\" is not a plain path"},
        {"art/b.svg", "<svg>\n<symbol id='x'><g></symbol></svg>", "art/b.svg:2:"},
        {"templates/t.sql", "CREATE TABLE T(a);\n\nINSERT INTO T VALUES (1, 2);", "templates/t.sql:3:"},
        {"templates/t.sql", "CREATE TABLE T(a UNIQUE);\nINSERT INTO T VALUES (1),\n(2),\n(1);",
         "templates/t.sql:4: UNIQUE"},
        {"sounds/s.sounds", "sound s\n  sine H4", "sounds/s.sounds:2: \"H4\" is not a pitch"},
        {"layouts/x.json", "{\"panel\": }", "layouts/x.json"},
    };
    for (const auto& [file, text, message] : cases) {
        put(file, text);
        try {
            // The constructor alone must throw, since it runs the steps; nothing is written to
            // res/ here.
            Bakery bakery(content());
            ADD_FAILURE() << "accepted: " << text;
        } catch (const base::Error& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
        // Without this, the bad source would still be there in the next case and could fail first
        // with its own message.
        std::filesystem::remove(content() / file);
    }
}

// With n = 3, the first case is 1 + (3 * -2) - 1 = -6, and a true comparison is written as 1. The
// empty text none counts as false, so dark(none) is passed over. Both char and pick count from
// zero: character 1 of 步兵 is 兵, and pick(1, 'x', 'y') is y.
TEST_F(BakeTest, ExpressionsFollowPrecedenceAndSkipTheBranchNotTaken) {
    const Palette palette{Sources(content())};
    Scope scope(palette);
    scope.set("none", "");
    scope.set("n", 3);
    const std::pair<const char*, const char*> cases[] = {
        {"{1 + n * -2 - 1}", "-6"},
        {"{(n + 1) % 3 == 1 && !none}", "1"},
        {"{none ? dark(none) : n <= 2 ? 'a' : 'b'}", "b"},
        {"{mix(#000, #fff)}", "#808080ff"},
        {"{char('步兵', 1)}{pick(n - 2, 'x', 'y')}", "兵y"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(scope.fill(text), expected) << text;
}

// The row uses dot twice, and both bring a clip path with the id c. Each id and the url that
// refers to it must get the same prefix, or one dot would be clipped by the path of the other. The
// second dot sits at i * w / count = 1 * 40 / 2 = 20.
TEST_F(BakeTest, EachUseOfADrawingHasIdsOfItsOwn) {
    const Sources sources(content());
    const Palette palette(sources);
    const std::string svg = Drawings(sources, palette).expand({"a/row", Size{40, 20}}).text;
    for (const char* expected : {"id=\"d2-c\"", "url(#d2-c)", "id=\"d3-c\"", "url(#d3-c)", "translate(20 0)"}) {
        EXPECT_NE(svg.find(expected), std::string::npos) << expected;
    }
}

TEST(PagesTest, TilesNeverTouchAndAFullPageGoesOnInTheNext) {
    std::vector<Tile> tiles;
    // Widths run from 100 to 299 and heights from 80 to 229. Even at 100x80 each, 60 tiles cover
    // 480,000 pixels, more than the 262,144 of one 512x512 page, so several pages are needed.
    for (int n = 0; n < 60; ++n) tiles.push_back({.svg = {.size = {100.0 + n * 37 % 200, 80.0 + n * 53 % 150}}});
    const std::vector<Page> pages = pack(tiles, 2, 512);
    EXPECT_GT(pages.size(), 1U);
    std::size_t placed = 0;
    for (const Page& page : pages) {
        // A page may exceed the limit only if it holds a single tile.
        EXPECT_TRUE(std::max(page.width, page.height) <= 512 || page.tiles.size() == 1);
        placed += page.tiles.size();
        for (const Tile& a : page.tiles) {
            EXPECT_TRUE(a.x + a.width + 2 <= page.width && a.y + a.height + 2 <= page.height);
            for (const Tile& b : page.tiles) {
                // Tiles are apart if, along one axis, one ends at least 4 pixels before the other
                // begins, which is the 2 pixels around each. The order of a pair is unknown, so
                // the test is made both ways.
                const auto isBefore = [](const Tile& p, const Tile& q) {
                    return p.x + p.width + 4 <= q.x || p.y + p.height + 4 <= q.y;
                };
                EXPECT_TRUE(&a == &b || isBefore(a, b) || isBefore(b, a));
            }
        }
    }
    // No tile may be lost or placed twice between pages.
    EXPECT_EQ(placed, tiles.size());
}

TEST_F(BakeTest, ChecksListEveryFaultWithItsLine) {
    put("templates/t.sql",
        "CREATE TABLE Item(id, img); INSERT INTO Item VALUES (1, 'x'),\n(1, 'y');\n"
        "CREATE TEMP TABLE Draft(item, count); INSERT INTO Draft VALUES\n(1, 1),\n(7, 1);\n"
        "CREATE TABLE Gift(awards); INSERT INTO Gift SELECT item || ',' || count FROM Draft; INSERT INTO Gift VALUES "
        "('0');");
    put("art/a.art", "icon/x.png a/dot");
    const Bakery bakery(content());
    Content checked(bakery);
    checked.column("Gift.awards").except("0").split('|').field(',', 0).areIn("Item.id");
    checked.column("Item.img").as("res/icon/{}.png").areImages();
    checked.column("Item.id").areUnique();
    checked.never("SELECT id, img FROM Item WHERE img = 'y'", "is odd");
    EXPECT_EQ(checked.faults(),
              (std::vector<std::string>{"templates/t.sql:5: Gift.awards: \"7\" is not in Item.id",
                                        "templates/t.sql:2: Item.img: \"res/icon/y.png\" is not among the images",
                                        "templates/t.sql:2: Item.id: \"1\" occurs more than once",
                                        "templates/t.sql:2: (1, y) is odd"}));
}

TEST_F(BakeTest, ALayoutsFaultsNameTheirLine) {
    put("layouts/a.json", "{\"panel\": \"p\", \"children\": [\n{\"label\": \"q\",\n\"fontsize\": 3}]}");
    const Bakery bakery(content());
    Content checked(bakery);
    checked.checkContracts();
    ASSERT_FALSE(checked.faults().empty());
    // The plan of the layouts is made before any contract runs, so its fault comes first and names
    // no contract.
    EXPECT_EQ(checked.faults()[0], "layouts/a.json:3: widget \"p/q\": a label has no key \"fontsize\"");
}

// At tempo 120 a beat lasts half a second. Two beats of A4 and one of rest make three beats, or
// 1.5 seconds.
TEST_F(BakeTest, ALoopingSoundHasItsPitchAndLastsExactlyItsBeats) {
    put("sounds/s.sounds", "sound s tempo=120 loop=1\n  sine \"A4:2 -\" release=0");
    const std::vector<float> samples = synthesise(Recipe(readScript(Sources(content()).list("sounds")[0])[0]));
    ASSERT_EQ(samples.size(), kSampleRate * 3U / 2);
    // A sine falls through zero once in each cycle, so the first second, which the note fills,
    // must count 440.
    int cycles = 0;
    for (int index = 1; index < kSampleRate; ++index) cycles += samples[index - 1] > 0 && samples[index] <= 0;
    EXPECT_EQ(cycles, 440);
}

}  // namespace
}  // namespace bake
