#pragma once

#include <memory>
#include <optional>
#include <string>

#include "client/Effect/ItemSkeleton.h"
#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "common/Data/Row.h"

namespace salient {

/// A pickup on the tactical map. Its id's band gives its kind, and its row of `MapFunction01` its look and amount.
/// Collecting anything is booked in the run state here. For a mere picture use an `ItemSkeleton`.
class Item : public ItemSkeleton {
public:
    /// Null for an id that belongs to no kind. An id without a row makes a plain box with the amount 1.
    static std::unique_ptr<Item> create(int itemID, MapHost& mapLayer, bool hidden = false);
    /// The box that lies over a pickup drawn at random. It gives nothing itself and does not count as collected.
    static std::unique_ptr<Item> createRandomItem(int groupID, std::string_view res, MapHost& mapLayer,
                                                  bool hidden = false);

    int itemID() const { return itemID_; }
    /// Rolled once, when it is made.
    int number() const { return number_; }
    /// The award that it stands for, which may be empty; absent without a row.
    const std::optional<std::string>& relationID() const { return relationID_; }
    virtual bool isMine() const { return false; }

    /// It counts as a pickup, and does not come by itself.
    bool mustBeFetched() const { return relationID_ && round_ == 0; }
    /// Counts one move of the player. True once its time is up, when it is to be collected where it lies.
    bool countMove();
    /// Collects it, once: the effect applies at once, and it leaves the map by itself. A silent mine does no harm.
    void playOver(bool silent = false);

protected:
    struct Desc {
        int itemID;
        const Row* row;  ///< null for none
        std::string_view res;
        bool hidden;
    };

    Item(const Desc& desc, MapHost& mapLayer);

    /// The kind's effect and animation. Gives the seconds until it is gone.
    virtual float removeMe(bool silent) = 0;
    /// Adds it to the run's lists of what has been collected.
    virtual void record() const;

    MapHost& mapLayer() const { return mapLayer_; }
    /// Leaves the board for the map panel, with the sound of a pickup.
    void pickUp();
    /// The same, and flies to a point of the screen.
    void flyTo(Vec2 screenPoint);
    /// Swells and fades.
    void burst();

private:
    template <class Kind>
    static std::unique_ptr<Item> make(const Desc& desc, MapHost& mapLayer);

    MapHost& mapLayer_;
    int itemID_;
    int number_ = 1;
    int round_ = 0;
    int gameRound_ = 0;
    std::optional<std::string> relationID_;
    bool isTaken_ = false;
};

}  // namespace salient
