/*
 * Pins the numbers that the battle formulas give for hand-built units: attack, defence, chances,
 * the damage of one hit, growth and commander values, and the way timed buffs start, refresh and
 * end. The formula tests begin with the fixture's plain unit and change just the fields they are
 * about, so an expected value can be worked out by hand. Fixed rolls replace chance, and the last
 * test covers the separate set in Role_Formula2.
 */
#include "common/Rules/Formulas.h"

#include <gtest/gtest.h>

#include "common/Rules/OlderFormulas.h"
#include "tests/common/Rules/Fixtures.h"

namespace salient {
namespace {

using namespace Formula;
using fixture::effect;

// A buff counts for nothing until roundStart, so that call has to follow. The property's number
// doubles as the effect id, which keeps buffs on different properties from replacing each other.
void addCountingBuff(Combatant& unit, FightProperty property, double value) {
    unit.buff.addBuff(effect(static_cast<int>(property), EffectType::Buff, property), 1, value);
    unit.buff.roundStart();
}

// The base is 300 + 60 + 40 = 400. The fractions 0.25 + 0.125 + 0.125 are summed to 0.5 before
// they multiply it, and the flat 30 + 7 - 2 = 35 is added unmultiplied, which gives 635.
TEST(Formulas, FractionsMultiplyTheBaseAndFlatAmountsComeAfter) {
    Combatant unit = fixture::unit();
    unit.starAdd.physicAttack = 60;
    unit.addition.physicAttack = 40;
    addCountingBuff(unit, FightProperty::PhysicAttack, 0.25);
    unit.groupSkillAddition.physicAttack = 0.125;
    unit.playerBonus.achievements.physicAttack = 0.125;
    unit.parser.physicAttack = 30;
    unit.playerBonus.commander.physicAttack = 7;
    addCountingBuff(unit, FightProperty::AsPhysicAttack, -2);
    EXPECT_EQ(getPhysicAttack(unit), 400);
    EXPECT_EQ(getDamage(unit), 400 * 1.5 + 35);

    // 1000 * 1.0001 is 1000.1, and maximum HP is rounded up.
    unit.playerBonus.achievements.hpMax = 0.0001;
    EXPECT_EQ(getMaxHP(unit), 1001);
}

TEST(Formulas, TerrainAndWeatherShiftDefenceHitAndDodge) {
    // A matching terrain rating adds 0.2% defence a point up to 100 points, so 50 gives 1100 and
    // 400 gives no more than 100 does. Weather is neutral at 50: rain shifts the hit chance and
    // snow the dodge chance, by 0.1 at most.
    const struct {
        double rating, defense, weatherShift;
    } cases[] = {{0, 1000, -0.1}, {50, 1100, 0}, {100, 1200, 0.1}, {400, 1200, 0.1}};
    for (const auto& [rating, defense, shift] : cases) {
        Combatant unit = fixture::unit();
        unit.l.physicDefense = unit.l.dodge = 1000;
        unit.l.mountain = unit.l.rainyDay = unit.l.snowyDay = rating;
        unit.current_terrain = Terrain::Mountain;
        unit.current_weather = Weather::Rain;
        EXPECT_NEAR(getDefense(unit), defense, 1e-9);
        EXPECT_NEAR(JudgeHit(unit), 1 + shift, 1e-9);
        EXPECT_NEAR(JudgeDodge(unit), 0.2, 1e-9);
        unit.current_terrain = Terrain::Town;
        unit.current_weather = Weather::Snow;
        EXPECT_EQ(getDefense(unit), 1000);
        EXPECT_EQ(JudgeHit(unit), 1);
        EXPECT_NEAR(JudgeDodge(unit), 0.2 + shift, 1e-9);
    }
}

TEST(Formulas, ChancesAreCappedFromAboveOnly) {
    Combatant unit = fixture::unit();
    unit.l.hit = unit.l.dodge = unit.l.criticalGaiLv = 50000;
    EXPECT_EQ(JudgeHit(unit), 2);
    EXPECT_EQ(JudgeDodge(unit), 0.5);
    EXPECT_EQ(JudgeCrit(unit), 0.5);
    // 50000 - 55000 leaves -5000, and 5000 points make a chance of 1, so the result is -1 and is
    // not raised to 0.
    addCountingBuff(unit, FightProperty::AsDodge, -55000);
    EXPECT_EQ(JudgeDodge(unit), -1);
}

// A skill is split by its own attackNumber, by fireTimes if the target has isTacticsFight set, and
// by the unit's attackNumber if it has no count itself: 300 becomes 150, 60 and 100.
TEST(Formulas, DamageOfOneHit) {
    using Units = void (*)(Combatant & attacker, Combatant & target);
    // The roll counts in ten-thousandths, and rounding up happens twice: 9001 turns 300 into
    // 270.03 and then 271, and three hits get 90.33 each and then 91. Healing skips roll, split
    // and rounding, so 300.5 comes back whole.
    const struct {
        std::string_view name;
        Units arrange;
        HitKind kind;
        int roll;
        double expected;
    } cases[] = {
        {"bare", [](auto&, auto&) {}, {}, 10000, 300},
        {"lowest roll", [](auto&, auto&) {}, {}, 9000, 270},
        {"rounded up after the roll", [](auto&, auto&) {}, {}, 9001, 271},
        {"defence", [](auto&, auto& t) { t.l.physicDefense = 7056 * 6; }, {}, 10000, 43},
        {"counter", [](auto&, auto& t) { t.occupation = Occupation::Infantry; }, {}, 10000, 345},
        {"countered", [](auto&, auto& t) { t.occupation = Occupation::Artillery; }, {}, 10000, 300},
        {"critical", [](auto& a, auto&) { a.l.criticalBeiLv = 600; }, {.isCritical = true}, 10000, 600},
        {"special attack",
         [](auto& a, auto& t) {
             a.damageType = Constant::CardProperty::PUNCTURE_ATTACK;
             // Only the stat that damageType selects counts: 130 less the target's 20 leaves 110,
             // which adds half to the 300, and the shock of 999 does nothing.
             a.l.puncture = 130, a.l.shock = 999, t.l.punctureDefense = 20;
         },
         {},
         10000,
         450},
        {"a full shield leaves the part that ignores defence, with a tenth of the special bonus",
         [](auto& a, auto& t) {
             a.damageType = Constant::CardProperty::SHOCK_ATTACK;
             a.l.shock = 550, a.parser.ignoringDefense = 250, t.parser.damageReduction = 500;
             addCountingBuff(t, FightProperty::ReduceHurt, 100);
         },
         {},
         10000,
         47},
        {"split and rounded up again", [](auto& a, auto&) { a.attackNumber = 3; }, {}, 9001, 91},
        {"no hits count as one", [](auto& a, auto&) { a.attackNumber = 0; }, {}, 10000, 300},
        {"skill in a battle",
         [](auto& a, auto&) { a.s.attackNumber = 2, a.s.fireTimes = 5; },
         {.isSkill = true},
         10000,
         150},
        {"skill on the map",
         [](auto& a, auto& t) { a.s.attackNumber = 2, a.s.fireTimes = 5, t.isTacticsFight = true; },
         {.isSkill = true},
         10000,
         60},
        {"skill without a count", [](auto& a, auto&) { a.attackNumber = 3; }, {.isSkill = true}, 10000, 100},
        {"heal",
         [](auto& a, auto& t) { a.l.physicAttack = 300.5, a.attackNumber = 3, t.l.physicDefense = 7056; },
         {.isHeal = true},
         9000,
         300.5},
    };
    for (const auto& each : cases) {
        Combatant attacker = fixture::unit();
        Combatant target = fixture::unit();
        each.arrange(attacker, target);
        EXPECT_EQ(CalculateDamage(attacker, target, each.kind, fixture::rolls({each.roll})), each.expected)
            << each.name;
    }
}

// Zero rounds last as long as one, so ids 1 and 2 end together. With all three counting the sum is
// 0.25 + 0.5 - 0.125 = 0.625; then id 3 is left alone for its second round.
TEST(Buffs, CountFromTheNextTurnAndRunOutTogether) {
    BuffManager buffs;
    buffs.addBuff(effect(1, EffectType::Buff, FightProperty::Hit), 0, 0.25);
    buffs.addBuff(effect(2, EffectType::Buff, FightProperty::Hit), 1, 0.5);
    buffs.addBuff(effect(3, EffectType::Debuff, FightProperty::Hit), 2, -0.125);
    EXPECT_TRUE(buffs.getBuff(1));
    EXPECT_EQ(buffs.getValInBuff(FightProperty::Hit), 0);
    buffs.roundStart();
    EXPECT_EQ(buffs.getValInBuff(FightProperty::Hit), 0.625);
    EXPECT_EQ(buffs.roundEnd(), (std::vector{1, 2}));
    EXPECT_EQ(buffs.getValInBuff(FightProperty::Hit), -0.125);
    EXPECT_EQ(buffs.roundEnd(), (std::vector{3}));
}

// An id is held only once. An equal or larger signed value takes over together with its rounds, so
// -0.2 replaces -0.3 although it is the weaker debuff, while -0.4 is refused and the old single
// round stays.
TEST(Buffs, AreRefreshedUnlessTheSignedValueIsSmaller) {
    const struct {
        double held, offered, kept;
        int rounds;
    } cases[] = {
        {0.3, 0.3, 0.3, 5}, {0.3, 0.4, 0.4, 5}, {0.3, 0.2, 0.3, 1}, {-0.3, -0.2, -0.2, 5}, {-0.3, -0.4, -0.3, 1}};
    for (const auto& each : cases) {
        BuffManager buffs;
        buffs.addBuff(effect(7, EffectType::Buff), 1, each.held);
        buffs.addBuff(effect(7, EffectType::Buff), 5, each.offered);
        ASSERT_EQ(buffs.buffList().size(), 1u);
        EXPECT_EQ(buffs.getBuff(7)->effectValue, each.kept);
        EXPECT_EQ(buffs.getBuff(7)->round, each.rounds);
    }
}

TEST(Formulas, GrowthFollowsTheLevelAndACommanderHisAffinity) {
    Combatant unit = fixture::unit(Occupation::Tank);
    // The samples include the ends of the range: level 100 still has a value, and 101 gives 0
    // instead of an error.
    const std::pair<int, int> growth[] = {{1, 10},   {10, 55},   {11, 70},    {30, 355},
                                          {50, 855}, {80, 2005}, {100, 3255}, {101, 0}};
    for (const auto& [level, expected] : growth) {
        unit.level = level;
        EXPECT_EQ(getGrowLv(unit), expected) << level;
    }
    EXPECT_EQ(getCommanderAffinity(unit) + getCommanderCharm(unit), 0);
    unit.c = UnitCommander{.meiLi = 100, .yongQi = 50, .tank = 4};
    EXPECT_EQ(getCommanderAffinity(unit), 0.8);
    EXPECT_EQ(getDamage(unit), 300) << "no formula reads him";
}

TEST(OlderFormulas, CountACommanderAndSplitSkillsByTheirShots) {
    Combatant unit = fixture::unit(Occupation::Tank);
    unit.c = UnitCommander{.meiLi = 100, .yongQi = 50, .tank = 4};
    EXPECT_EQ(Role_Formula2::getMaxHP(unit), 1264);
    EXPECT_NEAR(Role_Formula2::getDamage(unit), 300 + 50 * 2.468 * 0.8, 1e-9);

    Combatant target = fixture::unit(Occupation::Infantry);
    target.level = 1;
    target.l.physicDefense = 148.56;
    EXPECT_NEAR(Role_Formula2::getDamageReduction(target), 0.5, 1e-9);
    // Removing the commander brings the attack back to 300. Here fireTimes splits the skill even
    // though the target has no isTacticsFight set.
    unit.c.reset();
    unit.s.fireTimes = 3;
    EXPECT_EQ(Role_Formula2::CalculateDamage(unit, target, {.isSkill = true}, fixture::rolls()), 75);
}

}  // namespace
}  // namespace salient
