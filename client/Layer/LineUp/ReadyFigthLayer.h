#pragma once

#include <optional>
#include <vector>

#include "client/Com/Routes/LineUp.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Card/FormationControlThree.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Overlay.h"
#include "common/Protocol/Guild.h"

namespace salient {

/// The modal screen in which the player picks the troops for a battle and may hire a mercenary, or only saves the
/// line-up. Edits go straight into the working list, and are dropped when the screen is closed without saving.
class ReadyFigthLayer : public Veil {
public:
    ReadyFigthLayer(Owner owner, TroopSelectionArgs args);

    /// See `Routes::troopSelectionCell` and `Routes::troopSelectionButton`.
    Node* getHelpBtn(Occupation occupation) const;
    Node* getHelpBtn2() const { return fightBtn_.get(); }

private:
    enum class Tab { All, Tank, Infantry, Artillery, Mercenary };

    bool savesOnly() const { return args_.mode == TroopSelectionArgs::kSaveOnly; }
    bool isBossBattle() const;

    void buildPanel();
    void buildLowerPart();
    void chooseTab(Tab tab);
    void drawTabs();
    void listCards(std::optional<Occupation> occupation);
    /// Lets the hired mercenary go if he is no longer on offer.
    void takeOffers(const HireListRequest::Reply& reply);
    void listMercenaries(const std::vector<EmploySnap>& offers);
    /// Redraws what shows who is fielded or hired.
    void refresh();

    void toggleCard(Id soldierID);
    void takeOut(Id soldierID, const std::function<void()>& remove);
    void hire(const EmploySnap& offer);

    void fight();
    void payMercenary(Id employID);
    void saveAndClose(std::optional<HiredUnit> hired);
    /// Shrinks the panel away, and then does `last` and removes the screen.
    void close(std::function<void()> last);

    Owner owner_;
    TroopSelectionArgs args_;
    std::optional<Tab> tab_;
    Subscription offers_;  ///< Keeps the mercenaries' tab fresh.
    Ref<Node> panel_;
    Ref<FormationControlThree> formationCard_;
    Ref<Node> lowerPart_;
    Ref<Node> fightBtn_;
    /// At most one of the two exists. An item is a row of the list.
    Ref<ListView1<std::vector<Id>>> cardList_;
    Ref<ListView1<std::vector<EmploySnap>>> mercenaryList_;
};

}  // namespace salient
