/*
 * Builds the robbery scene around the compose screen and runs the hints that guide a new player
 * through it. `checkHelp` looks for a step that applies, `showLocalHelpLayer` finds the button it
 * points at and shows the hint, and `hideHelpLayer` takes it away and looks again. The current
 * step is shared through `guideState`, which the window of the opponents also reads. The `Routes`
 * functions at the end are the entrances to the scene and to its battles.
 */
#include "client/Layer/Robbery/RobResourceScene.h"

#include "client/Com/Routes/Battle.h"
#include "client/Com/Routes/Robbery.h"
#include "client/Global/HelpLogic.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

constexpr int kRobberyHintZ = 2000;  ///< Above the window of the opponents.
constexpr int kComposeHintZ = 900;

}  // namespace

RobResourceScene::RobResourceScene(const ComposeChoice& choice) {
    setTag(kLayerTag);
    UIScale::setBmgScaleFill(add(Sprite::create({.img = "tongyong/beijingtu_1.jpg", .pos = VisibleRect::center()})));
    compose_ = emplace<ComposeResourceLayer>(choice);
    enableUpdate();
}

/// The hint lies above the window of the opponents, and so above every other.
void RobResourceScene::onUpdate(float /*seconds*/) {
    // Tested on each update, because a window may cover or free the button at any moment. With no
    // target the hint keeps the visibility it has.
    if (localHelp_ && hinted_) localHelp_->setVisible(!isVeiled(*hinted_));
}

std::unique_ptr<Scene> RobResourceScene::scene(const ComposeChoice& choice) {
    auto scene = std::make_unique<NewMainScene>();
    // The hint is looked for after the layer has been added, since it is shown on `parent()`,
    // which does not exist yet inside the constructor.
    scene->backToTown(0);
    scene->emplace<RobResourceScene>(choice)->checkHelp();
    return scene;
}

void RobResourceScene::checkHelp() {
    // The order is the priority: the building's hint comes before the tab's, and the hub's host is
    // asked when neither applies.
    if (showLocalHelpLayer(Cue::RobberyBuilding) || showLocalHelpLayer(Cue::ComposeTab)) return;
    GuideHost::of(parent()).showHelpLayer(parent());
}

bool RobResourceScene::showLocalHelpLayer(Cue cue, Node* target) {
    const int guide = stepOf(cue);
    const std::optional<GuideSubject> subject = HelpLogic::getLocalHelpIsAction(guide);
    if (!subject) {
        // `hideHelpLayer` leads back here through `checkHelp`. It removes the hint first, so the
        // second pass finds none and the calls do not go round in circles.
        if (localHelp_) hideHelpLayer();
        return false;
    }
    // `RobMainLayer` compares this number when a battle is granted, to decide whether the robbery
    // step is to be saved as done.
    guideState.HELP_TROOP_BTNINDEXT = guide;
    guideState.HELP_INDEXT = guide;
    switch (cue) {
        case Cue::RobberyBuilding: target = getHelpLayerButton(kHat); break;
        case Cue::RobberyFragment: target = getHelpLayerButton(kFragment); break;
        // The tabs are numbered from 0 by body part, so slot 2 gives `kWinePot`. For cues not
        // listed here the caller's `target` stays in use.
        case Cue::ComposeTab: target = getHelpLayerButton(kGun + subject->slot); break;
        case Cue::ComposeButton: target = getHelpLayerButton(kCompose); break;
        default: break;
    }
    hinted_ = target;
    // Without a target the hint gets an empty point rather than a null node.
    localHelp_.show({.cue = cue,
                     .point = target ? GuidePoint(target) : GuidePoint(),
                     .parent = parent(),
                     .z = guide == WeakGuide::Robbery ? kRobberyHintZ : kComposeHintZ});
    return true;
}

void RobResourceScene::hideHelpLayer() {
    localHelp_.remove();
    checkHelp();
}

Node* RobResourceScene::getHelpLayerButton(int number) {
    // The numbers run from 0 to 3 for the tabs and go on at 5. A 4, like any other unknown number,
    // gives null.
    switch (number) {
        case kGun:
        case kHat:
        case kWinePot:
        case kWatch: return compose_->tab(number);
        case kFragment: return compose_->firstFragment();
        case kRob: return compose_->lastRobButton();
        case kCompose: return compose_->composeButton();
        default: return nullptr;
    }
}

std::unique_ptr<Scene> Routes::robberyScene(std::optional<int> bodyPart) {
    return RobResourceScene::scene({.bodyPart = bodyPart});
}

std::unique_ptr<Scene> Routes::robberySceneForEquipment(int equipTempID) {
    return RobResourceScene::scene({.equipTempID = equipTempID});
}

std::unique_ptr<Scene> Routes::robberySceneFor(int splitTempID) {
    return RobResourceScene::scene({.splitTempID = splitTempID});
}

std::unique_ptr<Scene> Routes::robberyBattle(const BattleRequest& request, const BattleRequest::Reply& reply) {
    // The battle receives both the fragment id from the reply and the one that was asked for, kept
    // in separate fields.
    return battleScene({.mode = Constant::FightMode::ROBRESOURCE,
                        .isrecord = true,
                        .recordjson = reply.vobj,
                        .robbery = {.randomList = reply.guanKaRandomSnapList,
                                    .splitTempID = reply.splitTempID,
                                    .originSplitTempID = request.splitTempID.value(),
                                    .splitIndex = request.index.value()}});
}

}  // namespace salient
