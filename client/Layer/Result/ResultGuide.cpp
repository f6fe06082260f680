#include "client/Layer/Result/ResultGuide.h"

#include "client/Global/HelpLogic.h"

namespace salient {
namespace {

using Control = ResultGuide::Control;

enum class Report {
    No,
    /// The step is saved as soon as it is won, so that it is not fought again, but goes on being shown.
    Early,
    Final,
};

/// What the result screen points at when `cue` is due.
struct Turn {
    Cue cue;
    Control control;
    Report report = Report::No;
};

constexpr Turn kTurns[] = {
    {Cue::VictoryContinue, Control::Continue, Report::Early},
    {Cue::VictoryArmy, Control::Continue},
    {Cue::VictoryLuckyCard, Control::LuckyCard},
    {Cue::VictoryReturn, Control::Return},
    {Cue::VictoryDone, Control::None, Report::Final},
    {Cue::MapContinue, Control::Continue, Report::Early},
    {Cue::MapArmy, Control::Continue},
    {Cue::MapLuckyCard, Control::LuckyCard},
    {Cue::MapReturn, Control::Return},
    {Cue::MapDone, Control::None, Report::Final},
    {Cue::RobberyLuckyCard, Control::LuckyCard},
    {Cue::RobberyReturn, Control::Return},
};

}  // namespace

void ResultGuide::showHelpLayer() {
    const Turn* turn = HelpLogic::findDue(kTurns);
    if (turn && turn->report == Report::Early) HelpLogic::reportEarly();
    if (turn && turn->report == Report::Final) HelpLayer::save();
    if (!turn || turn->control == Control::None) return help_.remove();

    const Node* control = find_(turn->control);
    if (!control) {
        HelpLogic::passOver();
        return showHelpLayer();
    }
    help_.show({.cue = turn->cue, .point = control, .parent = &screen_, .onTap = [this] { showHelpLayer(); }});
}

void ResultGuide::begin() {
    // The map may be won before its lesson comes to the result.
    if (HelpLogic::dueCue() < Cue::MapContinue) HelpLogic::passMapLesson();
    if (const Turn* turn = HelpLogic::findDue(kTurns); turn && turn->report == Report::Early) showHelpLayer();
}

void ResultGuide::setVisible(bool visible) {
    if (help_) help_->setVisible(visible);
}

}  // namespace salient
