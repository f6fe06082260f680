/*
 * Casts skills and normal attacks on one pair of units and checks both the HP and the outcomes
 * that come back. Combat::Damage takes the target first, changes both units in place and returns
 * what happened as a list of variants, in order. The tests cover hit and critical rolls, effects
 * that act at once, effects stored as buffs, reflection, strikes by a commander and the ticks at
 * the start of a round.
 */
#include "common/Rules/Hits.h"

#include <gtest/gtest.h>

#include "tests/common/Rules/Fixtures.h"

namespace salient {
namespace {

using enum EffectType;
using fixture::effect;
using fixture::rolls;

struct Effect {
    int id;
    EffectType type;
    double value;
};

Skill skillOf(const std::vector<Effect>& effects) {
    Skill skill;
    for (const Effect& each : effects) skill.effects.push_back({effect(each.id, each.type), each.value, 2});
    return skill;
}

class Hits : public testing::Test {
protected:
    // Uses the default dice, so damage is full and nothing is critical. HP, buffs and beatState
    // carry over from one cast to the next within a test; each test starts with new units.
    Outcomes cast(const std::vector<Effect>& effects, HitArgs args = {}) {
        const Skill skill = skillOf(effects);
        return Combat::Damage(target, attacker, &skill, args, rolls());
    }

