#pragma once

#include <map>

#include "client/Com/Listeners.h"
#include "client/Global/CardRows.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/TabBar.h"

namespace salient {

class ManoeuveringCard;

/// The older list of troop cards: two to a column, under a tab for each quality. It sells cards, shows them, or lets
/// its host have one or several picked.
class SaleCard : public CardPicker {
public:
    /// `replaced` is the fielded card whose place a pick for the line-up takes.
    explicit SaleCard(CardPick type, Id replaced = {});

    void setCallBack(Owner owner, std::function<void(const std::vector<Id>&)> callback) override;
    void setData(std::function<std::vector<PickableCard>(int)> source) override;
    Node* card1() const override;

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    struct Entry {
        CardData card;
        bool inBattle = false;
    };
    /// One or two of them, from the top.
    using Column = std::vector<Entry>;

    void addList();
    void showPurpose();

    std::vector<PickableCard> cardsOfQuality() const;
    void showTab(const std::string& name);
    void reload();
    void redraw();

    void buildColumn(Cell& cell);
    void fillColumn(Cell& cell, const Column& column) const;
    void fillCard(ManoeuveringCard& card, const Entry& entry) const;

    void tapCard(const Entry& entry);
    void toggle(const CardData& card);
    void choose(const CardData& card);
    bool isAllSelected() const;
    void tickSelectAll(bool ticked);
    void selectAll();
    void showPoints(int points);
    void confirm();

    CardPick type_;
    Id replaced_;
    int quality_ = 0;  ///< Of the tab that shows; 0 for all.
    /// The sale value of each card picked.
    std::map<Id, int> saleCards_;
    bool isSelectAll_ = false;
    int points_ = 0;  ///< The command points that the line-up would take up.

    TabBar* tabs_;
    ListView1<Column>* list_;
    std::function<std::vector<PickableCard>(int)> dataTap_;
    Owner callBackOwner_ = Owner::none();
    std::function<void(const std::vector<Id>&)> callBack_;
    Listeners listeners_;
};

}  // namespace salient
