// Damages the baked resources at random. Each repetition tries other damage, so for a long run add --gtest_repeat=N.

#include <fmt/ranges.h>

#include <algorithm>
#include <array>

#include "base/Error.h"
#include "base/Random.h"
#include "engine/Files/Preferences.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/Render/Sheet.h"
#include "engine/Render/TextureCache.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/Text/BitmapLabel.h"
#include "engine/Text/Label.h"
#include "engine/TileMap/TileMap.h"
#include "engine/UI/Layout.h"
#include "tests/engine/Resources.h"
#include "tests/engine/Stage.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// The dot belongs to a number, so 1.5 is replaced as a whole. A minus sign does not: it stays in
// front of whatever replaces the digits.
constexpr std::string_view kDigits = "0123456789.";
// Zero, negative, tiny and huge values, the limits of 32 and 64 bit integers, and texts that are
// no finite number or no number at all.
constexpr std::array kBadNumbers{"0",    "-1",    "1e-30", "999999", "2147483647", "-2147483648", "9223372036854775807",
                                 "1e30", "1e300", "nan",   "inf",    "null",       "[]",          "\"\""};

/// Changes one place among the first `reach` bytes. Mostly it is a number, since that gets past the file's syntax.
void damage(std::string& bytes, std::size_t reach, base::Random& random) {
    // An earlier call may have cut the text to nothing, and the modulus below must not be zero.
    if (bytes.empty()) return;
    const std::size_t at = random.next() % std::min(bytes.size(), reach);
    // `at` may fall inside a number, and then only its rest is replaced: 128 hit at the 2 can
    // become 1null. With no digit ahead this is the end of the text, so the replacement is
    // appended.
    const std::size_t number = std::min(bytes.find_first_of(kDigits, at), bytes.size());
    // Cases 0 to 4 hit the bytes at `at` whatever they are. Every higher draw goes to the default
    // and swaps a number.
    switch (random.between(0, 9)) {
        case 0: bytes.resize(at); break;
        case 1: bytes.erase(at, random.between(1, 40)); break;
        case 2: bytes.insert(at, bytes.substr(at, random.between(1, 200))); break;
        case 3:
        case 4: bytes[at] = static_cast<char>(random.next()); break;
        // For a number that ends the text, find_first_not_of gives npos. The count is then far too
        // large, and replace cuts it down to what is left.
        default: bytes.replace(number, bytes.find_first_not_of(kDigits, number) - number, random.pick(kBadNumbers));
    }
}

/// Eight by eight pixels of one colour. The baker makes none, but other resources may hold them.
std::string smallJpeg() {
    constexpr std::string_view kHex =
        "ffd8ffe000104a46494600010100000100010000ffdb0043000101010101010101010101010101010101010101010101010101010101"
        "0101010101010101010101010101010101010101010101010101010101010101010101ffdb0043010101010101010101010101010101"
        "0101010101010101010101010101010101010101010101010101010101010101010101010101010101010101010101010101ffc00011"
        "080008000803011100021101031101ffc40014000100000000000000000000000000000008ffc4001410010000000000000000000000"
        "0000000000ffc400150101010000000000000000000000000000090affc40014110100000000000000000000000000000000ffda000c"
        "03010002110311003f000b8cf50c3fffd9";
    std::string bytes;
    // Two hex digits make one byte, so the text needs an even length. "ff" gives 255, which the
    // cast keeps as the same eight bits.
    for (std::size_t i = 0; i < kHex.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(kHex.substr(i, 2)), {}, 16));
    return bytes;
}

// Feeds damaged copies of resources to the code that uses them. A test hands expectClearErrors its
// sample names and a Use that loads one file and puts it on the scene. For each round that writes
// a damaged copy to `resources`, and complaintsOf runs the Use, steps and draws the scene and
// returns the reports, which are then judged.
class DamagedResources : public Stage {
protected:
    // As a reach this is larger than any file, so the minimum in damage() picks the file's own
    // size.
    static constexpr std::size_t kAnywhere = std::string::npos;
    /// Where a picture or a TTF font keeps its sizes and offsets.
    static constexpr std::size_t kHeader = 400;
    using Use = std::function<void(const std::string& name)>;

