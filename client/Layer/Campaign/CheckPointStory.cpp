// The stage map's stories, its offer of the next chapter, and its part in the tutorial.

#include <algorithm>

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/LineUp.h"
#include "client/Global/CheckPointTool.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Campaign/CheckPoint.h"
#include "client/Layer/Campaign/StageIcon.h"
#include "client/Widget/TipsWindow.h"

namespace salient {
namespace {

constexpr float kTalkDelay = 0.5f;
constexpr float kReturnTalkDelay = 1;
constexpr float kPromptDelay = 0.5f;

/// The numbers of `getHelpLayerButton`.
enum HelpButton { kNowhere, kFirstStage, kSecondStage, kTankCard, kFightButton };

/// What the map does when the tutorial's counters stand at `step` and `subStep`.
struct Lesson {
    int step;
    int subStep;
    HelpButton button = kNowhere;
    bool endsStep = false;
};

constexpr Lesson kLessons[] = {
    {0, 7, kFirstStage},
    {0, 8},
    {0, 9, kTankCard},
    {0, 10, kFightButton},
    {0, 11, kNowhere, true},
    {6, 2},
    {6, 3},
    {6, 4, kSecondStage},
    {6, 5, kFightButton},
    {6, 6, kNowhere, true},
};

}  // namespace

void CheckPoint::showTalk(const CheckPointArgs& args) {
    if (args.chapter) {
        delay(kTalkDelay,
              [this] { tellAndListen(StoryMoment::ChapterOpened, CheckPointTool::getChapterID(bigID_, chapterID_)); });
    }
    if (!isReturn_) return;
    delay(kReturnTalkDelay, [this] {
        const int lastWon = CheckPointTool::getNormalLastPassMapID();
        if (!CheckPointTool::checkPass(lastWon)) return afterTalk();
        tellAndListen(StoryMoment::StagePassed, lastWon);
    });
}

void CheckPoint::tellAndListen(StoryMoment moment, int conditionID) {
    StoryCheck::talk(moment, conditionID, *parent());
    talkListener_.cancel();
    talkListener_ = EventHelper::addListener(this, Constant::Event::NET_TALK_OVER, [this] {
        // A later talk, such as a task's, must not repeat an offer that the player has declined.
        talkListener_.cancel();
        afterTalk();
    });
}

void CheckPoint::afterTalk() {
    if (isReturn_) delay(kPromptDelay, [this] { getSaveGuanKaID(); });
}

void CheckPoint::getSaveGuanKaID() {
    if (!CheckPointTool::isLastPass(oldMapID_)) return;
    const auto goOn = [next = oldMapID_ + 1] { Director::get().replaceScene(scene({.stageID = next})); };
    TipsWindow::create({.msg = "战役已经结束了,你要直接下到下一个战役去么?",
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = goOn});
}

void CheckPoint::closeEvent(int stageID, MarkerKind kind) {
    afterTalk();
    delay(kTalkDelay, [this, stageID] { StoryCheck::talk(StoryMoment::EventClosed, stageID, *parent()); });
    stopOf(stageID).icon->removeMarker(kind);
    if (GuanKaSnap* record = PlayerInfo::findGuanka(stageID)) record->*flagOf(kind) = 0;
}

Node* CheckPoint::getHelpLayerButton(int number) {
    switch (number) {
        case kFirstStage: return stops_.at(0).place.get();
        case kSecondStage: return stops_.at(1).place.get();
        case kTankCard: return Routes::troopSelectionCell(Occupation::Tank);
        case kFightButton: return Routes::troopSelectionButton();
        default: return nullptr;
    }
}

void CheckPoint::showHelpLayer(Node* scene, Node*) {
    const auto* lesson =
        std::ranges::find_if(kLessons, [](const Lesson& row) { return HelpLogic::standsAt(row.step, row.subStep); });
    if (lesson == std::end(kLessons)) return;
    if (lesson->endsStep) {
        HelpLayer::save();
        return help_.remove();
    }

    const Node* control = getHelpLayerButton(lesson->button);
    if (lesson->button != kNowhere && !control) return;
    help_.show({.step = lesson->step + 1,
                .subStep = lesson->subStep + 1,
                .point = control ? GuidePoint(control) : GuidePoint(),
                .parent = scene ? scene : parent(),
                .onTap = [this] { showHelpLayer(); }});
}

}  // namespace salient
