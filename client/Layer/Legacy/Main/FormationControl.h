#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Com/Engine.h"
#include "client/Widget/Card/CardManager.h"

namespace salient {

/// The older line-up strip, with nine fixed places. It edits the working list of client/Global/Formation.h, where the
/// requests that save it are too.
class FormationControl : public Node {
public:
    enum class Mode { Select, Remove };
    /// The host decides whether a tapped card may leave, and if so calls `remove`.
    using RemoveCallBack = std::function<void(Id soldierID, const std::function<void()>& remove)>;

    explicit FormationControl(Mode mode);

    /// Appends a card, which flies in from a point of the world. Refuses, with a toast, when no open place is left.
    bool addCard(Id soldierID, std::optional<Vec2> from = {});
    /// Gives a hired troop the first place, until it is dismissed with `std::nullopt`.
    bool setEmPloy(std::optional<CardSnap> mercenary);
    /// The card goes back to where it came from, and those behind it move up.
    void removeCard(Id soldierID);

    /// Hears a tap on an empty open place, and every selection.
    void setSelectCardFunc(std::function<void()> callback) { selectTap_ = std::move(callback); }
    void setSelectCallBack(std::function<void(Id soldierID)> callback) { selectCall_ = std::move(callback); }
    void setRemoveCallBack(RemoveCallBack callback) { removeCall_ = std::move(callback); }

private:
    struct Entry {
        Id soldierID;
        Ref<CardManager> card;
        Vec2 origin;
    };

    Vec2 placeOf(std::size_t index) const;
    Entry& show(Id soldierID);
    void drawPlaces();
    bool hasRoom() const;
    void tapped(std::size_t index);
    void select(Entry& entry);

    Mode mode_;
    Node* bg_;
    int count_;  ///< The open places.
    std::vector<Entry> entries_;
    Ref<CardManager> mercenary_;
    Id selected_;
    bool isSliding_ = false;
    std::function<void()> selectTap_;
    std::function<void(Id)> selectCall_;
    RemoveCallBack removeCall_;
};

}  // namespace salient
