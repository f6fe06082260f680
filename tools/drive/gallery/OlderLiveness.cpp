/*
 * Shows the older liveness panel in two ways, as a bare node in an emptied scene and as the full
 * scene that its layer makes for itself and that replaces the running one.
 */
#include "client/Layer/Legacy/Shop/Activity.h"
#include "client/Layer/Legacy/Shop/ActivityLayer.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

const Exhibit firstLiveness{"Activity", "veteran", [](Driver& driver) {
                                driver.showEmptyScene();
                                driver.scene().emplace<Activity>();
                            }};
const Exhibit livenessScene{"ActivityLayer", "veteran",
                            [](Driver&) { Director::get().replaceScene(ActivityLayer::scene()); }};

}  // namespace
}  // namespace drive
