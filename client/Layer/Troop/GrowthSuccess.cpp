/*
 * Builds the success panel inside a new host and returns the host, so that callers can add to it.
 * The star variant starts from the common panel and puts a row of stars on it.
 */
#include "client/Layer/Troop/GrowthSuccess.h"

#include "client/Global/CardRows.h"
#include "client/Layer/Troop/TroopFigure.h"
#include "client/Widget/Bar/NewStarBar.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr Vec2 kNewStars{0, -38};
constexpr int kNewStarsZ = 10;

}  // namespace

CoverLayerManager* showGrowthSuccess(const CardData& card, std::string title, std::unique_ptr<Node> footer) {
    auto* host = CoverLayerManager::create();
    UpLvSuccess* panel = host->setCurrentBg(std::make_unique<UpLvSuccess>());
    // Reads footer before it is moved into the panel, after which it would be null.
    panel->update({}, !footer);
    panel->addImgNode(troopFigure(card.serverData));
    if (footer) panel->addBtnNode(std::move(footer));
    panel->setName(card.fusion().text("jieDuanName"));
    panel->setTitle(std::move(title));
    return host;
}

CoverLayerManager* showStarSuccess(const CardData& card) {
    CoverLayerManager* host = showGrowthSuccess(card, "提升成功");
    // The cast holds because showGrowthSuccess() has just set an UpLvSuccess as the host's
    // background.
    auto* panel = host->bg()->as<UpLvSuccess>();
    auto* stars = panel->bg()->add(std::make_unique<NewStarBar>(NewStarBar::Family::Large), kNewStarsZ);
    stars->setPosition(panel->pinjie_name()->position() + kNewStars);
    stars->updateStar(card.serverData.star);
    return host;
}

}  // namespace salient
