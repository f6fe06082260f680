/*
 * Builds a fighting unit from its template rows and keeps its changing values within their limits.
 * Creation looks up the template and the skill, lays the stage and level rows over the template
 * for a troop, derives the stats and bonuses from the result, and works out the maximum HP last.
 * From then on HP and the skill gauge are cut to their ranges on each store, and the status
 * questions are answered from the unit's buff list.
 */
#include "common/Rules/Combatant.h"

#include <algorithm>

#include "base/Error.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Soldier.h"
#include "common/Rules/Formulas.h"
#include "common/Stats/CardStats.h"
#include "common/Stats/Parsers.h"

namespace salient {
namespace {

/// What a unit brings along from its rows.
constexpr std::string_view kStatColumns[] = {
    "hpMax",           "physicAttack",     "physicDefense", "attackSpeed", "hit",       "dodge",
    "criticalGaiLv",   "criticalBeiLv",    "shock",         "puncture",    "explosion", "shockDefense",
    "punctureDefense", "explosionDefense", "plain",         "mountain",    "thetown",   "rainyDay",
    "snowyDay"};

std::string_view kindOf(const UnitSpec& spec) {
    return spec.isMonster ? "怪物" : "士兵";
}

// An id of 0 is what an unfilled spec holds, so it is refused before a table is read. The returned
// row is never null.
const Row& templateRow(const UnitSpec& spec) {
    base::require(spec.id != 0, "角色的id为必需的参数！");
    const Row* row = spec.isMonster ? DataManager::getMonster(spec.id) : DataManager::getRoleProperty(spec.id);
    base::require(row, "找不到角色[{}]{}属性", kindOf(spec), spec.id);
    return *row;
}

// A monster names its skill in its own row. A troop's skill depends on its stars, with the
// template's star level standing in when the spec has none, and tactical fights read a different
// column of the same row.
Skill skillOf(const UnitSpec& spec, const Row& row) {
    std::optional<Skill> skill;
    if (spec.isMonster) {
        skill = Skill::find(row.integer("skillIDs"));
    } else if (const Row* ids =
                   DataManager::getDataItemByTwoKey("StarLevelSkillIDsTemp", "tempID", spec.id, "starLevel",
                                                    spec.star.value_or(row.integer("starLevel")))) {
        skill = Skill::find(ids->integer(spec.isTacticsFight ? "starLevelTacticsSkillIDs" : "starLevelSkillIDs"));
    }
    base::require(skill, "找不到角色[{}]{}的技能[{}]数据", kindOf(spec), spec.id, row.text("skillIDs"));
    return std::move(*skill);
}

// Both rows are checked before either is laid on, so a missing one throws while the properties are
// still untouched.
void overlayTroopRows(UnitProperties& properties, const UnitSpec& spec) {
    const Row* level = DataManager::getLevel(spec.id, spec.level);
    base::require(level, "找不到角色[士兵]{}的等级[{}]数据", spec.id, spec.level);
    base::require(spec.jieduan, "士兵的阶段[jieduan]为必需的参数！ ");
    const Row* stage = DataManager::getSoldierJieDuanFusion(spec.id, *spec.jieduan);
    base::require(stage, "找不到士兵[{}]阶段[{}]的数据", spec.id, *spec.jieduan);
    properties.overlay(*stage);
    properties.overlay(*level);
}

// A replacement covers just the four main stats; hit, dodge, terrain and the other columns still
// come from the rows.
PropertyAddition statsOf(const UnitProperties& properties, const std::optional<MainStats>& replacement) {
    PropertyAddition stats;
    for (const std::string_view name : kStatColumns) stats.column(name) = properties.number(name);
    if (replacement) {
        stats.hpMax = replacement->hpMax;
        stats.physicAttack = replacement->physicAttack;
        stats.physicDefense = replacement->physicDefense;
        stats.attackSpeed = replacement->attackSpeed;
    }
    return stats;
}

// The percentages apply to the stats after any replacement: an hpMax of 2000 with 15 per cent
// gives 300.
MainStats shareOf(const PropertyAddition& stats, const MainStats& percent) {
    return {.hpMax = stats.hpMax * percent.hpMax / 100,
            .physicAttack = stats.physicAttack * percent.physicAttack / 100,
            .physicDefense = stats.physicDefense * percent.physicDefense / 100,
            .attackSpeed = stats.attackSpeed * percent.attackSpeed / 100};
}

}  // namespace

UnitSpec UnitSpec::ofCard(const SoldierSnap& card) {
    UnitSpec spec;
    spec.id = card.tempID;
    spec.level = card.level;
    spec.jieduan = card.jieDuan;
    // Stars of 0 stay absent, so that creation falls back on the template's star level.
    if (card.star > 0) spec.star = card.star;
    spec.equipment = EquipPropertyParser::getParser(card.soldierEquipslotList);
    return spec;
}

Combatant Combatant::create(const UnitSpec& spec) {
    const Row& row = templateRow(spec);
    Combatant unit;
    unit.s = skillOf(spec, row);
    unit.p.overlay(row);
    if (!spec.isMonster) overlayTroopRows(unit.p, spec);

    const UnitProperties& p = unit.p;
    unit.tempID = spec.id;
    unit.tempTotalID = p.integer("tempTotalID");
    unit.isMonster = spec.isMonster;
    unit.isTacticsFight = spec.isTacticsFight;
    unit.occupation = static_cast<Occupation>(p.integer("occupation"));
    unit.jieDuan = spec.jieduan.value_or(p.integer("jieDuan"));
    unit.starLevel = spec.star.value_or(p.integer("starLevel"));
    unit.actionWay = static_cast<AttackMode>(p.integer("actionWay"));
    unit.attackNumber = p.integer("attackNumber");
    unit.damageType = static_cast<Constant::CardProperty>(p.integer("damageType"));
    unit.groupSkill = Tool::splitIntegers(p.text("groupSkill"), ',');

    unit.l = statsOf(p, spec.property);
    if (!spec.isMonster) unit.starAdd = starBonus(unit.occupation, unit.starLevel);
    unit.addition = shareOf(unit.l, spec.addition);
    unit.parser = spec.equipment;
    unit.c = spec.commander;
    unit.level = p.integer("level");
    // The formula is handed the unit itself, so this must follow the stats, bonuses, equipment and
    // commander above. The player's bonus is still empty here, which is what makes this the bare
    // maximum.
    unit.maxhp = unit.bareMaxhp = Formula::getMaxHP(unit);
    unit.hp = spec.hp.value_or(unit.maxhp);
    return unit;
}

void Combatant::setLastDamageSkill(const Skill* skill) {
    // Clearing first means that a normal hit, or a skill without an effect for this arm, wipes
    // what an earlier skill left behind.
    dieWay.clear();
    if (!skill) return;
    for (std::size_t i = 0; i < std::min(kTroopOccupations.size(), skill->deathEffect.size()); ++i) {
        // The effects are listed in the order of kTroopOccupations, and "0" stands for none. A
        // list that is too short leaves the later arms with the ordinary death.
        if (kTroopOccupations[i] == occupation && skill->deathEffect[i] != "0") dieWay = skill->deathEffect[i];
    }
}

bool Combatant::isSoldier() const {
    return occupation == Occupation::Infantry;
}

bool Combatant::isTank() const {
    return occupation == Occupation::Tank;
}

bool Combatant::isCannon() const {
    return occupation == Occupation::Artillery;
}

void Combatant::takeBonus(const PlayerBonus& bonus) {
    playerBonus = bonus;
    // The bare maximum keeps its value from creation.
    maxhp = Formula::getMaxHP(*this);
}

HpChange Combatant::setHP(double value) {
    // The change is taken before HP is overwritten and uses the uncut value. With 50 of 200 HP,
    // storing -30 returns 0.25 and -0.15 while HP becomes 0. A maximum of 0 returns two zeros
    // instead of dividing.
    const HpChange change = maxhp > 0 ? HpChange{hp / maxhp, value / maxhp} : HpChange{0, 0};
    hp = std::max(0.0, std::min(value, maxhp));
    return change;
}

void Combatant::setSkillCD(int value) {
    skillCD = std::max(0, std::min(value, s.coolDownRoundTotal));
}

// Paralysis counts here and in isPinned, so that one buff costs the unit both its turn and its
// movement.
bool Combatant::isStunned() const {
    return buff.getBuff(EffectId::kStun) || buff.getBuff(EffectId::kParalysis);
}

// Besides the general silence, each arm has one of its own, which does nothing to a unit of
// another arm.
bool Combatant::isSilenced() const {
    return buff.getBuff(EffectId::kSilence) || (isSoldier() && buff.getBuff(EffectId::kSilenceInfantry)) ||
           (isTank() && buff.getBuff(EffectId::kSilenceTank)) ||
           (isCannon() && buff.getBuff(EffectId::kSilenceArtillery));
}

bool Combatant::isPinned() const {
    return buff.getBuff(EffectId::kPinned) || buff.getBuff(EffectId::kParalysis);
}

}  // namespace salient
