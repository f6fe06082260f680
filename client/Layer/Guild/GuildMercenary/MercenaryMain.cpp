/*
 * Switches the camp between its two tabs by replacing the content node under bg/bg. A tab is built
 * anew whenever it is chosen, so it keeps no state from an earlier visit.
 */
#include "client/Layer/Guild/GuildMercenary/MercenaryMain.h"

#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr int kOwnUnits = 1;
constexpr int kGuildsUnits = 2;

}  // namespace

void MercenaryMain::open() {
    auto panel = std::make_unique<MercenaryMain>();
    MercenaryMain* camp = panel.get();
    // The constructor puts no tab in place; this callback does, through reloadData(). The Ref is
    // tested because the camp may be gone by then.
    CoverLayerManager::create()->setCurrentBg(std::move(panel), [camp = Ref(camp)] {
        if (camp) camp->reloadData();
    });
}

MercenaryMain::MercenaryMain() : GuildPanel("res/ncsui/vwk_legion_mercenary.json") {
    panel()->find<ui::Button>("btn_player")->onTap([this] { resetRight(kOwnUnits); });
    panel()->find<ui::Button>("btn_all")->onTap([this] { resetRight(kGuildsUnits); });
    panel()->find("Image_14_0")->setVisible(false);
}

void MercenaryMain::resetRight(int tab) {
    panel()->find("Image_14")->setVisible(tab == kOwnUnits);
    panel()->find("Image_14_0")->setVisible(tab == kGuildsUnits);
    Node* content = panel()->find("bg/bg");
    content->removeAllChildren();
    tab == kOwnUnits ? static_cast<void>(content->emplace<MercenaryPlayer>())
                     : static_cast<void>(content->emplace<MercenaryAll>());
}

}  // namespace salient
