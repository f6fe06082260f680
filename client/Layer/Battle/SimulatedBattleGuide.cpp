// The first battle's part in the tutorial.

#include "client/Global/HelpLogic.h"
#include "client/Layer/Battle/SimulatedBattle.h"

namespace salient {
namespace {

/// The numbers of `getHelpLayerButton`.
enum HelpButton { kGuideUnit = 1, kGuideButton };

constexpr Vec2 kGuideUnitCorner{-50, -10};
constexpr Vec2 kGuideDragBy{120, -120};

}  // namespace

void SimulatedBattle::showHelpLayer(Node* parent, Node* /*target*/) {
    if (!HelpLogic::isOn(Lesson::Deployment)) return;
    // The player has seen this before, in a battle that he left.
    if (!help_ && HelpLogic::getHelpIsPass(Lesson::Deployment)) return HelpLayer::save();
    HelpSlot::SubStep next{.cue = HelpLogic::dueCue(), .parent = parent, .onTap = [this] { showHelpLayer(); }};
    if (next.cue >= Cue::DeploymentDone) {
        HelpLayer::save();
        return help_.remove();
    }
    if (next.cue == Cue::DragUnit) {
        const Node* unit = getHelpLayerButton(kGuideUnit);
        if (!unit) return;
        next.point = unit->worldPosition() + kGuideUnitCorner;
        next.moveBy = kGuideDragBy;
    } else if (next.cue == Cue::StartBattle) {
        next.point = getHelpLayerButton(kGuideButton);
    }
    help_.show(std::move(next));
}

Node* SimulatedBattle::getHelpLayerButton(int number) {
    if (number == kGuideButton) return getStartFightBtn();
    if (number != kGuideUnit) return nullptr;
    if (BattleUnit* unit = getArmyByPos(Slot::s2, Side::Left)) return unit;
    // With that slot empty the tutorial must still go on.
    const auto army = field().half(Side::Left).army();
    return army.empty() ? nullptr : army.front();
}

}  // namespace salient