    DamagedResources() { files::addSearchPath(base::installFolder()); }
    // Each round loads under a new name, so damaged layouts and skeletons would otherwise pile up
    // and outlast the test.
    ~DamagedResources() override {
        ui::forgetLayouts();
        SkeletonData::clearCache();
    }

    /// The baked files of a kind that hold `mark`, in name order.
    static std::vector<fs::path> samples(std::string_view extension, std::string_view mark = "") {
        const fs::path baked = base::installFolder() / "res";
        std::vector<fs::path> names;
        for (const fs::path& file : fs::recursive_directory_iterator(baked)) {
            if (file.extension() != extension) continue;
            // Without a mark the extension decides alone, and no file is opened.
            if (mark.empty() || base::readFile(file)->find(mark) != std::string::npos) {
                names.push_back(file.lexically_relative(baked));
            }
        }
        // The iterator promises no order. Sorting lets the same random numbers pick the same
        // samples on every machine.
        std::ranges::sort(names);
        return names;
    }

    /// What is reported while the file is used and shown for a few frames.
    std::vector<std::string> complaintsOf(const std::string& name, const Use& use) {
        // Has to live until the reports are taken at the end, so that loading, stepping, drawing
        // and clearing are all covered.
        const base::QuietReports quiet;
        base::guarded(use, name);
        // Some damage shows only when a node is updated or drawn, not when its file is loaded.
        for (int frame = 0; frame < 3; ++frame) director.step();
        Renderer renderer;
        director.draw(renderer);
        renderer.finish();
        // The next round must not hear from these nodes again. Clearing comes before the reports
        // are taken, so a complaint made during removal still counts for this file.
        scene->removeAllChildren();
        return base::takeReports();
    }

    /// Damage goes unnoticed, or has the file ask for what does not exist, or gives one error. That names the file, or
    /// `usedAs` if it is read under that name or as a part of that file.
    void expectClearErrors(const std::vector<fs::path>& names, int rounds, std::size_t reach, const Use& use,
                           std::string_view usedAs = {}) {
        // Shared by all tests of the process and never seeded again. A repetition therefore goes
        // on with new numbers, while a fresh run of the same tests starts from the same ones.
        // Running a test alone gives it other damage than running it after the others.
        static base::Random random(1);
        // Without samples the loop would have nothing to pick from. The assertion leaves only this
        // function, so the calling test goes on.
        ASSERT_FALSE(names.empty());
        for (int round = 0; round < rounds; ++round) {
            const fs::path& sample = random.pick(names);
            std::string bytes = files::read(sample.string());
            // Each further damage works on the result of the one before, so two of them can
            // overlap.
            for (int count = random.between(1, 3); count > 0; --count) damage(bytes, reach, random);
            // A new name each time gets past the caches.
            const std::string name = files::sibling(sample.string(), fmt::format("damaged{}", random.next()));
            resources.write(name, bytes);

            auto complaints = complaintsOf(name, use);
            // These go before the count, so a file may have any number of them besides its one
            // error.
            std::erase_if(complaints, isAboutAnother);
            EXPECT_TRUE(complaints.empty() || (complaints.size() == 1 &&
                                               complaints[0].find(usedAs.empty() ? name : usedAs) != std::string::npos))
                << sample << fmt::format(": {}", fmt::join(complaints, "\n"));
        }
    }

    // Goes by the wording of the reports. If a message is reworded, its phrase here has to follow,
    // or harmless damage will fail the tests.
    static bool isAboutAnother(std::string_view complaint) {
        constexpr std::array kPhrases{"no such", "has no animation", "the font lacks"};
        return std::ranges::any_of(kPhrases, [&](auto phrase) { return complaint.find(phrase) != complaint.npos; });
    }

    Resources resources;
};

