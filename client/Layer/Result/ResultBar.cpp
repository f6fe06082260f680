/*
 * Keeps the row of buttons under a result, hidden below the screen until it is told to rise.
 * Whether the bar is visible also serves as its state: hiding clears it, and rising sets it. Each
 * change in which buttons show must be followed by a new arrangement.
 */
#include "client/Layer/Result/ResultBar.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr float kHiddenDepth = 82;
constexpr float kRise = 90;
constexpr float kButtonPitch = 176;

}  // namespace

ResultBar::ResultBar(const ResultActions& actions) {
    add(csh::createNormal("res/ncsui/FightEndBottom.json"));
    hide();
    find<ui::Button>("retryBtn")->onTap(actions.retry);
    find("retryBtn")->setVisible(actions.retry != nullptr);
    find<ui::Button>("returnBtn")->onTap(actions.leave);
    arrange();
}

void ResultBar::hide() {
    // Otherwise a rise that still waits or runs would go on moving the hidden bar.
    stopAllActions();
    setPosition(VisibleRect::bottom() - Vec2{0, kHiddenDepth});
    setVisible(false);
}

void ResultBar::rise(float wait, float seconds, Ease ease) {
    // The move is relative: from 82 below the edge, 90 up ends 8 above it. A second one would lift
    // the bar too far.
    if (isVisible()) return;
    setVisible(true);
    run(act::sequence({act::delay(wait), act::moveBy(seconds, {0, kRise}).eased(ease)}));
}

void ResultBar::offerRobbingAgain(bool isAllowed) {
    auto* retry = find<ui::Button>("retryBtn");
    retry->setText("再抢一次");
    retry->setImage(isAllowed ? "button/btn_01_normal.png" : "button/btn_01_disabled.png");
    retry->setTouchEnabled(isAllowed);
    retry->child<ui::Image>("retrySprite")
        ->setImage(isAllowed ? "icon/zaiqiangyici_caise.png" : "icon/zaiqiangyici_huise.png");
}

void ResultBar::showNextStageLocked() {
    find("lastBtn")->setVisible(true);
    arrange();
}

void ResultBar::arrange() {
    const Node* ground = find("bg");
    std::vector<Node*> buttons = ground->children();
    std::erase_if(buttons, [](const Node* button) { return !button->isVisible(); });
    // Two buttons on a ground 500 wide stand at (500 - 176) / 2 = 162 and at 338. Hidden ones take
    // no room, but any visible child of the ground counts as a button.
    float x = (ground->width() - kButtonPitch * static_cast<float>(buttons.size() - 1)) / 2;
    for (Node* button : buttons) button->setX(std::exchange(x, x + kButtonPitch));
}

}  // namespace salient
