/*
 * Steps through the opening battle's interruptions by a counter that picks the talk to show. Each
 * call of `executePerformance` waits through `await` for the talk to end, and the second goes on
 * to `forceTap`, which waits for the event that the constructor ties to the first skill's button.
 * There is one `listener_` for all of this, so an interruption has to be over before the next is
 * asked for.
 */
#include "client/Layer/Battle/OpeningScript.h"

#include "client/Com/EventHelper.h"
#include "client/Global/HelpLogic.h"
#include "client/Widget/Guide/HelpLayer.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr int kTalkBeforeTap = 2;
/// The guide's row for a bare hand over a control.
constexpr Cue kBorrowedCue = Cue::FirstFlight;

}  // namespace

OpeningScript::OpeningScript(CommanderSkillBar& skillBar) : skillBar_(skillBar) {
    skillBar_.onTap = [this](const CommanderSkill& skill) {
        // The skill is told by its address, so other skills' taps send nothing.
        if (&skill == &skillBar_.skills().front()) EventHelper::sendEvent(Constant::Event::FIGHT_HELPER_SKILL_CLICK);
    };
}

void OpeningScript::executePerformance(std::function<void()> callback) {
    // The counter is raised first, so talks are numbered from 1.
    if (++openingTalkStep_ != kTalkBeforeTap) return showTalk(openingTalkStep_, std::move(callback));
    showTalk(openingTalkStep_, [this, callback = std::move(callback)] { forceTap(callback); });
}

void OpeningScript::showTalk(int number, std::function<void()> callback) {
    const Row* row = DataManager::getDataItem("KaiChangTalk", "tempID", number);
    const int talkID = row ? row->integer("talkAbout") : 0;
    // With no row or no talk there is no end event to wait for, so the battle goes on at once.
    if (talkID == 0) return callback();
    emplace<StoryTalkLayer>(talkID, true);
    await(Constant::Event::NET_TALK_OVER, std::move(callback));
}

void OpeningScript::forceTap(std::function<void()> callback) {
    const Ref<HelpLayer> overlay = emplace<HelpLayer>(kBorrowedCue, &skillBar_.litButton(0));
    overlay->hideButton();
    // The tutorial itself has not begun.
    HelpLogic::begin(Lesson::FirstStage);
    await(Constant::Event::FIGHT_HELPER_SKILL_CLICK, [overlay, callback = std::move(callback)] {
        overlay->removeFromParent();
        callback();
    });
}

void OpeningScript::await(EventName<> event, std::function<void()> callback) {
    listener_ = EventHelper::addListener(this, event, [this, callback = std::move(callback)] {
        // A copy, since removing the listener may end this closure.
        const auto next = callback;
        // Removed before `next` runs, because that may call `await` again and overwrite
        // `listener_`; the new listener would be removed instead.
        EventHelper::removeListener(listener_);
        next();
    });
}

}  // namespace salient
