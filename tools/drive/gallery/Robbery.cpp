// The resource robbery.

#include "client/Com/Routes/Robbery.h"
#include "client/Layer/Robbery/ComposeCard.h"
#include "server/Game/Awards.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// The exhibits below all go through here, so taps and popups that follow start only once the
// expect on ComposeResourceLayer has returned. The scene is moved into the Director, which owns it
// from then on.
void openRobbery(Driver& driver, std::unique_ptr<Scene> scene) {
    Director::get().replaceScene(std::move(scene));
    driver.expect("ComposeResourceLayer");
}

std::function<void(Driver&)> robberyWith(std::vector<const char*> taps) {
    // The list of taps is copied into the opener, which runs after robberyWith has returned. Only
    // the pointers are copied, so each target must be a literal or other text that lasts as long
    // as the exhibit.
    return [=](Driver& driver) {
        openRobbery(driver, Routes::robberyScene(1));
        for (const char* target : taps) driver.tap(target);
    };
}

const Exhibit robberyExhibits[] = {
    {"RobResourceScene", "veteran", [](Driver& driver) { openRobbery(driver, Routes::robberyScene()); }},
    {"RobResourceScene-missing", "veteran",
     [](Driver& driver) { openRobbery(driver, Routes::robberySceneFor(40131)); }},
    {"RobResourceScene-four", "veteran",
     [](Driver& driver) {
         // The grant is made before the scene is created, so the screen is built for a player who
         // already has it. A bar separates the two entries.
         driver.editPlayer([](server::Player& player) { server::grant(player, "1,40242,1|1,40243,1"); });
         openRobbery(driver, Routes::robberySceneForEquipment(30204));
     }},
    {"RobResourceScene-marshal", "veteran",
     [](Driver& driver) {
         driver.editPlayer([](server::Player& player) { server::grant(player, "1,40152,1"); });
         openRobbery(driver, Routes::robberySceneFor(40151));
     }},
    {"RobMainLayer", "veteran", robberyWith({"fragment1"})},
    {"AvoidWar", "veteran", robberyWith({"免战"})},
    {"DuoBaoLog", "veteran", robberyWith({"夺宝日志"})},
    {"ComposeCard", "veteran",
     [](Driver& driver) {
         openRobbery(driver, Routes::robberyScene());
         // The card goes on whichever scene is running, so openRobbery has to come first to make
         // that the robbery scene.
         runningScene().emplace<ComposeCard>(30103);
     }},
};

}  // namespace
}  // namespace drive
