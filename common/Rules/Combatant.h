#pragma once

#include <optional>
#include <string>
#include <vector>

#include "common/Data/Occupation.h"
#include "common/Data/PropertyAddition.h"
#include "common/Rules/BuffManager.h"
#include "common/Rules/Skill.h"
#include "common/Rules/UnitProperties.h"

namespace salient {

struct SoldierSnap;

/// What a player brings to every unit of the army.
struct PlayerBonus {
    MainStats commander;            ///< Flat amounts, by the commander's rank and what he wears.
    PropertyAddition achievements;  ///< Fractions.
};

/// A commander who leads a unit himself. No screen gives a unit one.
struct UnitCommander {
    double meiLi = 0;   ///< Charm.
    double yongQi = 0;  ///< Courage.
    double mouLue = 0;  ///< Strategy.
    double yiZhi = 0;   ///< Will.
    /// How well he leads each arm, from 1 to 5.
    int buBing = 1;
    int tank = 1;
    int huoPao = 1;
};

/// Which unit to build, and what it brings along.
struct UnitSpec {
    int id = 0;  ///< In `MonsterTemp` for a monster, else in `SoldierTemp`.
    bool isMonster = false;
    int level = 1;                      ///< Picks a troop's level row.
    std::optional<int> jieduan;         ///< The advance stage. A troop needs it; a monster's row has its own.
    std::optional<int> star;            ///< The template's when absent.
    std::optional<double> hp;           ///< The maximum when absent; not cut until the next `setHP`.
    std::optional<MainStats> property;  ///< Replaces the four stats of the rows.
    MainStats addition;                 ///< The bonus of the endless challenge, in per cent.
    PropertyAddition equipment;         ///< The totals of what the card wears.
    bool isTacticsFight = false;
    std::optional<UnitCommander> commander;

    /// One of a player's cards, with its level, stage, stars and equipment.
    static UnitSpec ofCard(const SoldierSnap& card);
};

enum class Terrain { None = 0, Plain = 1, Mountain = 2, Town = 3 };
enum class Weather { None = 0, Sunny = 1, Rain = 2, Snow = 3 };

/// A change of HP, as fractions of the maximum. `after` is not cut: an overkill is below 0, an overheal above 1.
struct HpChange {
    double before = 1;
    double after = 1;
};

/// Everything about a unit that the combat rules read or change. It knows nothing of the screen.
struct Combatant {
    /// Reads the unit's rows. Throws, naming the row, when one is missing.
    static Combatant create(const UnitSpec& spec);

    // Fixed at creation.
    UnitProperties p;  ///< For `jieDuan`, `starLevel` and the stats use the members below, which honour `UnitSpec`.
    Skill s;
    int tempID = 0;
    int tempTotalID = 0;  ///< The troop template that it counts as for group skills on the right side.
    bool isMonster = false;
    bool isTacticsFight = false;
    Occupation occupation{};
    int jieDuan = 0;
    int starLevel = 0;
    AttackMode actionWay = AttackMode::Front;
    int attackNumber = 1;                 ///< Hits of a normal attack.
    Constant::CardProperty damageType{};  ///< Which of the three special attacks it deals, if any.
    std::vector<int> groupSkill;
    PropertyAddition l;  ///< The stat columns of its rows.
    MainStats starAdd;
    MainStats addition;  ///< What the endless challenge adds.
    std::optional<UnitCommander> c;
    int level = 1;
    PropertyAddition parser;  ///< Equipment: flat amounts, the last two in thousandths.

    // Set by the host.
    std::optional<Side> side;  ///< Absent outside the battle scene.
    PlayerBonus playerBonus;   ///< The battle scene gives it to the left side only.
    bool isSureShot = false;   ///< Its hits always land and are never critical (a stage's `whetherMissCrit` is 0).
    PropertyAddition groupSkillAddition;  ///< Fractions.
    Terrain current_terrain = Terrain::None;
    Weather current_weather = Weather::None;
    int beatState = 0;  ///< Hits taken since the host last cleared it, the one being dealt included.

    // The fight so far.
    double hp = 0;  ///< Moves through `setHP`.
    double maxhp = 0;
    double bareMaxhp = 0;  ///< The maximum without what the player brings, which tactical maps do without.
    int skillCD = 0;       ///< Moves through `setSkillCD`.
    BuffManager buff;
    bool isDead = false;        ///< Set by whoever shows the death, later than HP reaches 0.
    bool isRecordDead = false;  ///< The battle record has said that it dies.
    std::string dieWay;         ///< The death effect of the last hit taken; empty for the ordinary death.

    /// Notes the skill of a hit, or null for a normal one, for the way the unit would die of it.
    void setLastDamageSkill(const Skill* skill);

    bool isSoldier() const;
    bool isTank() const;
    bool isCannon() const;

    /// Takes in what the player brings, which raises the maximum HP. The HP stay as they are.
    void takeBonus(const PlayerBonus& bonus);

    /// Stores HP, cut to the range from 0 to the maximum.
    HpChange setHP(double value);

    /// Stores the skill gauge, cut to the range from 0 to the skill's cool-down.
    void setSkillCD(int value);

    /// Whether a buff takes its turn away, forbids its skill, or holds it on its tile.
    bool isStunned() const;
    bool isSilenced() const;
    bool isPinned() const;
};

}  // namespace salient
