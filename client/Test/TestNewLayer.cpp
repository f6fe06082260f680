/*
 * Both layers get the board from one helper, so they ask for the same picture under different
 * conditions. The first scene brings the sheet along, and the end of a touch replaces it with a
 * second scene that names no sheets.
 */
#include "client/Test/TestNewLayer.h"

#include "base/Log.h"
#include "client/Test/TestNewScene.h"
#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr const char* kBoard = "zhihuiguanzhuye/muban.png";
constexpr float kBoardDelay = 1;
constexpr float kButtonDrop = 200;

std::unique_ptr<engine::Sprite> makeBoard() {
    return Sprite::create({.img = kBoard, .pos = VisibleRect::center(), .name = "muban"});
}

void openSecond() {
    auto scene = std::make_unique<TestNewSceneTwo>();
    scene->emplace<TestNewLayerTwo>();
    Director::get().replaceScene(std::move(scene));
}

}  // namespace

std::unique_ptr<Scene> TestNewLayer::scene() {
    // The scene loads its sheet on construction, so it has to exist before the layer, whose
    // constructor already asks for the board.
    auto scene = std::make_unique<TestNewScene>(std::vector<std::string>{"res/package/zhihuiguan_1.plist"});
    scene->emplace<TestNewLayer>();
    return scene;
}

TestNewLayer::TestNewLayer() {
    add(makeBoard());
    listenToTouches({.swallow = true, .ended = [](const Touch&) { openSecond(); }});
}

TestNewLayerTwo::TestNewLayerTwo() {
    add(Sprite::create({.img = "button/btn_01_normal.png", .pos = VisibleRect::center() - Vec2{0, kButtonDrop}}));
    listenToTouches({.swallow = true, .ended = [](const Touch&) { base::log("touched"); }});
}

void TestNewLayerTwo::onEnter() {
    // The wait gives the first scene time to exit and drop its sheet before the board is requested
    // again.
    delay(kBoardDelay, [this] { add(makeBoard()); });
}

}  // namespace salient
