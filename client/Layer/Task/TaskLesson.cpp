#include "client/Layer/Task/TaskLesson.h"

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Global/Lookups.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

constexpr int kLessons[] = {Lesson::FirstTask, Lesson::FirstReward, Lesson::SecondTask, Lesson::SecondReward};
constexpr int kOverlayZ = 2000;

enum class Move {
    PointAtClaim,
    EndStep,        ///< The claim has been made; the next step follows at once.
    PointAtReward,  ///< Reports its step early, since the claim cannot be made a second time.
    Skip,
    Talk,
    PointAtClose,
    EndLesson,
};

/// What the list does when `cue` is due. At the lessons' other cues it talks.
struct Turn {
    Cue cue;
    Move move;
};

constexpr Turn kTurns[] = {
    {Cue::FirstClaim, Move::PointAtClaim},      {Cue::FirstTaskDone, Move::EndStep},
    {Cue::FirstReward, Move::PointAtReward},    {Cue::FirstRewardDone, Move::Skip},
    {Cue::FirstCloseTasks, Move::PointAtClose}, {Cue::FirstTasksDone, Move::EndLesson},
    {Cue::SecondClaim, Move::PointAtClaim},     {Cue::SecondTaskDone, Move::EndStep},
    {Cue::SecondReward, Move::PointAtReward},   {Cue::SecondCloseTasks, Move::PointAtClose},
    {Cue::SecondTasksDone, Move::EndLesson},
};

/// From the middle of the screen to the corner of the hole over the reward popup's button.
constexpr Vec2 kRewardButton{-50, -140};

}  // namespace

void TaskLesson::resume() {
    const bool isFirst = HelpLogic::isOn(Lesson::FirstTask);
    if ((!isFirst && !HelpLogic::isOn(Lesson::SecondTask)) || Tool::getTaskReward()) return;
    HelpLayer::save();
    HelpLogic::reportEarly();
    HelpLogic::goOnWith(isFirst ? Cue::ExplainArtillery : Cue::SecondCloseTasks);
    list_.showHelpLayer();
}

void TaskLesson::advance(Node* host) {
    if (std::ranges::none_of(kLessons, HelpLogic::isOn)) return;
    const auto goOn = [this] { list_.showHelpLayer(); };
    HelpSlot::SubStep next{.cue = HelpLogic::dueCue(), .parent = host, .z = kOverlayZ, .onTap = goOn};
    const Turn* turn = HelpLogic::findDue(kTurns);
    switch (turn ? turn->move : Move::Talk) {
        case Move::PointAtClaim: next.point = list_.getHelpLayerButton(kFirstButton); break;
        case Move::PointAtClose: next.point = list_.getHelpLayerButton(kCloseButton); break;
        case Move::PointAtReward:
            HelpLogic::reportEarly();
            next.point = VisibleRect::center() + kRewardButton;
            break;
        case Move::Talk: break;
        case Move::EndStep: HelpLayer::save(); return advance(host);
        case Move::Skip: HelpLogic::passOver(); return advance(host);
        case Move::EndLesson:
            HelpLayer::save();
            help_.remove();
            return GuideHost::scene().showHelpLayer(&runningScene());
    }
    help_.show(std::move(next));
}

}  // namespace salient
