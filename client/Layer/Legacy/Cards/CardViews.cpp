/*
 * Gives the older card windows two shared pieces: a unit standing in a frame, and a result panel
 * over a cover.
 */
#include "client/Layer/Legacy/Cards/CardViews.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"

namespace salient::CardViews {
namespace {

constexpr float kUnitScale = 0.62f;
constexpr float kGroundY = 14;
constexpr float kTurnSeconds = 1.5f;
constexpr float kTurnDegrees = 100;

}  // namespace

// Empties `place` completely, so anything else put there is lost and pointers to an earlier unit
// no longer hold.
UIRole* showUnit(Node& place, const SoldierSnap& card) {
    place.removeAllChildren();
    auto* unit = place.emplace<UIRole>(card);
    unit->setScale(kUnitScale);
    unit->setPosition(place.width() / 2, kGroundY);
    return unit;
}

// The layout must have an `Image_43`, which is the part that turns. The panel belongs to the cover
// and goes with it on the tap, so the caller should fill it at once and not keep it.
Node* showResult(Node& host, int z, std::string_view layout) {
    auto* veil = host.add(std::make_unique<CoverLayer>(), z);
    veil->setTap([veil](Vec2) { veil->removeFromParent(); });
    Node* panel = veil->add(csh::createNormal(layout));
    panel->setPosition(VisibleRect::center());
    panel->find("Image_43")->run(act::forever(act::rotateBy(kTurnSeconds, kTurnDegrees)));
    return panel;
}

}  // namespace salient::CardViews
