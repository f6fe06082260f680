#include "client/Layer/Task/TaskLesson.h"

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Global/RunState.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

constexpr int kLessonCounters[] = {3, 4, 8, 9};
constexpr int kOverlayZ = 2000;

enum class Cue {
    PointAtClaim,
    EndStep,        ///< The claim has been made; the next step follows at once.
    PointAtReward,  ///< Reports its step early, since the claim cannot be made a second time.
    Skip,
    Talk,
    PointAtClose,
    EndLesson,
};

struct Line {
    int counter;
    int subStepsShown;
    Cue cue;
};
constexpr Line kScript[] = {
    {3, 1, Cue::PointAtClaim}, {3, 2, Cue::EndStep},       {4, 0, Cue::PointAtReward}, {4, 1, Cue::Skip},
    {4, 2, Cue::Talk},         {4, 3, Cue::PointAtClose},  {4, 4, Cue::EndLesson},     {8, 0, Cue::PointAtClaim},
    {8, 1, Cue::EndStep},      {9, 0, Cue::PointAtReward}, {9, 1, Cue::PointAtClose},  {9, 2, Cue::EndLesson},
};

/// From the middle of the screen to the corner of the hole over the reward popup's button.
constexpr Vec2 kRewardButton{-50, -140};

Cue currentCue() {
    const auto line = std::ranges::find_if(
        kScript, [](const Line& line) { return HelpLogic::standsAt(line.counter, line.subStepsShown); });
    return line == std::end(kScript) ? Cue::Talk : line->cue;
}

}  // namespace

void TaskLesson::advance(Node* host) {
    const int counter = runState.HELP_INDEXT;
    if (std::ranges::count(kLessonCounters, counter) == 0) return;
    HelpSlot::SubStep next{
        .step = counter + 1, .subStep = runState.HELP_LOCALINDEXT + 1, .parent = host, .z = kOverlayZ, .onTap = [this] {
            list_.showHelpLayer();
        }};
    switch (currentCue()) {
        case Cue::PointAtClaim: next.point = list_.getHelpLayerButton(kFirstButton); break;
        case Cue::PointAtClose: next.point = list_.getHelpLayerButton(kCloseButton); break;
        case Cue::PointAtReward:
            HelpLayer::save();
            runState.HELP_INDEXT = counter;
            next.point = VisibleRect::center() + kRewardButton;
            break;
        case Cue::Talk: break;
        case Cue::EndStep: HelpLayer::save(); return advance(host);
        case Cue::Skip: ++runState.HELP_LOCALINDEXT; return advance(host);
        case Cue::EndLesson:
            HelpLayer::save();
            help_.remove();
            return GuideHost::scene().showHelpLayer(&runningScene());
    }
    help_.show(std::move(next));
}

}  // namespace salient