    Combatant attacker = fixture::unit();
    Combatant target = fixture::unit();
};

TEST_F(Hits, RollsIncludeTheirThresholds) {
    const struct {
        int hitRoll, critRoll;
        bool isSureShot;
        double hpLeft;
    } cases[] = {{7500, 1, false, 700}, {7501, 1, false, 1000}, {0, 0, false, 550}, {7501, 0, true, 700}};
    // A dodge of 1250 takes a quarter off a certain hit, so a roll of 7500 still lands and 7501
    // misses. A critical needs a roll of 0 and does 450 instead of 300. A sure shot lands on 7501,
    // but its roll of 0 is no critical.
    target.l.dodge = 1250;
    for (const auto& each : cases) {
        target.hp = 1000;
        attacker.isSureShot = each.isSureShot;
        const Outcomes outcomes = Combat::Damage(target, attacker, nullptr, {}, rolls({each.hitRoll, each.critRoll}));
        EXPECT_EQ(target.hp, each.hpLeft);
        EXPECT_EQ(std::holds_alternative<outcome::Missed>(outcomes.front()), each.hpLeft == 1000);
    }
    cast({{14, Damage, 100}});
    EXPECT_EQ(target.hp, 400) << "a skill never misses";
}

TEST_F(Hits, ANormalHitIsRoundedDownAndReportsTheUncutHp) {
    attacker.l.physicAttack = 301;
    target.hp = 100;
    const Outcomes outcomes = Combat::Damage(target, attacker, nullptr, {.hurtrate = 0.5}, rolls());
    ASSERT_EQ(outcomes.size(), 2u);
    const auto& damaged = std::get<outcome::Damaged>(outcomes[0]);
    // 301 * 0.5 is 150.5, rounded down to 150. The reported share runs on to (100 - 150) / 1000 =
    // -0.05, while the unit's own HP stops at 0.
    EXPECT_EQ(damaged.amount, 150);
    EXPECT_EQ(damaged.hp.before, 0.1);
    EXPECT_EQ(damaged.hp.after, -0.05);
    EXPECT_EQ(target.hp, 0);
    EXPECT_TRUE(std::holds_alternative<outcome::Restrained>(outcomes[1]));
}

// Percentages refer to the 300 of a normal hit. Of 135, 136 and 137 just the one that suits a tank
// acts: 33.5% is 100.5, which becomes 101. Effect 99 gives the attacker 25% of the 600 dealt, and
// healing stops at the maximum HP.
TEST_F(Hits, EffectsThatActAtOnce) {
    const struct {
        std::vector<Effect> effects;
        double targetHp, attackerHp;
    } cases[] = {
        {{{14, Damage, 7}}, 800 - 21, 500},
        {{{14, Damage, 50}, {14, Damage, 50}}, 800 - 150 - 75, 500},
        {{{135, Damage, 100}, {136, Damage, 33.5}, {137, Damage, 100}}, 800 - 101, 500},
        {{{141, Damage, 40.5}}, 800 - 41, 500},
        {{{15, Damage, 100}, {96, Heal, 100}}, 800, 500},
        {{{95, Heal, 50}}, 950, 500},
        {{{142, Heal, 500}}, 1000, 500},
        {{{14, Damage, 200}, {99, Special, 25}}, 200, 650},
    };
    for (const auto& each : cases) {
        target.hp = 800;
        attacker.hp = 500;
        cast(each.effects);
        EXPECT_EQ(target.hp, each.targetHp) << each.effects[0].id;
        EXPECT_EQ(attacker.hp, each.attackerHp) << each.effects[0].id;
    }
}

TEST_F(Hits, TimedEffectsStoreTheirScaledValue) {
    // With an attack of 100, a stored percentage of the attack reads the same as the effect's own
    // number, as with the 7 of effects 15 and 96.
    attacker.l.physicAttack = 100;
    const std::pair<Effect, std::optional<double>> cases[] = {
        {{21, Buff, 20}, 0.2}, {{66, Debuff, 20}, -0.2}, {{201, Buff, 20}, 20}, {{202, Debuff, 20}, -20},
        {{86, Control, 3}, 3}, {{125, Special, 40}, 40}, {{15, Debuff, 7}, 7},  {{96, Buff, 7}, 7},
        {{152, Buff, 7}, 7},   {{213, Debuff, 6.5}, 7},  {{139, Status, 1}, 1}, {{138, Status, 1}, std::nullopt},
    };
    for (const auto& [applied, stored] : cases) {
        cast({applied});
        const auto* buff = target.buff.getBuff(applied.id);
        EXPECT_EQ(buff ? std::optional(buff->effectValue) : std::nullopt, stored) << applied.id;
    }
    EXPECT_TRUE(target.isStunned() && target.isSilenced() && !target.isPinned());

    // 113 removes what was applied as a debuff and 118 what was applied as a buff, both in the
    // order of casting. The control, special and status entries 86, 125 and 139 survive.
    EXPECT_EQ(std::get<outcome::BuffsPurged>(cast({{113, Special, 0}})[0]).removed, (std::vector{66, 202, 15, 213}));
    EXPECT_EQ(std::get<outcome::BuffsPurged>(cast({{118, Special, 0}})[0]).removed, (std::vector{21, 201, 96, 152}));
    EXPECT_EQ(target.buff.buffList().size(), 3u);
}

TEST_F(Hits, OnlyATargetsFirstHitCarriesTheOtherEffects) {
    // The other effects are held back only while beatState and dmgTimes are both above 1. Effect
    // 103 raises skillCD no further than the unit's total of 3, and 108 lowers it no further than
    // 0.
    target.beatState = 2;
    cast({{14, Damage, 100}, {103, Special, 1}}, {.dmgTimes = 2});
    EXPECT_EQ(target.hp, 700);
    EXPECT_EQ(target.skillCD, 0);
    target.beatState = 1;
    cast({{103, Special, 5}}, {.dmgTimes = 2});
    EXPECT_EQ(target.skillCD, 3);
    target.beatState = 2;
    cast({{108, Special, 5}});
    EXPECT_EQ(target.skillCD, 0);
}

TEST_F(Hits, ReflectionAnswersEnemiesOnly) {
    cast({{151, Buff, 30}}, {.isHealSkill = true});
    cast({{95, Heal, 100}}, {.isHealSkill = true});
    EXPECT_EQ(attacker.hp, 1000);
    attacker.l.physicAttack = 101;
    const Outcomes outcomes = Combat::Damage(target, attacker, nullptr, {}, rolls());
    // 30% of 101 is 30.3, which is reflected as 31.
    EXPECT_EQ(std::get<outcome::Reflected>(outcomes.back()).amount, 31);
    EXPECT_EQ(attacker.hp, 969);
}

TEST_F(Hits, ACommanderStrikesWithAHundredAndNoAttacker) {
    Skill skill = skillOf({{14, Damage, 400}, {99, Special, 50}, {95, Heal, 50}, {96, Buff, 50}});
    skill.deathEffect = {"burnt", "blown"};
    // 100 * 400% * 0.25 takes 100 HP. The other three effects yield no outcome, and the tank takes
    // the second death text.
    EXPECT_EQ(Combat::DamagedByCommander(target, skill, {.hurtrate = 0.25}).size(), 1u);
    EXPECT_EQ(target.hp, 900);
    EXPECT_EQ(target.dieWay, "blown");
    target.occupation = Occupation::Artillery;
    Combat::DamagedByCommander(target, skill, {});
    EXPECT_EQ(target.dieWay, "");
}

TEST_F(Hits, DamageOverTimeTicksFirstAndNeverKills) {
    // The damage acts first although the healing was cast first: 50 would kill at 30 HP, so 1 HP
    // is left and the 5 make it 6. The outcome still reports the full 50.
    cast({{152, Buff, 5}, {213, Debuff, 50}});
    target.hp = 30;
    const Outcomes ticks = Combat::BuffRoundStart(target);
    ASSERT_EQ(ticks.size(), 2u);
    EXPECT_EQ(std::get<outcome::Bled>(ticks[0]).amount, 50);
    EXPECT_EQ(target.hp, 6);
}

}  // namespace
}  // namespace salient
