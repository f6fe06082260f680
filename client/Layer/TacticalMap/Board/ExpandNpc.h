#pragma once

#include "client/Layer/TacticalMap/Board/MapPieces.h"
#include "client/Roles/Role.h"
#include "common/Rules/AttackRange.h"
#include "common/Rules/ChanceTable.h"
#include "common/Rules/Formulas.h"

namespace engine {
class Label;
}

namespace salient {

/// Which unit to put on the map.
struct MapUnitDesc {
    int name = 1;  ///< The template: in `MonsterTemp` for an enemy, else in `SoldierTemp`.
    bool isMonster = false;
    int jd = 0;  ///< The advance stage; a troop needs one.
    bool hidden = false;
    bool stand = false;  ///< It never walks by itself.

    // For the player's units.
    int level = 1;
    int star = 1;
    Id soldierID{};  ///< The player's card whose equipment it wears, if he has such a card.
};

/// A unit on the tactical map: an enemy, which faces left, or one of the line-up. It decides nothing by itself.
class ExpandNpc : public Role, public MapTarget {
public:
    /// Throws, naming the row, if a template row is missing.
    explicit ExpandNpc(const MapUnitDesc& desc);

    bool most() const { return combat().isMonster; }
    Heading heading() const { return most() ? Heading::Left : Heading::Right; }
    /// A boss has no attack tiles and is no target.
    bool isBoss() const { return isBoss_; }
    bool isStande() const { return isStande_; }
    /// An enemy who comes for the player's units.
    bool pursues() const { return Attack && !isStande_; }
    /// A sapper clears the mine that it steps on.
    bool isToolSol() const;
    /// Fuel for one round of this unit.
    int decOil() const { return p().integer("decOil"); }
    /// What an enemy may leave behind.
    const ChanceTable& thearticle() const { return thearticle_; }

    const AttackRange& range() const { return range_; }
    /// Whether, standing on `tile`, it attacks `target`.
    bool getInAtk(Tile tile, Tile target) const;
    /// The tiles that it attacks, and those that it sees, from `tile`.
    std::vector<Tile> atkTitleDate(Tile tile) const;
    std::vector<Tile> lookTitleDate(Tile tile) const { return getRect(lookRect(), tile, heading()); }

    /// Takes on what is given of its tile's terrain and the weather.
    void resetCurrent(std::optional<Terrain> terrain, std::optional<Weather> weather);
    /// The badge that tells how the active unit stands against this one; hidden for `None`.
    void updateSuppress(Formula::Restriction activeUnitAgainstThis);
    /// Shows the fuel that one of the player's units has spent.
    void labelOil(int amount);
    /// Puts on or takes off the mark of a shield obstacle's aura.
    void setShieldMark(bool shown);
    /// The sapper digs, stands again and calls back.
    void digWin(std::function<void()> callback);
    /// Leaves the board once its death has been seen.
    void removeFromP();

    Node& node() override { return *this; }
    Occupation occupation() const override { return combat().occupation; }
    bool isDown() const override { return isDead() || getHP() <= 0; }
    bool isShielded() const override { return static_cast<bool>(wudiBuff_); }
    void takeHit(Role& attacker, const Skill* skill, const HitArgs& args) override { Damage(attacker, skill, args); }

    // Kept by the turn loop.
    int skillRound = 0;          ///< Rounds since its last skill, which is ready at `s().coolDownRoundTotal`.
    int npcMapIndext = 0;        ///< An enemy's serial on this map.
    int changeIndext = 0;        ///< The card slot of one of the line-up, from 1.
    bool Attack = false;         ///< It pursues: the player has attacked it, or this is a siege.
    bool isStartAction = false;  ///< This enemy's skill rounds count.
    bool hitAtk = false;         ///< It has fired or cast a buff in this round.
    bool isCheckDie = false;     ///< Its death has been dealt with.
    Path reAtkPath;              ///< This round's plan of an enemy.

private:
    void createOilLabel();
    void createSup();

    AttackRange range_;
    ChanceTable thearticle_;
    bool isBoss_;
    bool isStande_;
    Ref<engine::Label> label_;
    Ref<engine::Skeleton> kezhi_;
    Ref<Node> wudiBuff_;
};

}  // namespace salient
