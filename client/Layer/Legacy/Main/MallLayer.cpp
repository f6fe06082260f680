// The older shop scene.

#include "client/Com/Routes/Legacy.h"
#include "client/Com/Routes/Town.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Older/OlderScenery.h"

namespace salient {

// Puts the recruit shop over the older scenery, each added in that order to a main scene, with a
// back button that leads to the town scene.
std::unique_ptr<Scene> Routes::olderShopScene() {
    auto scene = std::make_unique<MainScene>();
    scene->hand()->useBackBtn();
    scene->backTo(Routes::townScene);
    addOlderScenery(*scene->emplace<Layer>());
    scene->add(Routes::olderRecruitShop());
    scene->isShowButtom(false);
    return scene;
}

}  // namespace salient
