#pragma once

#include "client/Layer/Result/FinishReport.h"

namespace salient {

class CardManager;
class TroopGainSheet;

/// The army's page of a victory: the line-up in a row of cards, and the sheet of the one that is raised. It goes
/// through the troops that have gained a level, or at a tap straight to the last of them; after that the player may
/// pick any card.
class ArmyGainPanel : public Node {
public:
    /// Whether there is a line-up to show.
    static bool hasArmy();

    /// `done` is called once the level-ups have been shown.
    ArmyGainPanel(const Growth& growth, std::function<void()> done);

private:
    void addCards();
    void listenForTaps(CardManager* card);
    void showArmyInfo(CardManager* card, bool withLevelUp);
    void showNextLevelUp();
    void quickShowArmy();
    void finish();

    const Growth& growth_;
    std::function<void()> done_;  ///< Empty once it has been called.
    TroopGainSheet* sheet_;
    std::vector<CardManager*> cardTable_;
    std::vector<CardManager*> cardLvTable_;
    std::size_t showCardIndex_ = 0;  ///< In `cardLvTable_`.
    CardManager* raised_ = nullptr;
};

}  // namespace salient
