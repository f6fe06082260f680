// The stage map's part in the tutorial.

#include "client/Com/Routes/LineUp.h"
#include "client/Global/HelpLogic.h"
#include "client/Layer/Campaign/CheckPoint.h"

namespace salient {
namespace {

/// The numbers of `getHelpLayerButton`.
enum HelpButton { kNowhere, kFirstStage, kSecondStage, kTankCard, kFightButton };

/// What the map does when `cue` is due.
struct Turn {
    Cue cue;
    HelpButton button = kNowhere;
    bool endsStep = false;
};

constexpr Turn kTurns[] = {
    {Cue::FirstStage, kFirstStage},
    {Cue::ExplainTroopSelection},
    {Cue::FieldTank, kTankCard},
    {Cue::FirstFight, kFightButton},
    {.cue = Cue::FirstStageDone, .endsStep = true},
    {Cue::ScoutsReport},
    {Cue::AnnounceMap},
    {Cue::SecondStage, kSecondStage},
    {Cue::SecondFight, kFightButton},
    {.cue = Cue::SecondStageDone, .endsStep = true},
};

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

void CheckPoint::showHelpLayer(Node* scene, Node*) {
    const Turn* turn = HelpLogic::findDue(kTurns);
    if (!turn) return;
    if (turn->endsStep) {
        HelpLayer::save();
        return help_.remove();
    }

    const Node* control = getHelpLayerButton(turn->button);
    if (turn->button != kNowhere && !control) return;
    help_.show({.cue = turn->cue,
                .point = control ? GuidePoint(control) : GuidePoint(),
                .parent = scene ? scene : parent(),
                .onTap = [this] { showHelpLayer(); }});
}

}  // namespace salient
