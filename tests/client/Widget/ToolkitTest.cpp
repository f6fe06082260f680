/*
 * Checks how widgets fit the screen, how trees, rich text and announcements are built from their
 * descriptions, and how running widgets and sound behave over time. The table tests turn each
 * result into a short text or number and compare it with the expected one. The Toolkit tests run
 * the whole game through the Screen fixture: the driver advances time and input, and callbacks add
 * words to `heard`, whose order shows what ran and when.
 */
#include "client/Com/SoundEffects.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/BaseRichText.h"
#include "client/Widget/Marquee.h"
#include "client/Widget/Pointer.h"
#include "client/Widget/UIUtils.h"
#include "client/Widget/csh.h"
#include "tests/client/Widget/Screen.h"
#include "tests/engine/Resources.h"

namespace salient {
namespace {

using Toolkit = Screen;

TEST(Geometry, FitsPanelsAndBackgroundsToEachShapeOfScreen) {
    // The design area is 960 by 640. A screen of 1280 by 720 magnifies it by 4/3 and shows 540
    // units of its height, from 50 to 590. One of 1024 by 768 magnifies it by 1.2 and shows 853.33
    // units of width, from 53.33 to 906.67. The panel scale of 8/9 is 853.33 / 960 there, and 480
    // / 540 on the last screen.
    const struct {
        Size screen;
        Vec2 topLeft;
        float panelScale;
        float fill;  ///< of a background of 900 by 500
        Vec2 squeezedCorner;
    } cases[] = {
        {{960, 640}, {0, 640}, 1, 960 / 900.f, {960, 640}},
        {{1280, 720}, {0, 590}, 1, 960 / 900.f, {960, 590}},
        {{1024, 768}, {53.33, 640}, 8 / 9.f, 640 / 500.f, {906.67, 640}},
        {{1000, 500}, {0, 560}, 8 / 9.f, 960 / 900.f, {960, 560}},
    };
    for (const auto& [screen, topLeft, panelScale, fill, squeezedCorner] : cases) {
        SCOPED_TRACE(screen.width);
        // The helpers below are not given a screen, so this director has to stay alive until the
        // case is done.
        const Director director({960, 640}, screen);
        Node node;
        UIScale::place(&node, {0, 540});
        EXPECT_LT((node.position() - topLeft).length(), 0.01);
        EXPECT_FLOAT_EQ(node.scaleX(), panelScale);
        EXPECT_FLOAT_EQ(UIScale::setBmgScaleFill(&node, Size{900, 500}), fill);
        EXPECT_EQ(UIScale::setBmgScaleFill(&node, Size{1136, 640}), 1);
        EXPECT_LT((VisibleRect::getNewPosition({960, 640}) - squeezedCorner).length(), 0.01);

        const auto layer = csh::create("res/ncsui/CoomonInfo.json");
        const Rect root = layer->child(csh::kRootTag)->worldBounds();
        EXPECT_LT((root.at(Anchor::TopLeft) - topLeft).length(), 0.01);
        EXPECT_LT((root.center() - Vec2{480, 320}).length(), 0.01);
    }
}

TEST_F(Toolkit, ATreeHoldsItsWidgetsByNameAndNestsByTag) {
    const auto tree = UIUtils::create({
        .sprite = {{.img = "kit/coin.png", .size = Size{99, 99}, .name = "coin"}},
        .button = {{.name = "plain", .child = UIUtils::Desc{.Label = {{.text = "内", .name = "inner"}}}},
                   {.title = {"宽"}, .sizep = Size{1.5, -0.2}, .isTouch = false, .name = "wide"}},
    });
    // The size of 99 asked for in the description does not take effect on this sprite.
    EXPECT_EQ(tree->child("coin")->width(), 30);
    EXPECT_EQ(tree->child("plain")->child(ChildTree::kTag)->child("inner")->visibleText(), "内");

    auto* wide = tree->child<ui::Button>("wide");
    // The shares 1.5 and -0.2 come out as 1 and 0, which gives the full width of 960 and no
    // height.
    EXPECT_EQ(wide->size(), Size(960, 0));
    // Buttons are tagged in the order they are listed, one apart.
    EXPECT_EQ(wide->tag(), tree->child("plain")->tag() + 1);
    EXPECT_FLOAT_EQ(wide->caption().fontSize(), 43 / 2.6f);
    EXPECT_FALSE(wide->isTouchEnabled());
}

TEST_F(Toolkit, RichTextColoursItsValuesKindByKind) {
    // Tags take the values in turn, whatever their colour. With "a<red>b" and "1|2|3" the tag
    // takes 1, the 2 follows the last piece in white and the 3 is dropped. A tag left without a
    // value shows nothing.
    const struct {
        const char* text;
        const char* values;
        const char* expected;
    } cases[] = {
        {"a<red>b<red>c", "1|2", "a[1]b[2]c"}, {"a<yellow>b<red>c", "1|2", "a[1]b(2)c"}, {"<red>a", "1", "a[1]"},
        {"a<red>b", "1|2|3", "a[1]b2"},        {"a<red>b<red>c", "1", "a[1]bc"},         {"<red>", "", ""},
    };
    BaseRichText rich("", "");
    for (const auto& [text, values, expected] : cases) {
        // One object serves all cases, so setString has to replace the earlier spans and not add
        // to them.
        rich.setString(text, values);
        std::string shown;
        for (const auto& [piece, color] : rich.spans()) {
            // An empty span is invisible on screen; spelling it would put a stray "[]" into the
            // result.
            if (piece.empty()) continue;
            shown += color == COLOR_WHITE ? piece : color == Color(255, 0, 0) ? "[" + piece + "]" : "(" + piece + ")";
        }
        EXPECT_EQ(shown, expected);
    }
}

TEST(Announcements, PutEachValueAfterItsPiece) {
    // "&&" cuts the text and a value follows each piece, even an empty one. "&&A" with x, y and z
    // gives an empty piece, x, A and y; the z has no piece left and is dropped. Missing values
    // leave the pieces standing alone.
    const struct {
        const char* text;
        std::vector<std::string> values;
        const char* expected;
    } cases[] = {
        {"A&&B", {"x", "y"}, "A[x]B[y]"},
        {"A&&B", {"x"}, "A[x]B"},
        {"&&A", {"x", "y", "z"}, "[x]A[y]"},
        {"A&&&&B", {}, "AB"},
        {"A", {"x"}, "A[x]"},
    };
    for (const auto& [text, values, expected] : cases) {
        std::string shown;
        for (const auto& [type, piece] : Marquee::compose(text, values)) {
            shown += type == MarqueeSegment::Type::Value ? "[" + piece + "]" : piece;
        }
        EXPECT_EQ(shown, expected);
    }
}

TEST_F(Toolkit, TheMarqueeSpacesItsItemsAndStopsForGoodOffStage) {
    auto* marquee = driver.scene().emplace<Marquee>();
    // The band is the first child and stays for good, so the items start at index 1 and a child
    // count of 1 means that no item is left.
    const Node* band = marquee->children().front();
    marquee->comboInsertNew("一二三四五六七八");
    marquee->comboInsertNew("九");
    marquee->run();
    driver.wait(3);
    const auto items = marquee->children();
    ASSERT_EQ(items.size(), 3);
    // The expected gap is 48 give or take 19, so anything from 29 to 67 passes.
    EXPECT_NEAR(items[2]->x() - items[1]->bounds().right(), 32 + 16, 16 + 3);
    EXPECT_EQ(band->opacity(), 150);
    driver.waitUntil([&] { return marquee->childCount() == 1; }, "the items to leave");
    EXPECT_EQ(band->opacity(), 0);

    // Pushing a scene and popping it takes the marquee off stage and back. An item inserted after
    // that must not appear, so the band is still alone a second later.
    Director::get().pushScene(std::make_unique<Scene>());
    driver.step();
    Director::get().popScene();
    marquee->comboInsertNew("十");
    driver.wait(1);
    EXPECT_EQ(marquee->childCount(), 1);
}

TEST_F(Toolkit, TheRippleFollowsTapsOnButtonsButNotDrags) {
    auto* ripple = driver.scene().add(Pointer::getPointerLayer())->children().front()->as<Pointer>();
    driver.scene().add(Button::create({.pos = {100, 100}}), OverlayZ::kToast)->onTap(says("tap"));
    // Moving 9 units still counts as a tap: the button fires and the ripple lands where the finger
    // was lifted. The 10 units of the next gesture make it a drag, which leaves the ripple where
    // it was.
    driver.drag({100, 100}, {109, 100}, 0.1);
    driver.drag({300, 300}, {300, 310}, 0.1);
    EXPECT_EQ(ripple->position(), Vec2(109, 100));
    EXPECT_EQ(heard, "tap ");
}

TEST_F(Toolkit, TheBackFormNeitherUnhidesTheTopBarNorKeepsAnOldAction) {
    driver.login("veteran");
    driver.showEmptyScene();
    auto* layer = driver.scene().emplace<BaseLayer>();
    layer->showBack(says("first"));
    layer->hideHeadBar();
    // The second call has to swap the action without showing the bar that was hidden in between.
    layer->showBack(says("second"));
    EXPECT_FALSE(layer->child(BaseLayer::kHeadBarTag)->isVisible());
    // The bar is shown again before the tap; a single "second " then proves that the first action
    // is gone and not merely joined.
    layer->showHeadBar();
    driver.tap("backBtn");
    EXPECT_EQ(heard, "second ");
}

TEST_F(Toolkit, MusicAskedForWhileOffPlaysOnceSwitchedOn) {
    // The rest of the test counts on both switches being on at the start.
    EXPECT_TRUE(se::isMusicOpen() && se::IsSoundOpen());
    se::PlayMusic(se::sounds::bmg_dl, true);
    se::setMusicOpen(false);
    // The call fails while music is off, yet its track is remembered in place of the earlier one
    // and starts with the switch.
    EXPECT_FALSE(se::PlayMusic("res/sound/menu_bgm.mp3", true));
    EXPECT_FALSE(se::isMusicPlaying());
    se::setMusicOpen(true);
    EXPECT_EQ(engine::audio::currentMusic(), "res/sound/menu_bgm.mp3");
}

TEST_F(Toolkit, ASkeletonPlayerKeepsAWaitingCallbackAndObeysTheSoundSwitch) {
    const engine::Resources resources;
    resources.write("sound/bang.mp3", "");
    // The animation lasts 0.5 seconds and sends two "sound" events: an empty one at 0.1, which
    // adds nothing to `heard`, and "bang" at 0.2, which names the effect file.
    resources.write("gun.json", R"({"bones": [], "slots": [], "images": [], "animations": {"fire":
        {"duration": 0.5, "tracks": [], "events": [[0.1, "sound", ""], [0.2, "sound", "bang"]]}}})");
    auto* gun = driver.scene().emplace<SkeletonPlayer>("gun.json");
    gun->addEventHandler("sound", [&](const std::string& text) { heard += text; });

    se::setSoundOpen(false);
    // The second callback takes the place of the first. The third call brings none, so "!" goes on
    // waiting while the animation now loops.
    gun->Play("fire", false, says("replaced"));
    gun->Play("fire", false, says("!"));
    gun->Play("fire", true);
    // The first round sends "bang" at 0.2 and runs "!" at its end at 0.5, with the sound still
    // off.
    driver.wait(0.55);
    EXPECT_NE(engine::audio::lastEffect(), "res/sound/bang.mp3");
    se::setSoundOpen(true);
    // This wait reaches 1.05 seconds. The second round sends "bang" at 0.7, now audible, and its
    // end at 1.0 adds nothing, as the callback runs once.
    driver.wait(0.5);
    EXPECT_EQ(engine::audio::lastEffect(), "res/sound/bang.mp3");
    EXPECT_EQ(heard, "bang! bang");
}

}  // namespace
}  // namespace salient
