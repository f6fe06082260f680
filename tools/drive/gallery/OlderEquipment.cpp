// The older popup of a piece of equipment, and its panels.

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/OlderPanel.h"
#include "server/Game/Items.h"
#include "server/Game/Player.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// Serves both to make the rifle and to find it in the bag again, so the two steps cannot drift
// apart.
constexpr int kShownRifle = 11004;

/// A rifle that has been worked on before lies in the bag.
std::function<void(Driver&)> rifleWith(std::vector<const char*> taps = {}) {
    // Copies taps into the opener, which runs long after rifleWith has returned. Only the pointers
    // are copied, so callers must pass strings that live on, as the literals in the table below
    // do.
    return [=](Driver& driver) {
        driver.editPlayer([](server::Player& player) {
            GoodsSnap rifle = server::makeItem(kShownRifle);
            rifle.level = 12;
            rifle.dyProperty = "2|60#2,40,3|1,70,2|15,0.05,5|3,9,1";
            // Stored on the server's side of the player, which is why the edit has to be finished
            // before the client's bag is read.
            server::storeItem(player, rifle);
        });
        // Takes the first bag entry of that number. Both accesses are checked: at(0) throws when
        // there is no entry and value() when the entry is empty.
        const GoodsSnap piece = PlayerInfo::getBagItem(kShownRifle).at(0).snap.value();
        OlderPanel::openInWindow(Routes::olderEquipmentPopup(VisibleRect::center(), piece));
        driver.expect("EquipmentFull");
        // Runs in the order given, as a later target may exist only after an earlier tap:
        // btn_check[2] is looked for once btn_gaizao has been tapped.
        for (const char* target : taps) driver.tap(target);
    };
}

/// What the first card of the line-up has in its hands.
void openWornPiece(Driver& driver) {
    // The path leads from the first formation entry to its card and on to the card's first
    // equipment slot. It throws if the formation is empty or the slot holds nothing, so the player
    // must field an equipped card there.
    const Id soldierID = PlayerInfo::state.formationGridSnapList.at(0).soldierID;
    const GoodsSnap piece = PlayerInfo::findCard(soldierID)->soldierEquipslotList.at(0).snap.value();
    OlderPanel::openInWindow(Routes::olderEquipmentPopup(VisibleRect::center(), piece));
    driver.expect("EquipmentFull");
    driver.tap("btn_shengxing");
}

// The calls to rifleWith run during static initialisation but only build openers; no player is
// edited until an exhibit is opened.
const Exhibit olderEquipment[] = {{"EquipmentFull", "veteran", rifleWith()},
                                  {"EquipmentFull-early", "rookie", rifleWith()},
                                  {"EquipmentChange", "veteran", rifleWith({"btn_gaizao", "btn_check[2]"})},
                                  {"EquipmentChange-preview", "veteran", rifleWith({"btn_gaizao", "btn_look"})},
                                  {"EquipmentRise", "veteran", rifleWith({"btn_shengxing"})},
                                  {"EquipmentRise-worn", "veteran", openWornPiece},
                                  {"EquipmentRiseLv", "veteran", rifleWith({"btn_shengji"})}};

}  // namespace
}  // namespace drive
