#pragma once

#include "client/Layer/Troop/TroopRoster.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

class NewStarBar;
class Role;
class TroopWays;

/// The barracks: every troop of the game, those that the player owns first, beside the one selected with its stats and
/// the ways to get it. Complete sets of fragments are recruited here. It closes by the top bar's back button.
class CardSplit : public Layer {
public:
    CardSplit();

    /// Runs when the back button is pressed.
    void setOnCloseTap(Owner owner, std::function<void()> callback) { onClose_ = {owner, std::move(callback)}; }

protected:
    void onEnter() override;

private:
    void buildList();
    void wireButtons();
    void fetchFragments();
    void chooseTab(std::size_t tab);
    /// Lists the troops of the tab anew, and selects the first.
    void listTroops();
    /// Lists them anew where the player is looking.
    void refresh();

    void fillRow(Cell& cell, const RosterRow& row) const;
    void fillSlot(Node& slot, const RosterEntry& entry) const;
    void tapSlot(Node& slot);
    void select(const RosterEntry& entry);
    void showDetail(const RosterEntry& entry);

    void recruit();
    void callDetail() const;

    std::size_t tab_ = 0;
    int selectID_ = 0;
    Ref<Node> layout_;
    Ref<ListView1<RosterRow>> list_;
    Ref<TroopWays> ways_;
    Ref<NewStarBar> stars_;
    Ref<Role> figure_;
    OwnedCallback onClose_;
};

}  // namespace salient
