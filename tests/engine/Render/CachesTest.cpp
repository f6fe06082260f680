/*
 * Checks the frame and texture caches, from a frame name through its sheet to the shared texture,
 * and the sprites and animations that use them. The fixture writes one sheet with two frames and
 * an index from frame names to sheets. Failed loads are gathered as reports, and takeReports
 * empties the list, so each count covers only what happened since the last call.
 */
#include "base/Error.h"
#include "engine/Render/Animation.h"
#include "engine/Render/Sprite.h"
#include "engine/Render/TextureCache.h"
#include "tests/engine/Resources.h"
#include "tests/engine/Stage.h"

namespace engine {
namespace {

std::string sheet(std::string_view place, std::string_view picture = "sheet.png") {
    // Doubled braces come out single after formatting. The place is inserted as it stands, so
    // callers write it with the final number of braces.
    return fmt::format(R"(<plist><dict>
        <key>frames</key><dict>
          <key>ui/a.png</key><dict><key>frame</key><string>{}</string><key>insets</key><string>{{1,2,3,4}}</string></dict>
          <key>ui/b.png</key><dict><key>frame</key><string>{{{{0,0}},{{8,8}}}}</string></dict>
        </dict>
        <key>metadata</key><dict><key>textureFileName</key><string>{}</string><key>scale</key><integer>2</integer></dict>
      </dict></plist>)",
                       place, picture);
}

class Caches : public Stage {
protected:
    Caches() {
        resources.write("pack/sheet.png", Bitmap({64, 32}, {1, 2, 3, 255}));
        resources.write("pack/sheet.plist", sheet("{{16,8},{32,16}}"));
        // This index is what lets a bare frame name find and load its sheet.
        resources.write("frames.json", R"({"ui/a.png": "pack/sheet.plist", "ui/b.png": "pack/sheet.plist"})");
    }

