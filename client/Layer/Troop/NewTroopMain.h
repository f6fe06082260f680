#pragma once

#include "client/Com/Listeners.h"
#include "client/Widget/Card/FormationControlThree.h"

namespace salient {

class MainPanel;
class TroopBar;

/// The troop screen's page: the strip of the line-up, whose selected card the panel and the bar beside it are about.
/// They follow what the player has.
class NewTroopMain : public Layer {
public:
    /// Begins with the card given, or else with the first.
    explicit NewTroopMain(Id soldierID);

    FormationControlThree* strip() const { return formationControl_.get(); }
    MainPanel* mainPanel() const { return mainPanel_.get(); }
    TroopBar* troopBar() const { return troopBar_.get(); }
    /// None before the first selection.
    Id selectedCard() const { return card_.soldierID; }

    /// Shows a card without selecting it in the strip.
    void showCard(Id soldierID);
    /// Opens the troop selection, which saves the line-up.
    void changeLineUp();

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    void select(const FormationControlThree::Selection& card);
    void refresh();

    Id firstCard_;
    FormationControlThree::Selection card_;
    Id shownCard_;
    Ref<MainPanel> mainPanel_;
    Ref<TroopBar> troopBar_;
    Ref<FormationControlThree> formationControl_;
    Listeners listeners_;
};

}  // namespace salient
