#include "client/Layer/Troop/GrowthSuccess.h"

#include "client/Global/CardRows.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Widget/Popup/CoverLayerManager.h"

namespace salient {

CoverLayerManager* showGrowthSuccess(const CardData& card, std::string title, std::unique_ptr<Node> footer) {
    auto* host = CoverLayerManager::create();
    UpLvSuccess* panel = host->setCurrentBg(std::make_unique<UpLvSuccess>());
    panel->update({}, !footer);
    panel->addImgNode(troopFigure(card.serverData));
    if (footer) panel->addBtnNode(std::move(footer));
    panel->setName(card.fusion().text("jieDuanName"));
    panel->setTitle(std::move(title));
    return host;
}

}  // namespace salient
