/*
 * Opens the equipment windows, the warehouse and the sale dialogs, all listed in one array at the
 * end. Most openers come from small factories: the array calls these while it is being built, and
 * the lambdas they return do the work when an exhibit is opened. Dialogs that need no route are
 * put directly on an empty scene. Taps run in the order given, so each may rely on what the one
 * before it opened.
 */
#include "client/Com/Routes/Equipment.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Popup/Sale.h"
#include "client/Widget/Popup/Sale2.h"
#include "common/Data/DataManager.h"
#include "tools/drive/Gallery.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

/// Shows what a card wears on a body part, or the chooser for it, and taps on.
std::function<void(Driver&)> slotOf(const char* troopAndPart, const char* tab = nullptr) {
    // The capture is by copy because the lambda outlives this call. Only the pointers are copied,
    // though, so both arguments must stay valid, as string literals do. slotOf("433 0",
    // "btn_upgrade") runs "slot 433 0" and then taps the button; without a tab the tap is skipped.
    return [=](Driver& driver) {
        driver.showEmptyScene();
        driver.run(std::string("slot ") + troopAndPart);
        if (tab) driver.tap(tab);
    };
}

// Needs a current leader, whose ID is read when the exhibit is opened and not when the array is
// built.
void chooseForCommander(Driver& driver) {
    driver.showEmptyScene();
    Routes::openTakeOnEquipment({.leaderID = PlayerInfo::state.currentLeader->leaderID});
}

void openWarehouse(Driver&) {
    Director::get().replaceScene(Routes::warehouseScene());
}

/// The warehouse without the sale that greets the player, and with more tapped.
std::function<void(Driver&)> inWarehouse(std::vector<const char*> taps) {
    // The wait comes before the search, so that a sale which opens a little after the scene is
    // still found. If none is there, closing is skipped and the taps follow after the second wait.
    return [=](Driver& driver) {
        openWarehouse(driver);
        driver.wait(1);
        if (!findTarget("QuickSale").empty()) driver.tap("QuickSale>btn_close");
        driver.wait(0.7);
        for (const char* target : taps) driver.tap(target);
    };
}

std::function<void(Driver&)> browse(ComposePage page, std::vector<const char*> taps = {}) {
    // Prepares no scene of its own, so the page opens over whatever is running. With no taps it
    // stays as the route opened it.
    return [=](Driver& driver) {
        Routes::openEquipCreate(page, nullptr);
        for (const char* target : taps) driver.tap(target);
    };
}

void sellInOldStyle(Driver& driver) {
    driver.showEmptyScene();
    // The player must hold goods 8001 and the goods table must have a row for them; the dialog's
    // numbers come from both.
    const BagGoodsSnap place = PlayerInfo::getBagItem(8001).at(0);
    const Row& row = *DataManager::getGoodsData(8001);
    auto* dialog = runningScene().add(std::make_unique<Sale>(SaleItem{.soldierID = 8001,
                                                                      .slotNum = place.slotIndex,
                                                                      .num = place.count,
                                                                      .saleValue = row.integer("saleValue"),
                                                                      .name = row.text("name"),
                                                                      .img = "itemico_s/" + row.text("img"),
                                                                      .starLv = row.integer("goodsQuality")}),
                                      OverlayZ::kPopup);
    // The view is brought to full scale from here, and the close tap is hooked up here too; the
    // other two dialogs are simply emplaced.
    dialog->view()->run(act::scaleTo(0.2f, 1));
    // The scene took ownership in add, so the captured pointer is a plain reference and removal
    // from the parent is what closes the dialog.
    dialog->setOnCloseTap(Owner::none(), [dialog] { dialog->removeFromParent(); });
}

// The amounts are literals, so unlike the old style this reads nothing from the bag.
void sellInNewStyle(Driver& driver) {
    driver.showEmptyScene();
    runningScene().emplace<Sale2>(SaleArgs{.title = "出售", .id = 8002, .totalNum = 10, .prise = 250});
}

void donate(Driver& driver) {
    driver.showEmptyScene();
    runningScene().emplace<Sale1>(SaleArgs{.title = "捐献", .labType = "获得军团贡献"});
}

// QuickSale uses openWarehouse directly to keep the greeting sale on screen, while WarehouseLayer
// goes through inWarehouse with no taps to have it closed.
const Exhibit exhibits[] = {
    {"TakeOnEquipment", "veteran", slotOf("220 0")},
    {"TakeOnEquipment-empty", "rookie", slotOf("461 1")},
    {"TakeOnEquipment-commander", "veteran", chooseForCommander},
    {"Equipment", "veteran", slotOf("132 0")},
    {"Equipment-advance", "veteran", slotOf("433 0", "btn_upgrade")},
    {"QuickSale", "veteran", openWarehouse},
    {"WarehouseLayer", "veteran", inWarehouse({})},
    {"WarehouseLayer-materials", "veteran", inWarehouse({"TabBar>btn_4"})},
    {"UseExpGoodsLayer", "veteran", inWarehouse({"TabBar>btn_3", "btn_use"})},
    {"EquipCreate", "veteran", browse(ComposePage::Troop)},
    {"EquipCreate-commander", "veteran", browse(ComposePage::Commander)},
    {"EquipFusion", "veteran", browse(ComposePage::Troop, {"btn_compose"})},
    {"EquipFusion-ways", "veteran", browse(ComposePage::Troop, {"btn_compose", "Panel_1[2]"})},
    {"Sale", "veteran", sellInOldStyle},
    {"Sale2", "veteran", sellInNewStyle},
    {"Sale1", "veteran", donate},
};

}  // namespace
}  // namespace drive
