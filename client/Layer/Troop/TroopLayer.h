#pragma once

#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HintSlot.h"
#include "common/Data/Id.h"

namespace salient {

class CoverLayerManager;
class NewTroopMain;

/// The troop screen's layer on its scene: it holds the page, and is the screen's only guide host. It plays the lessons
/// on fielding artillery and on equipment, and the hints to advance a troop, to raise its star and to advance a piece
/// of its equipment.
class TroopLayer : public Layer, public GuideHost {
public:
    /// The numbers of `getHelpLayerButton`.
    enum HelpButton {
        kEquipPlace = 1,
        kEquipClose = 4,
        kEquipLevelTab,
        kEquipLevelUp,
        kBack = 7,
        kAdvance = 8,
        kStarUp = 9,
        kArtilleryToPick = 14,
        kThirdSlot = 15,
        kSaveLineUp = 16,
        kTankCard = 18,
    };

    explicit TroopLayer(Id soldierID);

    NewTroopMain* page() const { return page_.get(); }

    void showHelpLayer(Node* parent = nullptr, Node* target = nullptr) override;
    void resumeLesson() override;
    Node* getHelpLayerButton(int number) override;
    bool showLocalHelpLayer(Cue cue, Node* target = nullptr) override;
    void removeLocalHelp() override { localHelp_.remove(); }
    void hideHelpLayer() override;

protected:
    void onEnterTransitionFinish() override { addHelpLayer(); }
    void onExit() override { removeLocalHelp(); }
    void onUpdate(float seconds) override;

private:
    void addHelpLayer();
    void takeUpLesson();
    void repeatLesson();

    Ref<NewTroopMain> page_;
    Ref<CoverLayerManager> helpCover_;
    HelpSlot help_;
    HintSlot localHelp_;
};

}  // namespace salient
