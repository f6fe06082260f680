#pragma once

#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "common/Rules/Grid.h"

namespace salient {

class MinMapUIPanel;
struct CardData;

/// The player's units on the tactical map. One of them, the active unit, stands on the board; the others travel with it
/// unseen. They are known by the slots of their cards, from 1.
class MapLineUp {
public:
    MapLineUp(MinMapUIPanel& map, MapPieces& pieces) : map_(map), pieces_(pieces) {}

    /// Where the line-up enters the board, and later where it has come back from a battle.
    MapCell startCell() const { return startCell_; }
    void setStartCell(MapCell cell) { startCell_ = cell; }

    /// Gives the next slot its unit, off the board.
    void addHero(const CardData& card);
    /// Takes every unit off the board; their successors will stand where the active one stood.
    void removeALLHero();
    /// The unit of a slot takes the active unit's place.
    void ChangeHero(int slot);
    /// The active unit shows its plate and its stand, and the others fade away.
    void showOnlyActiveUnit();

    ExpandNpc& unit(int slot) const { return *pieces_.herolist.at(static_cast<std::size_t>(slot - 1)); }
    /// The first slot with a unit of that arm; else the first of all.
    int getSoldierIndext(Occupation occupation) const;
    /// The first unit that lives; null if none does.
    ExpandNpc* firstLiving() const;
    /// The living unit that has lost most health; the first unit if none lives.
    ExpandNpc& findHpMin() const;
    double totalHp() const;
    /// How many columns ahead those can begin to shoot who can shoot nearest.
    int nearestReach() const;

    /// Puts every unit where the active one stands.
    void gatherFollowers();
    /// The active unit takes on the terrain of its tile, and the weather.
    void takeTerrain();
    /// Lifts the fog as far as the active unit sees.
    void revealFog();

    /// Show the units' health and the charge of their skills, on their cards and on themselves.
    void updateHpProg();
    void updateSkillBar();

    /// A unit stands and cheers once.
    static void salute(ExpandNpc& unit);

private:
    void retire(ExpandNpc& unit);

    MinMapUIPanel& map_;
    MapPieces& pieces_;
    MapCell startCell_{1, 3};
};

}  // namespace salient