TEST_F(DamagedResources, Layouts) {
    auto layouts = samples(".json", "\"children\"");
    // Compares whole paths relative to res, so a styles.json in a subfolder would stay.
    std::erase(layouts, "styles.json");
    expectClearErrors(layouts, 60, kAnywhere, [&](auto& name) { scene->add(ui::loadLayout(name, Size{960, 640})); });
}

TEST_F(DamagedResources, Sheets) {
    expectClearErrors(samples(".plist", "textureFileName"), 40, kAnywhere, [&](auto& name) {
        // Each frame is put on the scene, since a wrong rectangle may do harm only when it is
        // drawn.
        for (const Frame& frame : loadSheet(name)) scene->emplace<NineSlice>()->setFrame(frame);
    });
}

TEST_F(DamagedResources, Pictures) {
    resources.write("sample.png", Bitmap({64, 64}, {192, 64, 32, 255}));
    resources.write("sample.jpg", smallJpeg());
    const Use picture = [](auto& name) { TextureCache::get(name)->pixels(); };
    for (const auto& names : {samples(".dds"), {"sample.png"}, {"sample.jpg"}}) {
        // The undamaged picture has to load without complaint. Otherwise an error that names the
        // file every time would pass all the rounds below.
        EXPECT_TRUE(complaintsOf(names.front(), picture).empty()) << names.front();
        expectClearErrors(names, 8, kHeader, picture);
    }
}

TEST_F(DamagedResources, FrameIndex) {
    // The index is read under a fixed name, so the Use puts the damaged copy in its place, and
    // complaints are expected to name frames.json.
    expectClearErrors(
        {"frames.json"}, 5, kAnywhere,
        [&](auto& name) {
            resources.write("frames.json", files::read(name));
            // Without the reset the index of an earlier round would still answer, and the damaged
            // one would go unread. The sprite then asks for a frame.
            FrameCache::reset();
            scene->emplace<Sprite>(FrameCache::kPlaceholder);
            // The next round reads its sample as frames.json too. If the damaged copy stayed,
            // damage would pile up from round to round.
            fs::remove(*files::find("frames.json"));
        },
        "frames.json");
}

TEST_F(DamagedResources, Fonts) {
    expectClearErrors(samples(".fnt"), 40, kAnywhere, [&](auto& name) { scene->emplace<BitmapLabel>("1 2", name); });
    // Takes one Chinese and one Latin character. A font without one of them may say so, as
    // isAboutAnother lets that through.
    expectClearErrors(samples(".ttf"), 3, kHeader, [&](auto& name) { scene->emplace<Label>("战A", 20, name); });
}

TEST_F(DamagedResources, Maps) {
    expectClearErrors(samples(".tmx"), 30, kAnywhere, [&](auto& name) { scene->emplace<TileMap>(name); });
    // A tileset is reached through a map, so each round writes a small one that points to the
    // damaged file. In its data 0 is an empty cell and 1 is a tile, so the tileset is put to use.
    expectClearErrors(
        samples(".tsx"), 30, kAnywhere,
        [&](auto& name) {
            resources.write("map.tmx", fmt::format(R"(<map orientation="orthogonal" width="2" height="1" tilewidth="9"
            tileheight="9"><tileset source="{}"/><layer><data encoding="csv">0,1</data></layer></map>)",
                                                   name));
            scene->emplace<TileMap>("map.tmx");
        },
        "map.tmx");
}

TEST_F(DamagedResources, Skeletons) {
    expectClearErrors(samples(".json", "\"bones\""), 40, kAnywhere, [&](auto& name) {
        for (const auto& [animation, keys] : SkeletonData::load(name)->animations) {
            // Every animation gets its own skeleton, as the frames run only after the Use has
            // returned and one skeleton would be left with the last animation.
            auto* skeleton = scene->emplace<Skeleton>(name);
            skeleton->setAnimation(animation, true);
            // Only three frames are stepped, and at twenty times the speed they reach further into
            // the animation.
            skeleton->setTimeScale(20);
        }
    });
}

TEST_F(DamagedResources, Particles) {
    // The mark leaves the tag open, so any key that begins with "life" will do.
    expectClearErrors(samples(".plist", "<key>life"), 60, kAnywhere,
                      [&](auto& name) { scene->emplace<ParticleSystem>(name); });
}

