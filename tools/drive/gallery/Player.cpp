/*
 * Shows small notices and marks about the player: the offer to buy stamina, the red point badges,
 * a change of power and the unlocking of features. Apart from the badges, each opener is a single
 * call, either to a static function that brings up its own display or to add a node to the running
 * scene.
 */
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/ShowPowerChange.h"
#include "client/Widget/Popup/OpenLockNode.h"
#include "engine/Render/Sprite.h"
#include "engine/Text/Label.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

const OpenLockNode::Cell kArena{"竞技场", "open_trophy.png"};
const OpenLockNode::Cell kSpeed{"三倍速战斗", "open_speed.png"};

void showBadges(Driver& driver) {
    Vec2 place{280, 320};
    // The marks share one signature, so the loop can go through them as function pointers and
    // treat each button alike.
    for (const auto mark : {ShowRedPoint::LogicRed, ShowRedPoint::LogicYellow, ShowRedPoint::LogicTask}) {
        Node* button = driver.scene().emplace<engine::Sprite>("kit/button_olive.png");
        button->setPosition(place);
        button->emplace<engine::Label>("任务", 22)->setPosition(button->size().center());
        mark(button, true, {124, 52});
        // Moves on by 200 for the next button, which puts the three at x 280, 480 and 680.
        place.x += 200;
    }
}

const Exhibit stamina{"TipsWindow-stamina", "rookie", [](Driver&) { PlayerInfo::buyPower(); }};
const Exhibit badges{"ShowRedPoint", "", showBadges};
const Exhibit rise{"ShowPowerChange-rise", "", [](Driver&) { ShowPowerChange::show(128400, 2350); }};
const Exhibit fall{"ShowPowerChange-fall", "", [](Driver&) { ShowPowerChange::show(3120, -840); }};
const Exhibit oneFeature{"OpenLockNode", "", [](Driver& driver) { driver.scene().emplace<OpenLockNode>(kArena); }};
const Exhibit twoFeatures{"OpenLockNode-two", "",
                          [](Driver& driver) { driver.scene().emplace<OpenLockNode>(kArena, kSpeed); }};

}  // namespace
}  // namespace drive
