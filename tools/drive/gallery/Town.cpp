/*
 * Shows the town, its side views and its popups, along with a few older widgets. Login already
 * leaves the town on screen, so some openers are empty and the account alone decides what is seen.
 * Others drag, tap or reveal something in that town, while the older shell and the commander heads
 * set up their own surroundings.
 */
#include "client/Global/LevelUp.h"
#include "client/Scene/MainScene.h"
#include "client/Scene/NoticeMarquee.h"
#include "client/Widget/Card/CommanderHead.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ConfWindow.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// The sign of the distance gives the direction, and the drag is centred on the screen. With 600 it
// runs from 300 left of the centre to 300 right of it; with -600 it runs the other way.
void dragTown(Driver& driver, float distance) {
    const Vec2 start = VisibleRect::center() - Vec2{distance / 2, 0};
    driver.expect("NewMainLayer");
    // The layer already exists here; the half second gives it time to come to rest before the drag
    // starts.
    driver.wait(0.5);
    driver.drag(start, start + Vec2{distance, 0}, 0.2);
}

void showOlderShell(Driver&) {
    // The scene is finished through this pointer before it is handed over. After the move the
    // pointer is empty, so any further set-up belongs above replaceScene.
    auto scene = std::make_unique<MainScene>();
    scene->add(Sprite::create({.img = "kit/backdrop.jpg", .pos = VisibleRect::center()}));
    scene->hand()->showNewUI(false);
    Director::get().replaceScene(std::move(scene));
}

void showCommanders(Driver& driver) {
    driver.showEmptyScene();
    // Each pair is a commander and its x position. The two stand 180 to either side of x 480.
    for (const auto& [id, x] : {std::pair{120, 300}, std::pair{105, 660}}) {
        auto* head = driver.scene().emplace<CommanderHead>();
        head->setPosition(Vec2{x, 330});
        head->show(id);
    }
}

// The window is attached to the driver's scene, and the label that forms its content is handed
// over along with the title.
void ask(Driver& driver) {
    ConfWindow::create(
        &driver.scene(),
        {.content = Label::create({.text = "是否使用勋章解锁此指挥官？", .color = COLOR_BROWN}), .title = "解锁"});
}

const Exhibit town{"NewMainLayer", "veteran", [](Driver&) {}};
// Finds the marquee by its tag and only makes it visible, so it relies on the town having added
// one already.
const Exhibit notice{"NewMainLayer-notice", "veteran",
                     [](Driver& driver) { driver.scene().child(NoticeMarquee::kTag)->setVisible(true); }, 4};
const Exhibit coast{"NewMainLayer-left", "veteran", [](Driver& driver) { dragTown(driver, 600); }};
const Exhibit mine{"NewMainLayer-right", "veteran", [](Driver& driver) { dragTown(driver, -600); }};
const Exhibit locked{"NewMainLayer-locked", "rookie", [](Driver&) {}};
// After a second, three taps on the same spot carry the new player's guide forward to the step
// being shown.
const Exhibit lesson{"NewMainLayer-guide", "new", [](Driver& driver) { driver.run("wait 1\nrepeat 3 tap 480,320"); }};
const Exhibit menu{"FunctionBar", "veteran", [](Driver& driver) { driver.tap("btn_function"); }};
// Opens the popup directly with the old and new level, so the veteran's own level does not have to
// change.
const Exhibit levelUp{"LvUpLayer", "veteran", [](Driver&) { PlayerInfo::popLvUpLayer(59, 60); }};
const Exhibit olderShell{"MainScene", "rookie", showOlderShell};
const Exhibit commanders{"CommanderHead", "rookie", showCommanders};
const Exhibit question{"ConfWindow", "", ask};

}  // namespace
}  // namespace drive