TEST_F(DamagedResources, Preferences) {
    resources.write("saved.json", R"({"sound":true,"level":12,"speed":{"float":1.5},"name":"战"})");
    const fs::path home = files::writableFolder();
    expectClearErrors({"saved.json"}, 30, kAnywhere, [&](auto& name) {
        // The damaged name becomes part of the folder's path, so a complaint about
        // preferences.json can still name this round's file.
        files::setWritableFolder(resources.folder() / name);
        base::writeFile(files::writableFolder() / "preferences.json", files::read(name));
        // Each key is read as every type, whatever it holds, and then overwritten. Undamaged,
        // level goes from 12 to 6.
        for (const char* key : {"sound", "level", "speed", "name"}) {
            preferences::getBool(key);
            preferences::getFloat(key);
            preferences::getString(key);
            preferences::setInteger(key, preferences::getInteger(key) / 2);
        }
    });
    // The folder is a global setting that outlasts the test. This line is reached even if an
    // assertion has ended expectClearErrors early.
    files::setWritableFolder(home);
}

// What chance is unlikely to hit: small files that stand for endless work or memory.
TEST_F(DamagedResources, SmallFilesCannotStandForHugeThings) {
    using namespace std::string_literals;
    const Use layout = [&](auto& name) { scene->add(ui::loadLayout(name)); };
    const Use map = [&](auto& name) { scene->emplace<TileMap>(name); };
    const Use picture = [](auto& name) { TextureCache::get(name)->pixels(); };
    const Use skeleton = [&](auto& name) { scene->emplace<Skeleton>(name); };
    resources.write("sample.png", Bitmap({8, 8}));
    // One case cuts this four bytes before "IDAT", where the length field of that chunk begins,
    // and adds the head of a chunk that claims six bytes which never come.
    const std::string png = files::read("sample.png");
    const std::string dds = files::read(samples(".dds").front().string());
    // Each row must give one complaint that names its file. The three nested repeats ask for 999 *
    // 999 * 999 nodes, almost a billion. The repeated tag starts at the largest 64 bit integer,
    // which leaves no room to count on. The event comes at 2 in an animation that lasts 1. The
    // suffix s keeps the zero bytes, at which a plain literal would end.
    const std::vector<std::pair<Use, std::string>> cases{
        {layout, R"({"node":"", "children":[{"node":"", "repeat":999, "children":[{"node":"", "repeat":999,
                     "children":[{"node":"", "repeat":999}]}]}]})"},
        {layout, R"({"label":"", "text":"a", "fontSize":1e30, "fit":10})"},
        {layout, R"({"label":"", "text":"a", "outline":["#000", 1e9]})"},
        {layout, R"({"node":"", "children":[{"node":"", "repeat":2, "tag":9223372036854775807}]})"},
        {map, R"(<map orientation="orthogonal" width="1" height="1" tilewidth="9" tileheight="9">
                 <layer offsetx="nan"><data encoding="csv">0</data></layer></map>)"},
        {picture, "\xff\xd8\xff\xc0\0\x0b\x08\xff\0\xff\0\x01\x01\x11\0"s},
        {picture, png.substr(0, png.find("IDAT") - 4) + "\0\0\0\6bKGD"s},
        {picture, dds.substr(0, dds.size() - 1)},
        {skeleton, R"({"animations":{"a":{"duration":1, "events":[[2, "late", ""]]}}})"},
    };
    for (int index = 0; const auto& [use, bytes] : cases) {
        const std::string name = fmt::format("huge{}", ++index);
        resources.write(name, bytes);
        const auto complaints = complaintsOf(name, use);
        // Nothing is filtered out here, so a report about some other missing thing fails the case
        // as well. It has to be an assertion because the next line reads the first element.
        ASSERT_EQ(complaints.size(), 1) << bytes;
        EXPECT_NE(complaints[0].find(name), std::string::npos) << complaints[0];
    }
}

}  // namespace
}  // namespace engine
