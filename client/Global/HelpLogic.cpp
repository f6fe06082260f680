/*
 * Keeps the player's place in the tutorial as a step counter, a sub-step counter and a list of
 * steps done, and works out from them which lesson, cue or weak guide is due. `create` starts a
 * login and asks for the steps done; until the reply sets the counters, `stepOn` gives no step.
 * After that `sendNewMsg` moves the tutorial on and reports to the server, while `resumeLessons`
 * shifts the counters to fit what the player has really done. Weak guides wait until the lessons
 * are over and then depend on the checks in `kConditions`.
 */
#include "client/Global/HelpLogic.h"

#include "client/Com/Config.h"
#include "client/Global/LoginState.h"
#include "client/Global/Lookups.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "client/Global/Resync.h"
#include "client/Global/RunState.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Guide.h"
#include "common/Rules/CommanderRecipe.h"
#include "engine/Files/Preferences.h"

namespace salient {

GuideState& guideState = LoginState::make<GuideState>();

}  // namespace salient

namespace salient::HelpLogic {

namespace {

using Subject = std::optional<GuideSubject>;

/// Set once this device has reported any step.
constexpr std::string_view kHasReportedKey = "newHelp";

// Both ends belong to the range.
struct Steps {
    int first;
    int last;
};
constexpr Steps kSkippedMain{1, 30};
constexpr Steps kSkippedWeak{89, 101};
constexpr Steps kSwitchedOffMain{1, 50};

constexpr int kAutoPlayStage = 5;

/// The lessons from the town through a battle to its result, and the cue that shows the way.
struct BattleLessons {
    int stage;
    int first;
    int last;
    Cue wayThere;
};
constexpr BattleLessons kBattleLessons[] = {
    {1, Lesson::FirstStage, Lesson::FirstVictory, Cue::FirstFlight},
    {kMapLessonStage, Lesson::SecondStage, Lesson::TacticalMap, Cue::SecondFlight},
};
constexpr std::pair<int, int> kTaskLessons[] = {
    {Lesson::FirstTask, Lesson::FirstReward},
    {Lesson::SecondTask, Lesson::SecondReward},
};

/// The server has been asked for the steps done and has not answered. Until then no lesson is on.
bool& isWaiting = LoginState::make<bool>();
/// A host has asked for its lesson in that time.
bool& wasMissed = LoginState::make<bool>();
constexpr int kNoStep = 0;

/// The step counter holds the lesson before the one that is on, but a weak guide's own number.
int stepOn() {
    // Even a mere query such as `isOn` or `dueCue` sets `wasMissed` here, which later makes
    // `sendGetMsg` send `NET_GUIDE_KNOWN`.
    if (isWaiting) {
        wasMissed = true;
        return kNoStep;
    }
    const int next = guideState.HELP_INDEXT + 1;
    return isWeakGuide(next) ? guideState.HELP_INDEXT : next;
}

bool isPassed(int stageID) {
    const GuanKaSnap* stage = PlayerInfo::findGuanka(stageID);
    return stage && stage->isPass;
}

void markDone(Steps steps) {
    for (int step = steps.first; step <= steps.last; ++step) playerState().newHelpArr.push_back(step);
}

/// A weak guide counts only after the lessons: while those were unknown, the player may have followed one.
int highestOf(const std::vector<int>& steps) {
    int lesson = 0;
    int highest = 0;
    for (const int step : steps) {
        // The cap keeps a larger number in the list from carrying the counter past the weak
        // guides: 150 counts as 101. An empty list gives 0.
        highest = std::max(highest, std::min(step, kSkippedWeak.last));
        if (!isWeakGuide(step)) lesson = std::max(lesson, step);
    }
    return lesson < Lesson::Last ? lesson : highest;
}

void report(int step) {
    NewGuideRequest request;
    request.guideStep = step;
    // The reply leaves the counters alone: a host may have reported early and gone on with the same step. Nor does it
    // take back what has been noted here, since the report of an earlier step may still be on its way.
    PlayerInfo::askUntilAnswered(request, [](const GuideStepsReply& reply) {
        for (const int done : reply.guideSteps) {
            if (!getHelpIsPass(done)) playerState().newHelpArr.push_back(done);
        }
    });
    // Set on sending, without waiting for the answer; `create` reads it at the next login.
    engine::preferences::setBool(kHasReportedKey, true);
}

Subject when(bool applies) {
    // An empty `GuideSubject` says that the guide applies but has no card, slot or template to
    // name; `nullopt` says that it does not apply.
    return applies ? Subject(GuideSubject{}) : std::nullopt;
}

Subject firstOfLineUp(bool (*fits)(std::optional<Id>)) {
    // The first card that fits, in the order of the saved line-up, is the subject.
    for (const FormationGridSnap& place : PlayerInfo::state.formationGridSnapList) {
        if (fits(place.soldierID)) return GuideSubject{.soldierID = place.soldierID};
    }
    return {};
}

Subject checkJinJie() {
    return firstOfLineUp(TroopRead::checkJinjie);
}

Subject checkShengXing() {
    return firstOfLineUp(TroopRead::checkStar);
}

Subject checkZBJingJie() {
    for (const FormationGridSnap& place : PlayerInfo::state.formationGridSnapList) {
        // All parts of one card are tried before the next card.
        for (int part = 0; part < Constant::kTroopEquipSlots; ++part) {
            if (TroopRead::checkEquipJinjie(place.soldierID, part)) return GuideSubject{place.soldierID, part};
        }
    }
    return {};
}

Subject checkZhaoMu() {
    for (const Row* troop : DataManager::getTempData("SoldierTemp")) {
        if (const int tempID = troop->integer("tempID"); TroopRead::checkZhaoMu(tempID)) {
            return GuideSubject{.tempID = tempID};
        }
    }
    return {};
}

Subject checkZhiHuiGuanJs() {
    return when(PlayerInfo::state.currentLeader &&
                CommanderRed::isUpgradeRed(PlayerInfo::state.currentLeader->leaderTempID));
}

Subject checkZhiHuiGuanJn() {
    return when(PlayerInfo::state.currentLeader &&
                CommanderRed::isPointRed(PlayerInfo::state.currentLeader->leaderTempID));
}

Subject checkTuoGuan() {
    return when(runState.PLAY_MAPID == kAutoPlayStage && OpenControl::getData(OpenControl::func::autoFight) &&
                PlayerInfo::getBagItemCountByID(Constant::kAutoFightTicketID) > 0);
}

Subject checkHeCheng() {
    for (const CommanderRecipe& recipe : CommanderRecipe::all()) {
        if (!CommanderRed::isEquipMakeRedByEquipID(recipe.equipTempID)) continue;
        return GuideSubject{.slot = recipe.bodyPart, .tempID = recipe.equipTempID};
    }
    return {};
}

Subject checkZhuiHuiHuanZb() {
    const CommanderEntry* leader = PlayerInfo::state.currentLeader;
    // Without a current commander the loop does not run, and the guide does not apply.
    for (int slot = 1; leader && slot <= Constant::kCommanderEquipSlots; ++slot) {
        if (CommanderRed::isEquipRedBySlotNum(leader->leaderTempID, slot)) return GuideSubject{.slot = slot};
    }
    return {};
}

// A guide without an entry here never applies.
const std::map<int, Subject (*)()> kConditions{
    {WeakGuide::Advance, checkJinJie},         {WeakGuide::StarUp, checkShengXing},
    {WeakGuide::EquipAdvance, checkZBJingJie}, {WeakGuide::Recruit, checkZhaoMu},
    {WeakGuide::Promotion, checkZhiHuiGuanJs}, {WeakGuide::CommanderSkill, checkZhiHuiGuanJn},
    {WeakGuide::AutoPlay, checkTuoGuan},       {WeakGuide::Robbery, [] { return when(true); }},
    {WeakGuide::Compose, checkHeCheng},        {WeakGuide::CommanderEquip, checkZhuiHuiHuanZb},
};

}  // namespace

void create() {
    playerState().newHelpArr.clear();
    // Holds until the reply, which replaces the list, or adds to it when help is off. A step
    // listed twice does no harm, as `getHelpIsPass` only asks whether it is there.
    if (Config::HELP_OFF || engine::preferences::getBool(kHasReportedKey)) playerState().newHelpArr.push_back(1);
    sendGetMsg();
}

void sendGetMsg() {
    isWaiting = true;
    PlayerInfo::askUntilAnswered(GetAllGuideRequest{}, [](const GuideStepsReply& reply) {
        if (Config::HELP_OFF) {
            markDone(kSwitchedOffMain);
            markDone({WeakGuide::First, WeakGuide::Last});
        } else {
            playerState().newHelpArr = reply.guideSteps;
        }
        guideState.HELP_INDEXT = highestOf(PlayerInfo::state.newHelpArr);
        guideState.HELP_LOCALINDEXT = 0;
        // Must come before `passMapLesson`: while waiting, `isOn` would be false there and would
        // set `wasMissed` as well. The event comes last, so that the hosts find the counters
        // settled.
        isWaiting = false;
        passMapLesson();
        if (std::exchange(wasMissed, false)) EventHelper::sendEvent(NET_GUIDE_KNOWN);
    });
}

void sendNewMsg() {
    // With the counter at 4, step 5 is reported and step 6 is on next. The list of steps done gets
    // 5 only from the reply.
    report(++guideState.HELP_INDEXT);
    guideState.HELP_LOCALINDEXT = 0;
}

void sendNewMsg(int step) {
    report(step);
    playerState().newHelpArr.push_back(step);
}

void reportEarly() {
    // The counter stays, so the `sendNewMsg` that ends the lesson reports the same step once more.
    report(stepOn());
}

void skip() {
    if (guideState.HELP_INDEXT >= WeakGuide::Last) return;
    // At counter 12, steps 30 down to 1 are reported, those already done included, and the counter
    // becomes 30. From 30 on, it is the weak guides' turn, and the counter ends at 101.
    const Steps steps = guideState.HELP_INDEXT < kSkippedMain.last ? kSkippedMain : kSkippedWeak;
    // The last one first: with that the tutorial stays skipped though the game may be closed in between.
    for (int step = steps.last; step >= steps.first; --step) report(step);
    markDone(steps);
    guideState.HELP_INDEXT = steps.last;
    guideState.HELP_LOCALINDEXT = 0;
}

void begin(int step) {
    // For lesson 5 the counter becomes 4, from which `stepOn` gives 5 again.
    guideState.HELP_INDEXT = isWeakGuide(step) ? step : step - 1;
    guideState.HELP_LOCALINDEXT = 0;
}

void passMapLesson() {
    if (isOn(Lesson::TacticalMap) && isPassed(kMapLessonStage)) sendNewMsg();
}

void resumeLessons(GuidePage page) {
    for (const auto& [stage, first, last, wayThere] : kBattleLessons) {
        // Read anew for each row, as the row before may have moved the counter.
        const int step = stepOn();
        if (step < first || step > last) continue;
        // A won battle needs no more teaching, so its remaining lessons are reported one by one.
        // If it is not won, a player on a later lesson goes back to the first, with the cue for
        // the way there due. On the first lesson nothing changes.
        if (isPassed(stage)) {
            while (!isBeyond(last)) sendNewMsg();
        } else if (step > first) {
            begin(first);
            goOnWith(wayThere);
        }
    }
    for (const auto& [claim, reward] : kTaskLessons) {
        // Once the reward lesson is on, it is passed over in any case; the claim lesson only when
        // `Tool::getTaskReward` yields nothing.
        if (isOn(reward) || (isOn(claim) && !Tool::getTaskReward())) {
            while (!isBeyond(reward)) sendNewMsg();
        }
    }
    for (const auto& [where, first, last] : kMeetings) {
        // A due cue within the meeting's range stays due. An earlier one is moved up to `first`, a
        // later one back to `last`.
        if (where == page && isOn(stepOf(first))) goOnWith(std::clamp(dueCue(), first, last));
    }
}

void passOver() {
    ++guideState.HELP_LOCALINDEXT;
}

void goOnWith(Cue cue) {
    // One less than the cue's own sub-step, because the counter holds the one shown last: for
    // sub-step 3 it becomes 2.
    guideState.HELP_LOCALINDEXT = subStepOf(cue) - 1;
}

bool isOn(int step) {
    return stepOn() == step;
}

bool isBeyond(int lesson) {
    // True while the steps are unknown, so that a player is not locked out of what the lessons
    // lead to.
    return isWaiting || guideState.HELP_INDEXT >= lesson;
}

Cue shownCue() {
    return cueAt(stepOn(), guideState.HELP_LOCALINDEXT);
}

Cue dueCue() {
    return cueAfter(shownCue());
}

bool getHelpIsPass(int step) {
    return std::ranges::count(PlayerInfo::state.newHelpArr, step) > 0;
}

std::optional<GuideSubject> getLocalHelpIsAction(int guide) {
    const auto condition = kConditions.find(guide);
    // `isWaiting` needs its own test, since `isBeyond` is true during the wait and would let weak
    // guides start before the steps done are known.
    if (isWaiting || !isBeyond(Lesson::Last) || getHelpIsPass(guide) || condition == kConditions.end()) return {};
    return condition->second();
}

std::optional<int> firstWeakGuide() {
    // Going upwards lets the lowest number win. Each call runs the conditions afresh, so the
    // answer follows the player's present state.
    for (int guide = WeakGuide::First; guide <= WeakGuide::Last; ++guide) {
        if (getLocalHelpIsAction(guide)) return guide;
    }
    return std::nullopt;
}

}  // namespace salient::HelpLogic
