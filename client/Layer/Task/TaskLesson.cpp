/*
 * Walks the player through the tutorial steps on the task list. Each tap on the guide calls
 * advance() again, which reads the due cue afresh and points at the matching button, so the
 * progress is kept in HelpLogic and not here. end() takes the guide down and hands over to the
 * scene's own.
 */
#include "client/Layer/Task/TaskLesson.h"

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Global/Lookups.h"
#include "client/Layer/Task/NewTaskLayer.h"

namespace salient {
namespace {

constexpr int kClaimLessons[] = {Lesson::FirstTask, Lesson::SecondTask};
constexpr int kRewardLessons[] = {Lesson::FirstReward, Lesson::SecondReward};
constexpr int kOverlayZ = 2000;

bool isToClaim() {
    return std::ranges::any_of(kClaimLessons, HelpLogic::isOn);
}

bool isInLesson() {
    return isToClaim() || std::ranges::any_of(kRewardLessons, HelpLogic::isOn);
}

}  // namespace

void TaskLesson::resume() {
    if (isToClaim() && !Tool::getTaskReward()) advance();
}

void TaskLesson::advance(const Node* reward) {
    if (!isInLesson() || !GuideHost::stageOf(list_)) return;
    // With or without being asked to, the player has claimed it.
    if (isToClaim() && (reward || !Tool::getTaskReward())) HelpLayer::save();

    const Node* control = nullptr;
    switch (HelpLogic::dueCue()) {
        case Cue::FirstClaim:
        case Cue::SecondClaim: control = list_.getHelpLayerButton(kFirstButton); break;
        case Cue::FirstReward:
        case Cue::SecondReward:
            // A claim cannot be made a second time.
            HelpLogic::reportEarly();
            // Without a reward button, as when resume() or a tap leads here, there is nothing to
            // point at: the case falls through, the cue is passed over and advance() runs again on
            // whatever is due then.
            control = reward;
            if (control) break;
            [[fallthrough]];
        case Cue::FirstRewardDone: HelpLogic::passOver(); return advance();
        case Cue::FirstCloseTasks:
        case Cue::SecondCloseTasks: control = list_.getHelpLayerButton(kCloseButton); break;
        default: break;
    }
    help_.show({.cue = HelpLogic::dueCue(),
                .point = control ? GuidePoint(control) : GuidePoint(),
                .parent = list_.parent(),
                .z = kOverlayZ,
                .onTap = [this] { advance(); }});
}

void TaskLesson::end() {
    if (!isInLesson()) return;
    help_.remove();
    // With the reward claimed the lesson is over.
    HelpLogic::resumeLessons(GuidePage::Hub);
    GuideHost::scene().showHelpLayer(&runningScene());
}

}  // namespace salient
