/*
 * Lays guide overlays and story talks over a sample screen whose buttons report their presses in a
 * label. Because the overlay writes to the same label, a script can tell whether a tap reached the
 * overlay or a button below it. The guide and story factories return openers that first build the
 * sample screen and then add their layer to the same scene. The StoryCheck exhibit instead gives
 * one of the sample's buttons a new task.
 */
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/HelpLayer.h"
#include "client/Widget/Guide/StoryCheck.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "engine/UI/Button.h"
#include "engine/UI/Layout.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

/// A screen with two buttons, whose label "status" tells a script what was pressed.
Node* openSampleScreen(Driver& driver) {
    // The scene owns the returned screen, so the pointer is good only as long as that scene keeps
    // it.
    driver.showEmptyScene();
    Node* screen = driver.scene().add(ui::loadLayout("res/testui/sample_guided.json"));
    for (const char* name : {"btn_target", "btn_other"}) {
        auto* button = screen->find<ui::Button>(name);
        // Each handler copies its own button pointer, and the button's text is read at the press,
        // not when the handler is set.
        button->onTap([=] { screen->find<engine::Label>("status")->setText("按了" + button->visibleText()); });
    }
    return screen;
}

std::function<void(Driver&)> guide(Cue cue, std::optional<Vec2> moveBy = {}) {
    return [=](Driver& driver) {
        Node* screen = openSampleScreen(driver);
        // The target is looked up inside the sample screen, so that layout must keep a node named
        // btn_target. moveBy stays empty except for the drag, which passes {120, -120}.
        auto* overlay = driver.scene().emplace<HelpLayer>(cue, screen->find("btn_target"), moveBy);
        // Taken from a default SubStep instead of a number, so the overlay follows if that default
        // changes.
        overlay->setZ(HelpSlot::SubStep{}.z);
        overlay->setOnTap([screen] { screen->find<engine::Label>("status")->setText("继续"); }, true);
    };
}

const Exhibit talk{"HelpLayer-talk", "new", guide(Cue::Welcome)};
const Exhibit adjutant{"HelpLayer-adjutant", "new", guide(Cue::Alarm)};
const Exhibit counters{"HelpLayer-counters", "new", guide(Cue::ExplainCounters)};
const Exhibit formation{"HelpLayer-formation", "new", guide(Cue::ExplainRows)};
const Exhibit press{"HelpLayer-press", "new", guide(Cue::FirstFlight)};
const Exhibit ask{"HelpLayer-ask", "new", guide(Cue::SecondFlight)};
const Exhibit gesture{"HelpLayer-drag", "new", guide(Cue::DragUnit, Vec2{120, -120})};
const Exhibit point{"HelpLayer-point", "new", guide(Cue::ExplainFuel)};
const Exhibit hint{"HelpLayer-hint", "rookie", guide(Cue::AdvanceMenu)};
// cueAt is called while this object is constructed, before any exhibit is opened.
const Exhibit advise{"HelpLayer-advise", "rookie", guide(cueAt(WeakGuide::Advance, 4))};

/// Each press of the screen's first button asks for the same moment's talk.
const Exhibit trigger{"StoryCheck", "rookie", [](Driver& driver) {
                          Node* screen = openSampleScreen(driver);
                          // When talk returns true the label is left alone; false leads to the
                          // text saying the talk was already given.
                          screen->find<ui::Button>("btn_target")->onTap([screen] {
                              if (StoryCheck::talk(StoryMoment::StagePassed, 12, *screen->parent())) return;
                              screen->find<engine::Label>("status")->setText("已经讲过了");
                          });
                          driver.tap("btn_target");
                      }};

std::function<void(Driver&)> story(int talkID, int taps) {
    return [=](Driver& driver) {
        openSampleScreen(driver);
        driver.scene().emplace<StoryTalkLayer>(talkID);
        // With 0 taps the first speech stays on screen; with 1 the centre is tapped once, which
        // brings up the player's own side.
        for (int i = 0; i < taps; ++i) driver.tapAt(VisibleRect::center());
    };
}

const Exhibit otherSpeaks{"StoryTalkLayer", "rookie", story(202, 0)};
const Exhibit ownSpeaks{"StoryTalkLayer-own", "rookie", story(202, 1)};

}  // namespace
}  // namespace drive
