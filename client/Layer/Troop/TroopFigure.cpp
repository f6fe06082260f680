/*
 * Builds the running figure of a troop and swaps it into an area. The figure lies under a fixed
 * tag, by which the next call finds the one to keep or replace.
 */
#include "client/Layer/Troop/TroopFigure.h"

#include "common/Protocol/Soldier.h"

namespace salient {
namespace {

constexpr double kScale = 0.68;
constexpr int kFigureTag = 10;

}  // namespace

std::unique_ptr<Role> troopFigure(const SoldierSnap& card) {
    RoleArgs args = RoleArgs::ofCard(card);
    args.extraFightScale = kScale;
    auto figure = std::make_unique<Role>(args);
    figure->Run();
    figure->HideUI();
    figure->showLampstand();
    return figure;
}

void showTroopFigure(Node& area, const SoldierSnap& card, Vec2 place) {
    const RoleArgs args = RoleArgs::ofCard(card);
    const auto* shown = area.tryChild<Role>(kFigureTag);
    // Only the id and the stage decide; other changes to the card leave the figure as it is.
    if (shown && shown->args().id == args.id && shown->args().jieduan == args.jieduan) return;
    area.removeChild(kFigureTag);
    area.add(troopFigure(card), {}, kFigureTag)->setPosition(place);
}

}  // namespace salient
