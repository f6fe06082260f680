// The stage map's part in the tutorial.

#include <algorithm>

#include "client/Com/Routes/LineUp.h"
#include "client/Global/Formation.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "client/Layer/Campaign/CheckPoint.h"

namespace salient {
namespace {

/// The numbers of `getHelpLayerButton`.
enum HelpButton { kNowhere, kFirstStage, kSecondStage, kTankCard, kFightButton };

/// What the map does when `cue` is due.
struct Turn {
    Cue cue;
    HelpButton button = kNowhere;
};

constexpr Turn kTurns[] = {
    {Cue::FirstStage, kFirstStage},
    {Cue::ExplainTroopSelection},
    {Cue::FieldTank, kTankCard},
    {Cue::FirstFight, kFightButton},
    {Cue::ScoutsReport},
    {Cue::AnnounceMap},
    {Cue::SecondStage, kSecondStage},
    {Cue::SecondFight, kFightButton},
};

bool isTankPicked() {
    return std::ranges::any_of(Formation::workingList(), [](Id soldierID) {
        const SoldierSnap* card = PlayerInfo::findCard(soldierID);
        return card && Tool::getOccupationInTempID(card->tempID) == Occupation::Tank;
    });
}

}  // namespace

Node* CheckPoint::getHelpLayerButton(int number) {
    switch (number) {
        case kFirstStage: return stops_.at(0).place.get();
        case kSecondStage: return stops_.at(1).place.get();
        case kTankCard: return Routes::troopSelectionCell(Occupation::Tank);
        case kFightButton: return Routes::troopSelectionButton();
        default: return nullptr;
    }
}

/// Leads to the stage anew if the troops have been chosen, but the battle has not begun.
void CheckPoint::resumeLesson() {
    if (Routes::troopSelectionButton()) return;
    for (const Cue stage : {Cue::FirstStage, Cue::SecondStage}) {
        if (!HelpLogic::isOn(stepOf(stage)) || HelpLogic::shownCue() <= stage) continue;
        HelpLogic::goOnWith(stage);
        showHelpLayer();
    }
}

/// The battle has begun, and with it the next lesson.
void CheckPoint::endLesson() {
    if (HelpLogic::isOn(Lesson::FirstStage) || HelpLogic::isOn(Lesson::SecondStage)) HelpLayer::save();
    help_.remove();
}

bool CheckPoint::isStagePointedAt() const {
    return help_ && (HelpLogic::shownCue() == Cue::FirstStage || HelpLogic::shownCue() == Cue::SecondStage);
}

void CheckPoint::showHelpLayer(Node* scene, Node*) {
    // Whoever comes back from a lost battle, or from a restart, has him already.
    if (HelpLogic::dueCue() == Cue::ExplainTroopSelection && isTankPicked()) HelpLogic::goOnWith(Cue::FirstFight);
    const Turn* turn = HelpLogic::findDue(kTurns);
    if (!turn) return;
    const Node* control = getHelpLayerButton(turn->button);
    if (turn->button != kNowhere && !control) return;
    help_.show({.cue = turn->cue,
                .point = control ? GuidePoint(control) : GuidePoint(),
                .parent = scene ? scene : parent(),
                .onTap = [this] { showHelpLayer(); }});
}

}  // namespace salient
