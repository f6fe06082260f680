/*
 * Shows the formation strip in four modes on one scene, and the troop selection screen for several
 * purposes. The strips are placed by hand and fed with lists from the client, the server and a
 * literal. The selection goes through its route, where the mode alone tells the cases apart.
 */
#include "client/Com/Routes/LineUp.h"

#include "client/Global/Formation.h"
#include "client/Widget/Card/FormationControlThree.h"
#include "client/Widget/Geometry.h"
#include "server/Game/OtherPlayers.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using Mode = FormationControlThree::Mode;

constexpr int kMapStage = 1;
constexpr int kBossStage = 4;

FormationControlThree* addStrip(Driver& driver, Mode mode, int row) {
    auto* strip = driver.scene().emplace<FormationControlThree>(mode);
    // Rows are 135 apart and start below zero: row 0 lies at y -27, row 1 at 108, row 2 at 243 and
    // row 3 at 378.
    UIScale::place(strip, {UIScale::posCenter.x, static_cast<float>(row) * 135 - 27});
    return strip;
}

void openSelection(std::optional<int> mode) {
    Routes::openTroopSelection(Owner::none(), {.mode = mode});
}

const Exhibit strips{
    "FormationControlThree", "rookie", [](Driver& driver) {
        driver.showEmptyScene();
        addStrip(driver, Mode::Town, 0);
        // Needs at least two entries in the working list, and the next line at least one other
        // player on the server.
        addStrip(driver, Mode::TroopScreen, 1)->setCurrent(Formation::workingList().at(1));
        addStrip(driver, Mode::OtherPlayer, 2)->updateList(server::otherPlayers().front().formationWithCards());
        addStrip(driver, Mode::Computer, 3)->updateList(std::vector{501100, 0, 552120, 521080});
    }};

const Exhibit forAMap{"ReadyFigthLayer", "veteran", [](Driver&) { openSelection(kMapStage); }};
const Exhibit toSave{"ReadyFigthLayer-save", "rookie", [](Driver&) { openSelection(TroopSelectionArgs::kSaveOnly); }};
const Exhibit forABoss{"ReadyFigthLayer-boss", "rookie", [](Driver&) { openSelection(kBossStage); }};
// The taps depend on each other: the later targets are looked for only after the earlier taps have
// been made.
const Exhibit hiring{"ReadyFigthLayer-mercenaries", "rookie", [](Driver& driver) {
                         openSelection(kBossStage);
                         driver.tap("TroopCell[1]");
                         driver.tap("Button_3_3");
                         driver.tap("YongBingCard[2]");
                     }};

}  // namespace
}  // namespace drive
