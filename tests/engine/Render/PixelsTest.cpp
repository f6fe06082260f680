/*
 * Draws small scenes offscreen and compares single pixels with the colours they should have. A
 * test builds nodes from plain blocks, calls shoot to capture the picture, and reads it with at in
 * scene coordinates, where y grows upwards. The picture does not follow later changes, so every
 * change to the scene needs another shoot before it can be checked. Some tests drive a Renderer
 * themselves to count draw calls, which needs finish first.
 */
#include "engine/Host/Offscreen.h"
#include "engine/Render/ClippingNode.h"
#include "engine/Render/ColorLayer.h"
#include "engine/Render/DrawNode.h"
#include "engine/Render/Scenery.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/Label.h"
#include "engine/TileMap/TileMap.h"
#include "tests/engine/Resources.h"
#include "tests/engine/Stage.h"

namespace engine {
namespace {

constexpr Pixel kBlack{0, 0, 0, 255}, kWhite{255, 255, 255, 255};
constexpr Pixel kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255};
constexpr PixelSize kScreen{960, 640};

Frame frameOf(Bitmap bitmap) {
    auto texture = std::make_shared<Texture>(std::move(bitmap));
    // Without smoothing, a bitmap of one or two pixels stretches into areas with sharp edges and
    // exact colours.
    texture->setFilter(Texture::Filter::Nearest);
    return Frame::whole(texture);
}

class Pixels : public Stage {
protected:
    static Sprite* addBlock(Node& parent, Pixel color, Rect rect) {
        auto* sprite = parent.emplace<Sprite>(frameOf(Bitmap({1, 1}, color)));
        sprite->setSize(rect.size);
        // A sprite is placed by its centre, whereas addClip below places a clip by its lower left
        // corner.
        sprite->setPosition(rect.center());
        return sprite;
    }

    static ClippingNode* addClip(Node& parent, Rect rect) {
        auto* clip = parent.emplace<ClippingNode>(rect.size);
        clip->setPosition(rect.origin);
        return clip;
    }

    // Large enough to cover the whole screen from any parent used here, so that only clips limit
    // what is seen.
    static void flood(Node& parent, Pixel color) { addBlock(parent, color, {-2000, -2000, 4000, 4000}); }

    void shoot() { picture = Offscreen::capture(director, kScreen); }
    // Bitmap rows count from the top: y = 5 in the scene is row 634 of 640.
    Pixel at(int x, int y) const { return picture.at(x, kScreen.height - 1 - y); }

