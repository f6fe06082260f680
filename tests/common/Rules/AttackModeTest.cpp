/*
 * Checks which slots an attack reaches and at what damage rate, how a skill's events and shots
 * divide those targets, and in what order units stand in the fight queue. A Field from the
 * fixtures is filled slot by slot and its armies are handed to the code under test. Targets are
 * then spelled as slot and percentage, so the order of the hits is compared along with the slots
 * and rates.
 */
#include "common/Rules/AttackMode.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "common/Rules/FightQueue.h"
#include "common/Rules/HitRecord.h"
#include "tests/common/Rules/Fixtures.h"

namespace salient {
namespace {

using enum Slot;

/// "4:80 5:50" is s4 at 0.8, then s5 at 0.5.
template <class Targets>
std::string spell(const Targets& targets) {
    std::string text;
    for (const auto& target : targets) {
        text += fmt::format("{}{}:{:g}", text.empty() ? "" : " ", serialOf(target.pos), target.damageRate * 100);
    }
    return text;
}

TEST(AttackMode, ReachesTheSlotsOfItsPattern) {
    // Slots run from 1 to 9 in rows of three, so 1, 4 and 7 form the first column. Against 4 and
    // 6, mode 201 hits 4 alone, as 5 is empty, while 202 goes on to 6. Rates follow the order of
    // the hits, so 6 gets 50 there and not 20. Mode 301 takes the first column with anyone in it:
    // 2 and 8 when the enemies are 2, 6 and 8.
    const struct {
        int code;
        std::string_view enemies;
        std::optional<Slot> from;
        std::string_view expected;
    } cases[] = {
        {101, "123456789", s5, "4:100"},
        {102, "123456789", s5, "6:100"},
        {201, "123456789", s5, "4:80 5:50"},
        {202, "123456789", s5, "4:80 5:50 6:20"},
        {203, "123456789", s5, "5:30 2:30 4:30 6:30 8:30"},
        {301, "123456789", s5, "1:50 4:50 7:50"},
        {302, "123456789", s5, "3:50 6:50 9:50"},
        {303, "123456789", s5, "1:30 4:30 7:30 2:30 5:30 8:30"},
        {304, "123456789", s5, "3:30 6:30 9:30 2:30 5:30 8:30"},
        {305, "", s5, "1:25 2:25 3:25 4:25 5:25 6:25 7:25 8:25 9:25"},
        {101, "268", s4, "2:100"},
        {102, "268", s4, "6:100"},
        {201, "268", s4, "2:80"},
        {203, "268", s4, "2:30"},
        {301, "268", s4, "2:50 8:50"},
        {303, "268", s4, "2:30 8:30 6:30"},
        {304, "268", s4, "6:30 2:30 8:30"},
        {304, "15", s4, "5:30 1:30"},
        {203, "146", s4, "1:30 4:30"},
        {101, "15", s4, "1:100"},
        {201, "46", s4, "4:80"},
        {202, "46", s4, "4:80 6:50"},
        {202, "67", s4, "7:80"},
        {202, "69", s7, "9:80"},
        {101, "47", std::nullopt, "4:100"},
        {999, "47", s9, "7:100"},
        {203, "", s5, ""},
        {201, "", s5, ""},
    };
    for (const auto& each : cases) {
        // Each case is played from both sides, as a pattern must not depend on who attacks.
        for (Side acting : kSides) {
            fixture::Field field;
            // The digits must be 1 to 9, since the slot is used without a check. Nobody is put in
            // the acting slot, so the pattern rests on its position alone.
            for (char digit : each.enemies) field.put(opposite(acting), *slotOfSerial(digit - '0'));
            const auto targets =
                FightAttackMode(field.armies()).getTargetsByAttackMode(AttackMode{each.code}, each.from, acting);
            EXPECT_EQ(spell(targets), each.expected) << each.code << " against " << each.enemies;
        }
    }
}

TEST(AttackMode, PicksBySideClassAndWounds) {
    fixture::Field field;
    field.put(Side::Right, s1, fixture::unit(Occupation::Infantry)).hp = 500;
    Combatant& giant = field.put(Side::Right, s5, fixture::unit(Occupation::Tank));
    // Raising maxhp alone leaves hp as the fixture set it, so health as a share and health as a
    // number can rank the tank differently.
    giant.maxhp = 5000;
    field.put(Side::Right, s8, fixture::unit(Occupation::Artillery)).hp = 200;
    field.put(Side::Left, s3, fixture::unit(Occupation::Tank));
    const FightAttackMode resolver(field.armies());

    // The right side acts from s8. The 400 codes listed here find units of its own side, whereas
    // 504 finds s3, where only the left has one. For 409 and 505 an empty result is the right
    // answer.
    const std::pair<int, std::string_view> cases[] = {
        {401, "8:100"}, {402, "5:100"},       {404, "5:100"}, {405, "1:100"}, {406, "8:100"},
        {407, "1:100"}, {408, "5:100 8:100"}, {409, ""},      {504, "3:100"}, {505, ""},
    };
    for (const auto& [code, expected] : cases) {
        EXPECT_EQ(spell(resolver.getTargetsByAttackMode(AttackMode{code}, s8, Side::Right)), expected) << code;
    }

    // `giant` refers to this unit and must not be used from here on. The resolver was built
    // earlier and has to see the gap; of the two left, 8 has 200 hp against 500.
    field.units[Side::Right][s5].reset();
    EXPECT_EQ(spell(resolver.getTargetsByAttackMode(AttackMode::WeakestAlly, s1, Side::Right)), "8:100");
}

TEST(AttackMode, SelectsARowAPairOrAnySlots) {
    fixture::Field field;
    for (Slot slot : {s3, s4, s5, s6}) field.put(Side::Right, slot);
    const FightAttackMode resolver(field.armies());
    EXPECT_EQ(spell(resolver.getOneRowTarget(Side::Right)), "3:100");
    EXPECT_EQ(resolver.getOneRowTargetFar(Side::Right), (std::vector{s4, s3}));
    EXPECT_TRUE(resolver.getOneRowTargetFar(Side::Left).empty());
    // Rolls count from zero: 1 picks s2 and 0 picks s1. No army is passed in, so the slots may be
    // empty ones.
    EXPECT_EQ(FightAttackMode::getRandomTarget(2, fixture::rolls({1, 0})), (std::vector{s2, s1}));
    // Asking for nine slots yields six, the most that are handed out.
    EXPECT_EQ(FightAttackMode::getRandomTarget(9, fixture::rolls()).size(), 6u);
}

TEST(HitRecord, EventsAndShotsSplitTheTargets) {
    const auto targets = hitTargetsOf({{s3}, {s4}, {s7}, {s6}});
    // An event without a list of slots applies to all targets.
    EXPECT_EQ(targetsOfEvent(targets, "", SkillType::Row).size(), 4u);
    // The event's list sets the order, and slot 1 is skipped because it is not among the targets.
    EXPECT_EQ(spell(targetsOfEvent(targets, "1,4,3", SkillType::FullScreen)), "4:100 3:100");
    EXPECT_EQ(spell(targetsOfEvent(targets, "1,4", SkillType::Column)), "4:100");
    // For a row skill, 9 and 6 bring up 7 and 4, at the other end of their rows. The 2 adds
    // nothing, though 3 is a target in its row.
    EXPECT_EQ(spell(targetsOfEvent(targets, "9,6,2", SkillType::Row)), "7:100 4:100");

    const auto batches = batchesByColumn(targets);
    // Nobody stands in the middle column, and it gives no empty batch.
    ASSERT_EQ(batches.size(), 2u);
    EXPECT_EQ(spell(batches[0]), "4:100 7:100");
    EXPECT_EQ(spell(batches[1]), "3:100 6:100");
}

TEST(FightQueue, TheFastestStandsLastAndTheLeftWinsNearTies) {
    fixture::Field field;
    field.put(Side::Left, s1).l.attackSpeed = 10;
    field.put(Side::Right, s1).l.attackSpeed = 10.2;
    field.put(Side::Right, s2).l.attackSpeed = 10.05;
    field.put(Side::Right, s3).isDead = true;
    // The right's 10.05 is so close to 10 that the left still ranks ahead and stands nearer the
    // end. At 10.2 the lead is large enough to count, so that unit stands last. The dead one is
    // left out.
    EXPECT_EQ(sortFightQueue(field.armies()),
              (std::vector<Place>{{Side::Right, s2}, {Side::Left, s1}, {Side::Right, s1}}));
}

}  // namespace
}  // namespace salient