    Resources resources;
    base::QuietReports quiet;
};

TEST_F(Caches, ANameLoadsItsSheetAndSpritesOfASheetShareADrawCall) {
    const Frame frame = FrameCache::get("res/ui/a.png");
    // The sheet's scale of 2 halves 32 by 16 pixels to 16 by 8 units; the insets are not halved.
    EXPECT_EQ(frame.size, Size(16, 8));
    EXPECT_EQ(frame.insets, (Insets{1, 2, 3, 4}));
    // Texture coordinates count from the top left: 16 / 64 = 0.25, and (8 + 16) / 32 = 0.75.
    EXPECT_EQ(frame.area.left, 0.25f);
    EXPECT_EQ(frame.area.bottom, 0.75f);

    for (int i = 0; i < 50; ++i) scene->emplace<Sprite>(i % 2 ? "ui/a.png" : "ui/b.png")->setPosition(i, i);
    // This sprite lies wholly off the screen and must be culled, which leaves 50 quads and not 51.
    scene->emplace<Sprite>("ui/a.png")->setPosition(-50, 0);
    Renderer renderer;
    director.draw(renderer);
    renderer.finish(1);
    EXPECT_EQ(renderer.drawCalls(), 1);
    EXPECT_EQ(renderer.quads().size(), 50);
}

TEST_F(Caches, AFileKeepsItsTextureThroughUnloadingUntilTheCacheIsReset) {
    auto sprite = std::make_unique<Sprite>("ui/a.png");
    // A weak pointer watches the texture without keeping it alive.
    const std::weak_ptr texture = sprite->frame().texture;
    const auto unload = [] {
        FrameCache::removeSheet("res/pack/sheet.plist");
        TextureCache::releaseUnused();
    };
    unload();
    EXPECT_EQ(FrameCache::get("ui/b.png").texture, texture.lock());
    sprite.reset();
    unload();
    // Even with no sprite left the same texture comes back, so a file is not loaded into a second
    // one.
    EXPECT_EQ(FrameCache::get("ui/b.png").texture, texture.lock());
    FrameCache::reset();
    EXPECT_TRUE(texture.expired());
}

TEST_F(Caches, AMissingOrDamagedImageShowsThePlaceholderAndIsReportedOnce) {
    resources.write("damaged.png", "not a picture");
    // The length is given because the bytes contain zeros, at which a plain string would end.
    resources.write("huge.png", std::string_view("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\1\0\0\0\1\0\0", 24));
    for (const char* name : {"absent.png", "damaged.png", "huge.png", "../res/pack/sheet.png"}) {
        EXPECT_EQ(FrameCache::get(name).name, FrameCache::kPlaceholder);
        // Asking again must not add a second report.
        FrameCache::get(name);
        const auto reports = base::takeReports();
        ASSERT_EQ(reports.size(), 1) << name;
        EXPECT_NE(reports[0].find(name), std::string::npos) << reports[0];
    }
}

TEST_F(Caches, AMalformedSheetIsAnErrorThatNamesAFile) {
    // Broken XML, no frames, an area that reaches to 68 in a picture 64 wide, a coordinate that is
    // not a number, text that is no rectangle, and a missing picture.
    for (const std::string& text : {std::string("<plist><di"), std::string("<plist/>"), sheet("{{60,0},{8,8}}"),
                                    sheet("{{nan,0},{8,8}}"), sheet("8x8"), sheet("{{0,0},{8,8}}", "bad.png")}) {
        resources.write("pack/bad.plist", text);
        base::guarded([] { FrameCache::addSheet("pack/bad.plist"); });
        const auto reports = base::takeReports();
        ASSERT_EQ(reports.size(), 1) << text;
        // The prefix fits both bad.plist and bad.png, since either may be the file at fault.
        EXPECT_NE(reports[0].find("pack/bad."), std::string::npos) << reports[0];
        EXPECT_FALSE(FrameCache::hasSheet("pack/bad.plist"));
    }
}

TEST_F(Caches, AsynchronousLoadsCallBackLaterEvenOnFailureButNotToTheDead) {
    std::string heard;
    Node* leaver = scene->emplace<Node>();
    TextureCache::loadAsync(scene, "pack/sheet.png", [&] { heard += "loaded "; });
    TextureCache::loadAsync(scene, "absent.png", [&] { heard += "failed "; });
    // The first argument owns the callback: once that node is removed, the callback is dropped.
    TextureCache::loadAsync(leaver, "pack/sheet.png", [&] { heard += "dead "; });
    leaver->removeFromParent();
    // Loading is finished here, but callbacks wait for the next step, so callers are never called
    // from within their own request.
    TextureCache::finishLoads();
    EXPECT_EQ(heard, "");

    director.stepFor(0.1f);
    EXPECT_EQ(heard, "loaded failed ");
    EXPECT_EQ(base::takeReports().size(), 1);
    // Emptying the file proves that the pixels come from the cache and not from a second read.
    std::filesystem::resize_file(*files::find("pack/sheet.png"), 0);
    EXPECT_EQ(std::get<Bitmap>(TextureCache::get("pack/sheet.png")->pixels()).at(5, 5), (Pixel{1, 2, 3, 255}));
}

TEST_F(Caches, AnAnimationLoopsAndEndsOnItsLastFrame) {
    auto* sprite = scene->emplace<Sprite>();
    sprite->run(act::animate({{FrameCache::get("ui/a.png"), FrameCache::get("ui/b.png")}, 0.2f, 2}));
    // Starting at 0.1 s puts each sample in the middle of a 0.2 s frame. Two loops of two frames
    // end at 0.8 s, and the fifth sample at 0.9 s shows that the last frame stays.
    director.stepFor(0.1f);
    for (const char* expected : {"ui/a.png", "ui/b.png", "ui/a.png", "ui/b.png", "ui/b.png"}) {
        EXPECT_EQ(sprite->frame().name, expected);
        director.stepFor(0.2f);
    }
    EXPECT_FALSE(sprite->hasActions());
}

}  // namespace
}  // namespace engine