    Bitmap picture;
};

TEST_F(Pixels, BlendsAndOrdersByGlobalZ) {
    // Added first and therefore drawn below the flood, were it not for its global Z.
    addBlock(*scene, kGreen, {0, 0, 10, 10})->setGlobalZ(1);
    flood(*scene, kRed);
    addBlock(*scene, kBlue, {10, 0, 10, 10})->setBlend(Blend::Additive);
    addBlock(*scene, kBlue, {20, 0, 10, 10})->setOpacity(51);
    addBlock(*scene, kWhite, {30, 0, 10, 10})->setColor({0, 100, 0});
    shoot();
    EXPECT_EQ(at(5, 5), kGreen);
    EXPECT_EQ(at(15, 5), (Pixel{255, 0, 255, 255}));
    // An opacity of 51 is a fifth: 255 * 0.8 = 204 of the red stays and 51 of blue is added.
    EXPECT_EQ(at(25, 5), (Pixel{204, 0, 51, 255}));
    EXPECT_EQ(at(35, 5), (Pixel{0, 100, 0, 255}));
}

TEST_F(Pixels, ThinLinesKeepTheirWeightWhereverAShrunkPictureLies) {
    // One line in every few texels, shown at as many texels to the pixel: each pixel should see one line.
    for (const int shrink : {3, 4}) {
        Bitmap stripes({20 * shrink, 20 * shrink}, kBlack);
        for (int y = 0; y < stripes.size().height; ++y) {
            for (int x = 0; x < stripes.size().width; x += shrink) stripes.at(x, y) = kWhite;
        }
        // This texture keeps its default filter, unlike those of frameOf, because the smoothing is
        // what is being tested.
        auto* sprite = scene->emplace<Sprite>(Frame::whole(std::make_shared<Texture>(std::move(stripes))));
        sprite->setScale(1.0f / shrink);
        for (const float shift : {0.0f, 0.13f, 0.25f, 0.42f, 0.58f}) {
            sprite->setPosition({100 + shift, 100});
            shoot();
            EXPECT_NEAR(at(100, 100).r, 255 / shrink, 64) << shrink << " at " << shift;
            // For a shrink of 4 the expected 63 less the tolerance of 64 would admit 0, so a line
            // that vanishes needs its own check.
            EXPECT_GT(at(100, 100).r, 0) << shrink << " at " << shift;
        }
    }
}

TEST_F(Pixels, SceneryFollowsScrollingAndChangesOfItsChildren) {
    auto* scenery = scene->emplace<Scenery>();
    addBlock(*scenery, kRed, {0, 0, 10, 10});
    // Far beyond the screen's width of 960, so it is out of sight until the scenery scrolls.
    Sprite* far = addBlock(*scenery, kGreen, {5000, 0, 10, 10});
    shoot();
    EXPECT_EQ(at(5, 5), kRed);

    scenery->setX(-5000);
    shoot();
    EXPECT_EQ(at(5, 5), kGreen);

    // The lower Z puts blue behind green, though it was added later; it shows only where green
    // ends.
    addBlock(*scenery, kBlue, {5000, 0, 20, 10})->setZ(-1);
    shoot();
    EXPECT_EQ(at(5, 5), kGreen);
    EXPECT_EQ(at(15, 5), kBlue);

    // One child goes and another comes, so the number of children is the same as before. Comparing
    // counts alone would miss the change.
    far->removeFromParent();
    addBlock(*scenery, kWhite, {5010, 0, 10, 10});
    shoot();
    EXPECT_EQ(at(5, 5), kBlue);
    EXPECT_EQ(at(15, 5), kWhite);
}

TEST_F(Pixels, OneDrawCallShowsEightTextures) {
    const auto shade = [](int i) { return Pixel{static_cast<std::uint8_t>(20 * i + 10), 0, 0, 255}; };
    // Each block has a texture of its own. Eight fit in one draw call, so the ninth forces a
    // second.
    for (int i = 0; i < 9; ++i) addBlock(*scene, shade(i), {10 * i, 0, 10, 10});
    Renderer renderer;
    director.draw(renderer);
    renderer.finish();
    EXPECT_EQ(renderer.drawCalls(), 2);

    picture = Offscreen::capture(renderer, kScreen);
    for (int i = 0; i < 9; ++i) EXPECT_EQ(at(10 * i + 5, 5), shade(i)) << i;
}

TEST_F(Pixels, MoreQuadsThanOneDrawCallHoldsAreAllShown) {
    Renderer renderer;
    // The loop runs to the limit inclusive, one quad more than a batch holds. Quads of one pixel
    // fill the rows from left to right, and the last one is checked below.
    for (std::uint32_t i = 0; i <= Renderer::kMaxBatchQuads; ++i) renderer.fill({}, Rect{i % 960, i / 960, 1, 1});
    renderer.finish();
    picture = Offscreen::capture(renderer, kScreen);
    EXPECT_EQ(at(Renderer::kMaxBatchQuads % 960, Renderer::kMaxBatchQuads / 960), kWhite);
}

TEST_F(Pixels, RectangleClipsNestAlsoMirroredAndTurned) {
    ClippingNode* outer = addClip(*scene, {100, 100, 100, 100});
    flood(*outer, kRed);
    ClippingNode* mirrored = addClip(*outer, {20, 50, 100, 100});
    // Mirrored about its left edge at x = 120, the clip covers 20 to 120. Within the outer clip
    // only 100 to 120 across and 150 to 200 up remain.
    mirrored->setScaleX(-1);
    flood(*mirrored, kGreen);
    ClippingNode* diamond = addClip(*scene, {400, 400, 100, 100});
    diamond->setRotation(45);
    flood(*diamond, kBlue);
    addBlock(*scene, kWhite, {0, 0, 10, 10});
    shoot();

    EXPECT_EQ(at(100, 100), kRed);
    EXPECT_EQ(at(199, 199), kRed);
    EXPECT_EQ(at(200, 199), kBlack);
    EXPECT_EQ(at(110, 160), kGreen);
    EXPECT_EQ(at(99, 160), kBlack);
    EXPECT_EQ(at(110, 200), kBlack);
    EXPECT_EQ(at(470, 400), kBlue);
    // This point lies in the diamond's bounding box and in the square before its turn, but not in
    // the diamond, so a clip by an upright rectangle would show blue here.
    EXPECT_EQ(at(410, 450), kBlack);
    // Drawn after both clips, so they must have been lifted again.
    EXPECT_EQ(at(5, 5), kWhite);
}

TEST_F(Pixels, SiblingPolygonsEachKeepTheirOwnHalfAndCanBeRedrawn) {
    const auto addHalf = [&](Pixel color, std::vector<Vec2> corners) {
        auto* half = scene->emplace<ClippingNode>();
        flood(*half, color);
        // The clip owns the stencil; the returned pointer is valid only as long as the clip keeps
        // it.
        auto* stencil = half->setStencil(std::make_unique<DrawNode>());
        stencil->addPolygon(std::move(corners));
        return stencil;
    };
    addHalf(kRed, {{0, 0}, {400, 0}, {560, 640}, {0, 640}});
    DrawNode* right = addHalf(kBlue, {{400, 0}, {960, 0}, {960, 640}, {560, 640}});
    shoot();
    EXPECT_EQ(at(480, 600), kRed);
    EXPECT_EQ(at(480, 40), kBlue);
    // The shared edge crosses this row at about x = 480. Each pixel there must belong to one half
    // or the other.
    for (int x = 400; x < 560; ++x) EXPECT_NE(at(x, 321), kBlack) << "a crack at " << x;

    right->clear();
    shoot();
    // An empty stencil lets nothing through; it does not switch the clipping off.
    EXPECT_EQ(at(480, 40), kBlack);
}

TEST_F(Pixels, AnInvertedStencilCutsItsOpaquePartsOutWithinOtherClips) {
    Bitmap stripes({2, 1}, kWhite);
    // An alpha of 200 is about 0.78, below the threshold of 0.9, so this half of the stencil cuts
    // nothing out.
    stripes.at(1, 0) = {200, 200, 200, 200};

    auto* triangle = scene->emplace<ClippingNode>();
    triangle->setStencil(std::make_unique<DrawNode>())->addPolygon({{0, 0}, {600, 0}, {0, 600}});
    auto* veil = triangle->emplace<ClippingNode>();
    auto* hole =
        veil->setStencil(std::make_unique<Sprite>(frameOf(stripes)), {.inverted = true, .alphaThreshold = 0.9f});
    hole->setPosition(200, 200);
    // Two pixels by one become 100 by 50 around (200, 200). The opaque half, from 150 to 200, is
    // the hole.
    hole->setScale(50);
    // Global Z draws this layer after the green block, so green stays visible only if the layer
    // still obeys both clips when drawn out of turn.
    veil->emplace<ColorLayer>(Color{255, 0, 0})->setGlobalZ(5);
    addBlock(*triangle, kGreen, {160, 180, 10, 10});
    shoot();

    EXPECT_EQ(at(180, 200), kBlack);
    EXPECT_EQ(at(165, 185), kGreen);
    EXPECT_EQ(at(220, 200), kRed);
    EXPECT_EQ(at(50, 50), kRed);
    EXPECT_EQ(at(500, 500), kBlack);
}

TEST_F(Pixels, NineSlicesKeepTheirBordersAndShrinkThemToFit) {
    Bitmap art({6, 6}, kGreen);
    for (int i = 0; i < 6; ++i) {
        art.at(0, i) = art.at(1, i) = kRed;
        art.at(i, 0) = kBlue;
    }
    Frame frame = frameOf(art);
    frame.insets = Insets{.left = 2, .top = 1, .right = 2};
    // The second rectangle is 2 wide, but the side borders need 2 + 2. Each shrinks to 1, which
    // gives one red column and one green.
    for (const Rect rect : {Rect{0, 0, 100, 50}, Rect{200, 0, 2, 50}}) {
        auto* sliced = scene->emplace<NineSlice>("", rect.size);
        sliced->setFrame(frame);
        sliced->setPosition(rect.center());
    }
    shoot();
    EXPECT_EQ(at(1, 20), kRed);
    EXPECT_EQ(at(2, 20), kGreen);
    // Row 0 of the bitmap is its top, so the blue border appears at the upper edge, y = 49.
    EXPECT_EQ(at(50, 49), kBlue);
    EXPECT_EQ(at(50, 48), kGreen);
    EXPECT_EQ(at(200, 20), kRed);
    EXPECT_EQ(at(201, 20), kGreen);
    EXPECT_EQ(at(202, 20), kBlack);
}

TEST_F(Pixels, TilesTurnAsTheirFlagsSayAlsoOffTheirLayer) {
    // A white tile whose upper right quarter is red.
    Bitmap tile({20, 20}, kWhite);
    for (int i = 0; i < 100; ++i) tile.at(10 + i % 10, i / 10) = kRed;
    const Resources resources;
    resources.write("tile.png", tile);
    // Plain; mirrored sideways; upside down; about the diagonal; the diagonal, then sideways.
    resources.write("turned.tmx", R"(<map orientation="orthogonal" width="5" height="1" tilewidth="20" tileheight="20">
        <tileset firstgid="1" tilewidth="20" tileheight="20"><image source="tile.png" width="20" height="20"/></tileset>
        <layer name="floor" width="5" height="1">
        <data encoding="csv">1,2147483649,1073741825,536870913,2684354561</data></layer></map>)");
    // One point in the red quarter of each 20 unit tile. The diagonal flip swaps x and y and takes
    // the upper right quarter to the lower left, (65, 5); mirroring that sideways gives the lower
    // right, (95, 5).
    constexpr std::pair<int, int> kRedQuarters[] = {{15, 15}, {25, 15}, {55, 5}, {65, 5}, {95, 5}};

    auto* map = scene->emplace<TileMap>("turned.tmx");
    for (const bool taken : {false, true}) {
        // In the second round each tile leaves its layer and becomes a child of the map. It must
        // look the same in the same place.
        for (int column = 0; taken && column < 5; ++column) map->add(map->layer("floor")->takeTile(column, 0));
        shoot();
        for (const auto& [x, y] : kRedQuarters) EXPECT_EQ(at(x, y), kRed) << x << (taken ? " taken" : "");
    }
}

TEST_F(Pixels, AHiddenPictureStaysOnTheCardUntilNewerOnesNeedTheRoom) {
    const Resources resources;
    resources.write("dot.png", Bitmap({8, 8}, kRed));
    auto* dot = scene->emplace<Sprite>("dot.png");
    shoot();
    // From here on green shows that the file was read again.
    resources.write("dot.png", Bitmap({8, 8}, kGreen));
    // Two pictures of 64 by 64 leave room for the dot, which stays red. Two of 4096 by 4096 push
    // it out, and it comes back green from the file.
    for (const auto& [side, expected] : {std::pair{64, kRed}, std::pair{4096, kGreen}}) {
        dot->setVisible(false);
        // A frame drawn without the dot makes its texture one that is not in use.
        shoot();
        for (int copy = 0; copy < 2; ++copy) scene->emplace<Sprite>(frameOf(Bitmap({side, side})));
        shoot();
        dot->setVisible(true);
        shoot();
        EXPECT_EQ(at(1, 1), expected);
    }
}

TEST_F(Pixels, TextFillsItsBoxAndItsOutlineLiesEvenlyAroundIt) {
    auto* label = scene->emplace<Label>("", 40);
    label->setPosition(300.3f, 200.6f);
    label->setOutline({255, 0, 0}, 3);
    const auto inked = [&](Pixel color) {
        std::optional<Rect> box;
        for (int x = 200; x < 400; ++x) {
            for (int y = 150; y < 250; ++y) {
                // Only pixels of exactly this colour count. Blended edges are left out, which is
                // why the comparisons below allow a difference of one pixel.
                if (at(x, y) == color) box = box.value_or(Rect{x, y, 1, 1}).united({x, y, 1, 1});
            }
        }
        return box.value_or(Rect{});
    };
    // The second text adds its glyphs to a page that is on the card already.
    for (const char* text : {"田田", "国国"}) {
        label->setText(text);
        shoot();
        const Rect letters = inked(kWhite);
        const Rect outline = inked(kRed);
        // Uniting the bounds with the letters must not enlarge them, which means that no letter
        // sticks out of the label.
        EXPECT_EQ(label->bounds().united(letters).size, label->bounds().size);
        EXPECT_GT(letters.size.width, 65);
        EXPECT_LT((letters.center() - outline.center()).length(), 1);
        // An outline of 3 on both sides adds 6 to the width.
        EXPECT_NEAR(outline.size.width - letters.size.width, 6, 1);
    }
}

}  // namespace
}  // namespace engine
