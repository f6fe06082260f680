#pragma once

#include <functional>
#include <optional>
#include <variant>
#include <vector>

#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Formation.h"
#include "common/Protocol/Guild.h"

namespace salient {

class CardManager;

/// The strip of nine card slots that shows a line-up. It stands on the middle of its lower edge, which lies 25 points
/// below its frame. It edits the working list of client/Global/Formation.h, where the requests that save it are too.
class FormationControlThree : public Node {
public:
    enum class Mode {
        Town = -1,         ///< In a wide frame, with red points.
        TroopScreen = 0,   ///< With red points.
        PreBattle = 1,     ///< May hold a mercenary.
        Arena = 2,         ///< Takes no taps.
        OtherPlayer = 11,  ///< In a narrow frame: the cards of `updateList`, which open their details.
        Computer = 15,     ///< In a narrow frame: the monsters of `updateList`.
    };

    struct Selection {
        Id soldierID;   ///< None when the line-up is empty.
        int index = 1;  ///< Its slot, from 1.
    };

    /// The host decides whether a tapped card may leave, and if so calls `remove`.
    using RemoveCallBack = std::function<void(Id soldierID, const std::function<void()>& remove)>;

    /// In the modes that show the player's own line-up it draws that at once, and follows it.
    explicit FormationControlThree(Mode mode);

    /// Draws the player's own line-up, again.
    void uplist();
    /// Shows somebody else's, a slot for each entry.
    void updateList(const std::vector<FormationGridSnap>& cards);
    void updateList(const std::vector<int>& monsterIDs);

    /// Appends an own card, or gives a mercenary the slot after the last one. Both refuse, with a toast, when no open
    /// slot is left.
    bool addCard(Id soldierID);
    bool addMercenary(const EmploySnap& mercenary);
    /// Null when none is hired.
    const EmploySnap* mercenary() const { return mercenary_ ? &mercenary_->snap : nullptr; }

    /// Takes an own card out or dismisses the mercenary. Unless the selection is kept, the first card gets it.
    void removeCard(Id soldierID, bool keepSelection = false);
    /// Leaves the decision to the host's `RemoveCallBack`; does nothing without one.
    void removeCardTap(Id soldierID, bool keepSelection = false);

    /// Selects a card a tenth of a second from now, or the first if it is not fielded. Of calls meanwhile the last
    /// counts, and a card that is tapped meanwhile stays selected.
    void setCurrent(Id soldierID);
    /// Puts a card in the place of another, and selects it.
    void changeCurrent(Id newID, Id oldID);

    /// Hears a tap on an empty open slot.
    void setSelectCardFunc(std::function<void()> callback) { selectTap_ = std::move(callback); }
    /// Hears every selection. Without it a tap on a card asks to remove the card.
    void setSelectCallBack(std::function<void(const Selection&)> callback) { selectCall_ = std::move(callback); }
    void setRemoveCallBack(RemoveCallBack callback) { removeCall_ = std::move(callback); }

    /// Marks the slots whose troops stay behind when the others go to a tactical map.
    void markReserves();

    /// Card widgets for the tutorial's finger: of a slot, and of a given card. Null when it is not in view.
    Node* helpBtnAt(int index) const;
    Node* idByBtn(Id soldierID) const;

private:
    struct Mercenary {
        EmploySnap snap;
        int listIndext;  ///< The slot that he was given, and keeps.
    };
    struct Monster {
        int tempID;
    };
    /// An own card or an empty slot, the mercenary, another player's card, a monster.
    using Entry = std::variant<Id, EmploySnap, SoldierSnap, Monster>;

    bool showsOwnLineUp() const { return mode_ != Mode::OtherPlayer && mode_ != Mode::Computer; }
    /// False, with a toast, when every open slot is taken.
    bool claimOpenSlot() const;
    void show(std::vector<Entry> entries);
    void buildSlot(Cell& cell);
    void fillSlot(Cell& cell, const Entry& entry);
    void fillCard(CardManager& card, const Entry& entry) const;
    bool staysBehind(int index) const;
    void tapSlot(Cell& cell);
    void select(Id soldierID);
    void announceSelection();

    Mode mode_;
    int count_;  ///< Open slots.
    bool marksReserves_ = false;
    std::optional<Mercenary> mercenary_;
    std::optional<Selection> click_;
    Id needUpdateID_;
    std::function<void()> selectTap_;
    std::function<void(const Selection&)> selectCall_;
    RemoveCallBack removeCall_;
    Ref<ListView1<Entry>> list_;
};

}  // namespace salient
