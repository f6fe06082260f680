#pragma once

#include <optional>
#include <vector>

#include "client/Com/Listeners.h"
#include "client/Layer/Legacy/Troop/SlotPanel.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Older/CardPicker.h"

namespace salient {

struct CardData;

/// The older troop screen: the first six slots of the line-up in a strip, and the chosen card with its stats, its
/// equipment and its skills. It goes on a scene that has the top bar.
class TroopMain : public Layer {
public:
    TroopMain();

    SlotPanel* slotPanel() const { return slots_.get(); }

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    /// A slot of the line-up, as the strip shows it.
    struct GridCell {
        int serial = 0;
        Id soldierID;
        bool isOpen = false;
    };

    static std::vector<GridCell> lineUp();
    /// How many slots beyond the strip are taken.
    static int fieldedBeyond();
    int getCardNum() const;

    void buildStrip();
    void fillCell(Cell& cell, const GridCell& grid);
    void listenToButtons();

    void tapCell(int position);
    /// Raises the card there, and lowers the others.
    void select(int position);
    void rebuild();
    void showRedPoints();
    void showCard(Id soldierID);
    void showStats(const CardData& card);

    void fieldInto(int position);
    void replaceCard();
    void takeOff();
    /// Puts a card, or none, into the slot at a position of the strip. The picker's window goes once that is saved.
    void Manoeuvering(Id soldierID, int position, Ref<CardPicker> picker = {});

    Id cardID_;
    int cellIdx_ = 0;  ///< The raised position, from 1; 0 for none.
    Ref<ListView1<GridCell>> listView_;
    Ref<SlotPanel> slots_;
    Listeners listeners_;
};

}  // namespace salient
