/*
 * Shows the tactical map in many states by opening a named map and playing a short script of
 * cells, drags and turns on it. Most exhibits use one opener, which opens the map, waits for the
 * player's turn and only then runs the script. The tutorial has an opener of its own, which begins
 * the lesson before the map and then follows the guide for a given number of taps, so its exhibits
 * are successive stops along one path.
 */
#include "client/Global/HelpLogic.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "tools/drive/Gallery.h"
#include "tools/drive/MapPlay.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

/// Opens a map, waits for the player's turn, and plays a script on it.
Exhibit::Opener playing(std::string mapID, std::string script, MapPlay::Changes changes = {}) {
    // Captures by copy, because the map's name, the script and the changes have to outlive this
    // call and last until the exhibit is opened.
    return [=](Driver& driver) {
        MapPlay::open(driver, mapID, changes);
        MapPlay::awaitTurn(driver);
        driver.run(script);
    };
}

/// The tutorial's map, and so many taps on what its guide asks for.
Exhibit::Opener guided(int taps) {
    return [=](Driver& driver) {
        // The lesson has to begin before the map opens, so that it is already in force while the
        // map is set up.
        HelpLogic::begin(Lesson::TacticalMap);
        MapPlay::open(driver, "guided");
        driver.expect("HelpLayer");
        // With zero taps the loop is skipped and the exhibit stays at the guide's first
        // appearance.
        for (int tap = 0; tap < taps; ++tap) {
            driver.expect("HelpLayer", 30);
            driver.wait(1);
            // The choice is made afresh for each tap, as the guide alternates between asking for a
            // particular spot and only talking. Without a hand on screen a tap at 480,320 moves it
            // on; with one, the tap goes to the hole.
            driver.run(findTarget("HelpLayer>hand").empty() ? "tap 480,320" : "hole");
        }
    };
}

const Exhibit guide{"MainMapLayer-guide", "rookie", guided(0)};
const Exhibit guideEnemy{"MainMapLayer-enemy", "rookie", guided(4)};
const Exhibit guidePickup{"MainMapLayer-pickup", "rookie", guided(6)};
const Exhibit guideFuel{"MainMapLayer-fuel", "rookie", guided(8), 6};
const Exhibit guideEnd{"MainMapLayer-end", "rookie", guided(12)};
// Opens the map without waiting for the turn, unlike the exhibits made by playing, so it shows
// what happens on the way in.
const Exhibit march{"MinMapUIPanel-march", "veteran", [](Driver& driver) { MapPlay::open(driver, "meadow"); }, 1.65f};
const Exhibit walk{"MinMapUIPanel", "veteran", playing("river", "cell 6 3"), 0.6f};
const Exhibit attack{"MinMapUIPanel-attack", "rookie", playing("meadow", "cell 7 4"), 0.6f};
const Exhibit fight{"MinMapUIPanel-fight", "rookie", playing("guided", "go 6 4"), 1.4f};
const Exhibit rain{"MinMapUIPanel-rain", "rookie", playing("streets", "cell 1 4"), 0.15f};
const Exhibit snow{"MinMapUIPanel-observing", "rookie", playing("pass", "drag 800 300 300 340 0.5")};
const Exhibit fog{"MinMapUIPanel-fog", "rookie", playing("minefield", "cell 5 4 1")};
// The one exhibit here that changes the map's data: oil is set to 2, given as text, before the
// move to cell 4 3.
const Exhibit dry{"MinMapUIPanel-oilBoss", "rookie", playing("guided", "go 4 3", {{"oil", "2"}}), 2.5f};
const Exhibit enemy{"ExpandNpcLayer", "rookie", playing("meadow", "cell 7 4 1")};
const Exhibit shield{"Block", "veteran", playing("depot", "drag 800 300 300 340 0.5")};
// The line break separates two commands, a move and then the end of the turn.
const Exhibit stairs{"Stairs", "veteran", playing("tunnels", "go 6 5\nturn")};
const Exhibit pickups{"PickupWindow", "rookie", [](Driver& driver) {
                          // The empty script leaves just the opening and the wait for the turn.
                          // The opener is called on the spot, so both are done before the state
                          // below is set.
                          playing("meadow", "")(driver);
                          // Set before the press that brings up the window. 5001 is in the list
                          // twice, so the exhibit also covers a repeated item.
                          runState.ThearticlefallsItemIds = {5004, 5001, 5003, 5001, 5002};
                          runState.ThearticlefallsGold = 1260;
                          driver.run("press boxBgSprite");
                      }};

}  // namespace
}  // namespace drive
