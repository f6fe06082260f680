/*
 * Has the back button of the running scene's top bar load the town; the scene must hold a HeadBar.
 */
#include "client/Layer/Legacy/Troop/TownBack.h"

#include "client/Com/Routes/Bars.h"
#include "client/Com/Routes/Town.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {

void leadBackToTown() {
    auto* bar = runningScene().child<HeadBar>(HeadBar::kTag);
    bar->useBackBtn();
    bar->backBtn()->onTap([] { Loading::goTo(Routes::townScene); });
}

}  // namespace salient
