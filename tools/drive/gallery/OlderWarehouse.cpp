/*
 * Shows the older warehouse in an emptied scene, once as it opens and once after paging to its far
 * end, where the locked slots are.
 */
#include "client/Layer/Legacy/Warehouse/WarehousMain.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

void openOlderWarehouse(Driver& driver) {
    driver.showEmptyScene();
    driver.scene().emplace<WarehousMain>();
}

const Exhibit olderWarehouse{"WarehousMain", "veteran", openOlderWarehouse};
const Exhibit lockedSlots{"WarehousMain-locked", "veteran", [](Driver& driver) {
                              openOlderWarehouse(driver);
                              // Page 1 to page 8 makes eight drags, each 400 to the left. The
                              // pause after each lets the page come to rest before the next drag
                              // starts.
                              for (int page = 1; page < 9; ++page) {
                                  driver.drag({600, 300}, {200, 300}, 0.2);
                                  driver.wait(0.5);
                              }
                          }};

}  // namespace
}  // namespace drive
