/*
 * Shows who won an arena battle and what merit it brought. The constructor fills in the names and
 * the merit, then starts an animation, whose "show" event fades in the details, reveals the back
 * button and notes the history of a win. Leaving therefore depends on that event.
 */
#include "client/Layer/Result/JingJiChangEndLayer.h"

#include "client/Global/BattleOptions.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Color kArenaVeil{0, 0, 0, 180};
constexpr Vec2 kAnimationPlace{300, 265};
constexpr float kNameFadeSeconds = 0.3f;

// The sign and the unit are added here; the number is cut out of the reward text in the first row
// of the table.
std::string meritText(bool isWin) {
    const Row* settings = DataManager::getTempData("PaiWeiSaiTemp").at(0);
    return fmt::format("+{}功勋", Tool::splitGoods1(settings->text(isWin ? "winReward" : "failReward")).num);
}

}  // namespace

std::unique_ptr<Node> Routes::arenaResult(ArenaEndArgs args) {
    return std::make_unique<JingJiChangEndLayer>(args);
}

JingJiChangEndLayer::JingJiChangEndLayer(const ArenaEndArgs& args) : Veil(kArenaVeil) {
    const bool isWin = args.isWin == FightOutcome::Won;
    Node* panel = add(csh::create("res/ncsui/JingJiChang_jiesuan.json"))->find("panel");
    find<engine::Label>("lab_nickname1")->setText(isWin ? args.name1 : args.name2);
    find<engine::Label>("lab_nickname2")->setText(isWin ? args.name2 : args.name1);
    // Who has been attacked gets none.
    const bool wasAttacked = args.name2 == PlayerInfo::state.player.name;
    // The merit follows name1, which stands in the first label after a win and in the second after
    // a loss.
    if (!wasAttacked) find<engine::Label>(isWin ? "lab_num1" : "lab_num2")->setText(meritText(isWin));
    find<ui::Button>("btn_back")->onTap([this] {
        if (beginClosing()) Director::get().popScene();
    });

    auto* animation = panel->add(std::make_unique<SkeletonPlayer>("res/ui_animation/jingjichangjiesuan.json"), -1);
    animation->setPosition(kAnimationPlace);
    // The history is copied into the handler, because `args` is gone by the time the event comes.
    // A missing history becomes an empty text, which is not noted.
    animation->addEventHandler("show", [this, isWin, history = args.history.value_or("")] {
        showInfo();
        if (isWin && !history.empty()) PlayerInfo::noteArenaHistory(history);
    });
    // Played last, when the handler for its event is in place.
    animation->Play("appear");
}

void JingJiChangEndLayer::onEnter() {
    Tool::setInitGameSpeed();
}

void JingJiChangEndLayer::showInfo() {
    find("info")->run(act::fadeIn(kNameFadeSeconds));
    // Only now, so that the player cannot leave before his new rank is noted.
    find("btn_back")->setVisible(true);
}

}  // namespace salient
