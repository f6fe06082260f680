// Script commands and probes for the tutorial.

#include <fmt/format.h>

#include "base/Error.h"
#include "client/Global/HelpLogic.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/HelpLayer.h"
#include "tools/drive/Command.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Probe.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

/// Taps what the guide points at, once the screen has come to rest under it.
void tapHole(Driver& driver, const Args&) {
    driver.wait(1);
    const Rect hole = driver.expect("HelpLayer").as<HelpLayer>()->hole();
    base::require(VisibleRect::getVisibleRect().contains(hole.center()), "the hole lies off the screen");
    const bool points = !findTarget("HelpLayer>hand").empty();  // A talk has no hole to keep clear.
    for (const char* part : {"bubble", "speaker"}) {
        for (const Node* node : findTarget(fmt::format("GuideTalk>{}", part))) {
            base::require(!points || !node->worldBounds().intersects(hole), "the {} covers the hole", part);
        }
    }
    driver.tapAt(hole.center());
}

void reportSteps(Driver& driver, const Args& args) {
    for (int step = 0; step < args.integer(0); ++step) HelpLogic::sendNewMsg();
    driver.step();
}

void followGuides(Driver& driver, const Args& args) {
    for (std::size_t i = 0; i < args.size(); ++i) HelpLogic::sendNewMsg(args.integer(i));
    driver.step();
}

const Command commands[] = {
    {"hole", "", tapHole},
    {"guided", "STEPS", reportSteps},
    {"followed", "GUIDE...", followGuides},
};

const Probe probes[] = {
    {"guide", [](int) { return guideState.HELP_INDEXT; }},
    {"guide.subStep", [](int) { return guideState.HELP_LOCALINDEXT; }},
    {"guide.done", [](int step) { return int{HelpLogic::getHelpIsPass(step)}; }},
};

}  // namespace
}  // namespace drive
