#include "client/Layer/Result/ResultGuide.h"

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Global/RunState.h"

namespace salient {
namespace {

using Control = ResultGuide::Control;

constexpr int kFirstBattle = 2;
constexpr int kFirstMap = 7;

enum class Report {
    No,
    /// The step is saved as soon as it is won, so that it is not fought again, but goes on being shown.
    Early,
    Final,
};

/// What follows when the tutorial's counters stand at `guide` and `shown`.
struct Hint {
    int guide;
    int shown;
    Control control;
    Report report = Report::No;
};

constexpr Hint kHints[] = {
    {kFirstBattle, 0, Control::Continue, Report::Early},
    {kFirstBattle, 1, Control::Continue},
    {kFirstBattle, 2, Control::LuckyCard},
    {kFirstBattle, 3, Control::Return},
    {kFirstBattle, 4, Control::None, Report::Final},
    {kFirstMap, 13, Control::Continue, Report::Early},
    {kFirstMap, 14, Control::Continue},
    {kFirstMap, 15, Control::LuckyCard},
    {kFirstMap, 16, Control::Return},
    {kFirstMap, 17, Control::None, Report::Final},
    {WeakGuide::Robbery, 4, Control::LuckyCard},
    {WeakGuide::Robbery, 5, Control::Return},
};

const Hint* nextHint() {
    const Hint* hint =
        std::ranges::find_if(kHints, [](const Hint& each) { return HelpLogic::standsAt(each.guide, each.shown); });
    return hint == std::end(kHints) ? nullptr : hint;
}

}  // namespace

void ResultGuide::showHelpLayer() {
    const Hint* hint = nextHint();
    if (hint && hint->report != Report::No) HelpLayer::save();
    if (!hint || hint->control == Control::None) return help_.remove();
    runState.HELP_INDEXT = hint->guide;

    const int subStep = hint->shown + 1;
    const Node* control = find_(hint->control);
    if (!control) {
        runState.HELP_LOCALINDEXT = subStep;
        return showHelpLayer();
    }
    help_.show({.step = hint->guide == WeakGuide::Robbery ? hint->guide : hint->guide + 1,
                .subStep = subStep,
                .point = control,
                .parent = &screen_,
                .onTap = [this] { showHelpLayer(); }});
}

void ResultGuide::begin() {
    if (const Hint* hint = nextHint(); hint && hint->report == Report::Early) showHelpLayer();
}

void ResultGuide::setVisible(bool visible) {
    if (help_) help_->setVisible(visible);
}

}  // namespace salient
