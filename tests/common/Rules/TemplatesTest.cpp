// The rules that read the template database, on the sample game's rows.

#include <gtest/gtest.h>

#include "base/Error.h"
#include "common/Data/Columns.h"
#include "common/Data/DataManager.h"
#include "common/Rules/CommanderSkill.h"
#include "common/Rules/Formulas.h"
#include "common/Rules/GroupSkill.h"
#include "common/Rules/Hits.h"
#include "common/Rules/RecordDamage.h"
#include "common/Rules/StageArmy.h"
#include "tests/common/Rules/Fixtures.h"

namespace salient {
namespace {

using enum Slot;

// A soldier cannot be created without jieduan, so it is set here; the tests below spoil or raise
// single fields.
UnitSpec troopSpec(int id, int star = 1, int level = 1) {
    UnitSpec spec;
    spec.id = id;
    spec.level = level;
    spec.jieduan = 1;
    spec.star = star;
    return spec;
}

Combatant troop(int id, int star = 1) {
    return Combatant::create(troopSpec(id, star));
}

TEST(Combatant, TakesItsLevelStarAndSkillFromItsOwnRows) {
    UnitSpec spec = troopSpec(101, 3, 10);
    spec.equipment.hpMax = 7;
    spec.addition.hpMax = 100;
    const Combatant veteran = Combatant::create(spec);
    const Combatant recruit = troop(101);

    const double starHp = DataManager::requireItem("SoldierStar", "starLevel", 3).number("infantryHp");
    // The level row's HP is doubled before star and equipment are added. The addition of 100 is
    // not part of a new unit's HP.
    EXPECT_EQ(veteran.hp, DataManager::getLevel(101, 10)->number("hpMax") * 2 + starHp + 7);
    EXPECT_EQ(veteran.p.integer("level"), 10);
    EXPECT_EQ(recruit.p.integer("level"), 1);
    EXPECT_GT(veteran.s.effects[0].value, recruit.s.effects[0].value);

    // Given stats take the place of the level row: 46.5 * 2 + 7 makes the 100 that is expected on
    // top of the star's HP.
    spec.property = MainStats{.hpMax = 46.5};
    EXPECT_EQ(Combatant::create(spec).maxhp, starHp + 100);
}

// Each case spoils one field of a spec that otherwise works, so the message can come only from
// that field. The texts are compared whole, down to a trailing space.
TEST(Combatant, NamesTheRowThatIsMissing) {
    using Spoil = void (*)(UnitSpec&);
    const std::pair<Spoil, std::string_view> cases[] = {
        {[](UnitSpec& spec) { spec.isMonster = true; }, "找不到角色[怪物]101属性"},
        {[](UnitSpec& spec) { spec.star = 8; }, "找不到角色[士兵]101的技能[1001]数据"},
        {[](UnitSpec& spec) { spec.level = 101; }, "找不到角色[士兵]101的等级[101]数据"},
        {[](UnitSpec& spec) { spec.jieduan.reset(); }, "士兵的阶段[jieduan]为必需的参数！ "},
        {[](UnitSpec& spec) { spec.jieduan = 8; }, "找不到士兵[101]阶段[8]的数据"},
    };
    for (const auto& [spoil, message] : cases) {
        UnitSpec spec = troopSpec(101);
        spoil(spec);
        try {
            Combatant::create(spec);
            // Reached only if create did not throw.
            ADD_FAILURE() << message;
        } catch (const base::Error& error) {
            EXPECT_EQ(error.what(), message);
        }
    }
}

// Measures each soldier's skill by casting all its hits, sums the amounts by effect id and
// compares them with the percentages in the skill's "number" column. The highest roll on every die
// keeps criticals and spread out of the comparison.
TEST(Skills, TellWhatTheFirstOfTheirTargetsTakes) {
    using namespace EffectId;
    const Dice highest = [](int, int most) { return most; };
    for (const Row* row : DataManager::getTempData("SoldierTemp")) {
        Combatant attacker = Combatant::create(troopSpec(row->integer("tempID"), 1, 100));
        const Skill& skill = attacker.s;
        if (isHealSkill(skill.battleEffectRange)) continue;
        SCOPED_TRACE(skill.name);
        const int last = skill.effects.back().effect.id;
        // Damage that is bound to one occupation does nothing to the others, so the victim is
        // chosen to suit the skill's last effect.
        const int victim = last == kDamageTank ? 131 : last == kDamageArtillery ? 161 : 101;
        Combatant target = Combatant::create(troopSpec(victim, 1, 100));
        // CalculateDamage gives the share of one hit, so attackNumber brings it back to a whole
        // attack.
        const double normal = attacker.attackNumber * Formula::CalculateDamage(attacker, target, {}, highest);
        const auto reached = FightAttackMode::preview().getTargetsByAttackMode(skill.battleEffectRange, s4, Side::Left);

        std::map<int, double> done;
        for (int hit = 1; hit <= skill.hitCount(); ++hit) {
            for (const Outcome& each :
                 Combat::Damage(target, attacker, &skill, {reached.front().damageRate, hit}, highest)) {
                if (const auto* damaged = std::get_if<outcome::Damaged>(&each)) {
                    done[damaged->effectId] += damaged->amount;
                } else if (const auto* leeched = std::get_if<outcome::Leeched>(&each)) {
                    done[kLeech] += leeched->amount;
                } else if (const auto* buff = std::get_if<outcome::BuffApplied>(&each)) {
                    done[buff->effectId] += buff->value;
                }
            }
        }
        const std::vector<int> told = DataManager::getSkill(skill.tempID)->integers("number");
        // The margin of one percentage point absorbs the rounding of the separate hits.
        EXPECT_NEAR(told.front(), 100 * done[kDamage] / normal, 1);
        // Leeching and damage over time are told as a share of the skill's own damage, but damage
        // bound to an occupation as a share of a normal attack.
        if (last == kLeech || last == kDamageOverTime) {
            EXPECT_NEAR(told.back(), 100 * done[last] / done[kDamage], 1);
        }
        if (last >= kDamageInfantry && last <= kDamageArtillery) {
            EXPECT_NEAR(told.back(), 100 * done[last] / normal, 1);
        }
    }
}

// The hit number picks the value, counted from 1: hit 2 of "120", "80" takes 80 and leaves 420.
// Past the end the last value is used again, so hit 4 takes 120. Effects 99 and 66 count on the
// first hit alone. A recorded buff is reported but not stored, hence the empty list.
TEST(RecordDamage, ShowsTheRecordsAmounts) {
    const struct {
        RecordedHit hit;
        double targetHp, attackerHp;
        std::size_t outcomes;
    } cases[] = {
        {{14, {"120", "80"}, 2}, 420, 500, 1},
        {{0, {"miss", "80"}, 1}, 500, 500, 1},
        {{0, {"miss", "80", "120"}, 4}, 380, 500, 1},
        {{95, {"10", "20.5"}, 2}, 521, 500, 1},
        {{99, {"30"}, 1}, 500, 530, 1},
        {{99, {"30"}, 2}, 500, 500, 0},
        {{66, {"0.2"}, 1}, 500, 500, 1},
        {{66, {"0.2"}, 2}, 500, 500, 0},
    };
    for (const auto& each : cases) {
        Combatant target = fixture::unit();
        target.hp = 500;
        Combatant attacker = target;
        EXPECT_EQ(Combat::Record_Damage(target, &attacker, nullptr, each.hit).size(), each.outcomes);
        EXPECT_EQ(target.hp, each.targetHp) << each.hit.effectId;
        EXPECT_EQ(attacker.hp, each.attackerHp) << each.hit.effectId;
        EXPECT_TRUE(target.buff.buffList().empty());
    }
}

// At 100 points 20031 and 20007 tie at 30 and the earlier one is taken. A campaign stage leaves
// out 20031, whose last field is 0, and 20037 is out in both because its flag is false.
TEST(CommanderSkills, ThePickIsTheDearestUsableOne) {
    // These cost 20, 30, 30 and 40.
    const std::vector<KnownSkill> known{{20025, true, 1}, {20031, true, 0}, {20007, true, 1}, {20037, false, 1}};
    const auto pick = [&](bool isCampaignStage, int points) {
        const auto skills = analyzeCommanderSkill(known, isCampaignStage);
        const CommanderSkill* chosen = chooseMostCostSkill(skills, points);
        return chosen ? chosen->tempID : 0;
    };
    EXPECT_EQ(pick(false, 19), 0);
    EXPECT_EQ(pick(false, 29), 20025);
    EXPECT_EQ(pick(false, 100), 20031);
    EXPECT_EQ(pick(true, 100), 20007);
    EXPECT_EQ(formatKnownSkills(parseKnownSkills("20025|1,20031|0")), "20025|1,20031|0");
}

TEST(CommanderSkills, TheLineUpMeetsTheCondition) {
    const SkillCondition camp{.count = 2, .camp = 4};
    // Every listed template has to be present; further cards do no harm.
    const SkillCondition troops{.templates = {201, 231}};
    const struct {
        std::vector<LineUpTroop> lineUp;
        bool meetsCamp;
        bool meetsTroops;
    } kLineUps[] = {
        {{{401, 4}, {201, 2}}, false, false},
        {{{401, 4}, {431, 4}, {231, 2}, {201, 2}}, true, true},
        {{{201, 2}, {201, 2}}, false, false},  // Two cards of one troop are no pair.
        {{{201, 2}, {201, 2}, {231, 2}}, false, true},
    };
    for (const auto& [lineUp, meetsCamp, meetsTroops] : kLineUps) {
        EXPECT_EQ(camp.isMetBy(lineUp), meetsCamp);
        EXPECT_EQ(troops.isMetBy(lineUp), meetsTroops);
    }
}

TEST(CommanderSkills, UsersComeFromTheSavedLineUpAndAreNoTargets) {
    fixture::Field field;
    field.put(Side::Left, s1, troop(401));
    field.put(Side::Left, s2, troop(431));
    field.put(Side::Left, s3, troop(101));
    field.put(Side::Right, s5).hp = 10;
    field.put(Side::Right, s6).hp = 10;
    const std::vector<LineUpTroop> lineUp{{401, 4}, {101, 1}};

    const auto rally = planRelease(*CommanderSkill::find(20037), Side::Left, lineUp, field.armies());
    EXPECT_EQ(rally.users, (std::vector<Place>{{Side::Left, s3}}));
    EXPECT_EQ(rally.targets, (std::vector<Place>{{Side::Left, s1}, {Side::Left, s2}}));
    // All nine slots of the side are listed, although only three hold units.
    EXPECT_EQ(rally.selfTargets.size(), 9u);

    const auto raid = planRelease(*CommanderSkill::find(20079), Side::Left, {}, field.armies());
    EXPECT_EQ(raid.targets, (std::vector<Place>{{Side::Right, s5}, {Side::Right, s6}}));
    // Both enemies have 10 HP, and the tie goes to the earlier slot.
    EXPECT_EQ(convergeTarget(Side::Right, field.armies()), s5);
}

TEST(GroupSkills, ACombinationCountsOnceAndServesEachMemberAtItsStar) {
    // The squad 101, 131, 161 unlocks at two stars.
    fixture::Field field;
    Combatant& infantry = field.put(Side::Right, s1, troop(101, 2));
    field.put(Side::Right, s2, troop(101, 2));
    field.put(Side::Right, s4, troop(131, 3));
    EXPECT_TRUE(collectGroupSkills(Side::Right, field.armies()).empty());

    // The third member completes the squad even at one star, below the level at which its bonuses
    // unlock.
    field.put(Side::Right, s9, troop(161, 1));
    const auto skills = collectGroupSkills(Side::Right, field.armies());
    ASSERT_EQ(skills.size(), 7u);
    // 161 has too few stars to benefit. Of the two 101 units only the first slot is served, and
    // 131 finds no place here although it is listed, because its three stars belong to the next
    // entry.
    const GroupSkill& twoStars = skills[1];
    EXPECT_EQ(twoStars.benefitSoldier, (std::vector{101, 131}));
    EXPECT_EQ(findBeneficiary(twoStars, 101, Side::Right, field.armies()), s1);
    EXPECT_EQ(findBeneficiary(twoStars, 131, Side::Right, field.armies()), std::nullopt);
    EXPECT_EQ(benefitTexts(skills[2]), (std::vector<std::string>{"攻击+7%", "防御+7%"}));

    const double attack = Formula::getDamage(infantry);
    setBenefit(twoStars, infantry);
    // 1.06 has no exact binary form, so the comparison allows for rounding.
    EXPECT_DOUBLE_EQ(Formula::getDamage(infantry), attack * 1.06);
}

// The two listed rolls go to two positions, s1 and s7. A roll of 49 still falls on the first
// choice and 50 on the second, for the unit itself as well as for its isTaopao flag.
TEST(StageArmy, EachPositionRollsItsOwnChoice) {
    const Row& row = *DataManager::getGuankaBoss(6001);
    const auto low = rollStageArmy(row, fixture::rolls({49, 49}));
    const auto high = rollStageArmy(row, fixture::rolls({50, 50}));
    EXPECT_EQ(low[s1]->id, 501120);
    EXPECT_EQ(high[s1]->id, 511120);
    EXPECT_EQ(low[s7]->id, 531120);
    EXPECT_EQ(low[s7]->taopaoRound, 3);
    EXPECT_TRUE(low[s7]->isTaopao && !high[s7]->isTaopao);
    EXPECT_TRUE(low[s5]->isBoss && !low[s1]->isBoss);
    EXPECT_FALSE(low[s2]);
}

// A blank cell must not be read as the number 0, or rows that leave the column empty would lose
// their misses. The row is built in memory, so this needs no matching entry in the tables.
TEST(StageArmy, OnlyAWrittenZeroMakesEveryHitLand) {
    const auto columns = std::make_shared<Columns>("GuanKaBOSS", std::vector<std::string>{"whetherMissCrit"});
    for (const auto& [cell, isSure] : {std::pair{"", false}, {"0", true}, {"1", false}}) {
        EXPECT_EQ(hasOnlySureHits(Row(columns, Row::Texts{cell})), isSure) << cell;
    }
}

}  // namespace
}  // namespace salient
