// The stage map's stories, and the offer of the next chapter that follows them.

#include "client/Com/EventHelper.h"
#include "client/Global/CheckPointTool.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Campaign/CheckPoint.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Popup/TipsWindow.h"

namespace salient {
namespace {

constexpr float kTalkDelay = 0.5f;
constexpr float kReturnTalkDelay = 1;
constexpr float kPromptDelay = 0.5f;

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
    // The player may have left for another screen, which is fading in.
    if (!CheckPointTool::isLastPass(oldMapID_) || &runningScene() != parent()) return;
    const auto goOn = [next = oldMapID_ + 1] { Director::get().replaceScene(scene({.stageID = next})); };
    // The list of finished tasks comes first, since a chapter's last one brings a troop, and so does any other message.
    const bool isMade = !IS_IN_TASKLAYER && TipsWindow::create({.msg = "战役已经结束了,你要直接下到下一个战役去么?",
                                                                .style = TipsWindow::Style::OkCancel,
                                                                .callBackOk = goOn});
    if (!isMade) delay(kPromptDelay, [this] { getSaveGuanKaID(); });
}

void CheckPoint::closeEvent(int stageID, MarkerKind kind) {
    afterTalk();
    delay(kTalkDelay, [this, stageID] { StoryCheck::talk(StoryMoment::EventClosed, stageID, *parent()); });
    PlayerInfo::changeGuanka(stageID, [kind](GuanKaSnap& stage) { stage.*flagOf(kind) = 0; });
}

}  // namespace salient
