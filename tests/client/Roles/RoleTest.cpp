/*
 * Tests battle units on a bare stage, with their real animations but without a battle around them.
 * place() adds a unit and hooks its callbacks, so that hits go to hits_ and deaths are counted.
 * The tests then order attacks or deal damage, let time pass with stepFor() and compare what was
 * reported. Nothing is hurt by a shot unless a test passes the hit on, because the callback of
 * place() only records it.
 */
#include "client/Roles/Role.h"

#include <gtest/gtest.h>

#include "client/Roles/SkillCDBar.h"
#include "client/Roles/UIRole.h"
#include "common/Data/DataManager.h"
#include "tests/engine/Stage.h"

namespace salient {
namespace {

constexpr int kRifleman = 101;
constexpr int kRocketeer = 102;  // its skill flies
constexpr int kTank = 131;

class RoleTest : public engine::Stage {
protected:
    static RoleArgs troop(int id, int stage = 1) {
        RoleArgs args;
        args.id = id;
        args.jieduan = stage;
        return args;
    }

    // The unit belongs to the field, so the reference holds until it is removed. The step lets it
    // enter the stage before the test gives orders.
    Role& place(const RoleArgs& args) {
        Role* unit = field_->emplace<Role>(args);
        unit->DmgCallback = [this](Role&, const HitRecord& hit) { hits_.push_back(hit); };
        unit->DeadCallback = [this](Role&) { ++deaths_; };
        director.step();
        return *unit;
    }

    // Only the last hit of an attack should carry this mark. None would leave a turn open, and two
    // would end it twice.
    long turnsEnded() const { return std::ranges::count_if(hits_, &HitRecord::endsTurn); }
    long skeletonsOnField() const {
        return std::ranges::count_if(field_->children(), [](Node* node) { return node->className() == "Skeleton"; });
    }

    Node* field_ = scene->emplace<Node>();
    std::vector<HitRecord> hits_;
    int deaths_ = 0;
};

TEST_F(RoleTest, EveryTroopsShotAndSkillEndsItsTurnOnceStandingOrRunning) {
    // At six times the speed, the half second below gives each attack 3 seconds, which keeps the
    // pass over all the troops short.
    director.scheduler().setTimeScale(6);
    for (const Row* row : DataManager::getTempData("SoldierTemp")) {
        Role& unit = place(troop(row->integer("tempID")));
        for (const bool running : {false, true}) {
            // The unit keeps running through its attacks, so afterwards it must return to running
            // and not to standing.
            if (running) unit.Run();
            for (const auto attack : {&Role::Shoot, &Role::UseSkill}) {
                SCOPED_TRACE(
                    fmt::format("{} running {} skill {}", row->text("tempID"), running, attack != &Role::Shoot));
                int completions = 0;
                hits_.clear();
                (unit.*attack)({.target = {{Slot::s1}, {Slot::s2}},
                                .callback = [&] { ++completions; },
                                .targetPos = {{500, 0}, {600, 0}},
                                .fullScreenLayer = field_});
                director.stepFor(0.5f);
                EXPECT_EQ(turnsEnded(), 1);
                EXPECT_TRUE(!hits_.empty() && hits_.back().endsTurn());
                EXPECT_EQ(completions, 1);
                EXPECT_EQ(unit.animation(), running ? "run" : "adle");
            }
        }
        unit.removeFromParent();
    }
}

TEST_F(RoleTest, EachBatchLandsItsHitsBeforeTheNextIsFired) {
    // The interval is the time between two batches. All hits of one batch must land within it, so
    // three batches give three times attackNumber hits, and only the last ends the turn.
    for (const auto& [id, interval] : {std::pair{kRifleman, 0.9f}, {kTank, 0.3f}, {161, 0.3f}}) {
        Role& unit = place(troop(id));
        hits_.clear();
        for (int batch = 1; batch <= 3; ++batch) {
            unit.Shoot({.curTargetsBatch = batch, .allTargetsBatch = 3});
            director.stepFor(interval);
        }
        EXPECT_EQ(std::ssize(hits_), 3 * unit.combat().attackNumber) << id;
        EXPECT_EQ(turnsEnded(), 1) << id;
    }
}

TEST_F(RoleTest, EachProjectileHitsItsOwnTargetWithIndexOne) {
    place(troop(kRocketeer)).UseSkill({.target = {{Slot::s3}, {Slot::s7}}, .targetPos = {{500, 0}, {600, 0}}});
    director.stepFor(2);
    ASSERT_EQ(hits_.size(), 2U);
    // The second projectile has its own target but does not count on from the first: its hit is
    // number 1 again.
    EXPECT_EQ(hits_[1].hitIndex, 1);
    EXPECT_EQ(hits_[1].targets.at(0).pos, Slot::s7);
}

TEST_F(RoleTest, TheNumbersOfAVolleyCanBeRead) {
    Role& unit = place(troop(kTank));
    for (int frame = 0; frame < 60; ++frame) {
        // A volley of six numbers, in frames 0, 4, 8, 12, 16 and 20. The remaining frames watch
        // them until they have moved apart.
        if (frame < 24 && frame % 4 == 0) unit.ShowHurtNum(1234);
        director.step();
        std::vector<Rect> numbers;
        for (const Node* node : field_->children()) {
            if (node->className() == "BitmapLabel") numbers.push_back({node->position(), node->size()});
        }
        for (std::size_t i = 1; i < numbers.size(); ++i) {
            // Neighbours may overlap by less than 4 units in height; more would make the digits
            // run into each other.
            EXPECT_LT(numbers[i].intersection(numbers[i - 1]).size.height, 4) << frame;
        }
    }
}

TEST_F(RoleTest, AUnitWithoutHealthDiesOnceWhenItsFlinchEndsEvenIfItsActionsAreStopped) {
    Role& unit = place(troop(kTank));
    // Three deadly hits in successive frames, while the unit still flinches. None may kill it at
    // once, and together they may count as only one death.
    for (int hit = 0; hit < 3; ++hit) {
        unit.OnNormalDamage(unit.getHP());
        unit.Flash();
        EXPECT_EQ(deaths_, 0);
        director.step();
    }
    director.stepFor(0.7f);
    EXPECT_TRUE(unit.isDead());
    // Standing stops the unit's actions. It must neither bring the dead unit back to its feet nor
    // lead to a second death.
    unit.Stand();
    director.stepFor(3);
    EXPECT_EQ(deaths_, 1);
    EXPECT_TRUE(unit.animation().starts_with("die"));
}

TEST_F(RoleTest, WhoFallsBeforeHisAttackBeginsFiresNothingButIsDone) {
    for (const bool usesSkill : {false, true}) {
        int completions = 0;
        Role& unit = place(troop(kTank));
        // The shot is ordered when the health is already gone. The skill is ordered after a
        // scratch of 1, and the deadly hit follows before it begins. Either way the callback must
        // run once, or whoever waits for the attack would wait for ever.
        unit.OnNormalDamage(usesSkill ? 1 : unit.getHP());
        director.step();
        const AttackArgs args{.callback = [&] { ++completions; }};
        usesSkill ? unit.UseSkill(args) : unit.Shoot(args);
        unit.OnNormalDamage(unit.getHP());
        director.stepFor(3);
        EXPECT_EQ(completions, 1) << usesSkill;
        EXPECT_TRUE(hits_.empty());
        EXPECT_EQ(unit.ani_state(), AniState::Dead);
    }
}

TEST_F(RoleTest, AnAttackerKilledByReflectionFiresAllItsBatchesAndThenDies) {
    Role& attacker = place(troop(kRifleman));
    Role& target = place(troop(kTank));
    target.combat().buff.addBuff(EffectTemplate::load(EffectId::kReflection), 2, 1);
    attacker.combat().isSureShot = true;
    attacker.setHP(1);
    // Replaces the callback of place(), so that the hits really reach the target and its
    // reflection can strike back at the attacker's single point of health.
    attacker.DmgCallback = [&](Role& from, const HitRecord& hit) {
        hits_.push_back(hit);
        target.Damage(from, hit.skill, {.dmgTimes = hit.hitIndex});
    };
    for (int batch = 1; batch <= 2; ++batch) {
        // On the second pass the first batch has already been reflected. The death has to wait
        // until all batches are fired, or the turn would never be ended.
        EXPECT_FALSE(attacker.isDead());
        attacker.Shoot({.curTargetsBatch = batch, .allTargetsBatch = 2});
        director.stepFor(0.9f);
    }
    EXPECT_EQ(turnsEnded(), 1);
    EXPECT_EQ(attacker.ani_state(), AniState::Dead);
}

TEST_F(RoleTest, InPlaybackOnlyTheRecordKills) {
    RoleArgs args = troop(kTank);
    args.isrecord = true;
    Role& unit = place(args);
    // Damage far beyond the unit's health, but without the mark of death. In playback the record
    // decides, so the unit lives on; below, a hit of 1 with the mark is enough.
    unit.Record_Damage({.values = {"999999"}}, nullptr, nullptr);
    director.stepFor(2);
    EXPECT_FALSE(unit.isDead());
    for (int hit = 0; hit < 2; ++hit) {
        unit.Record_Damage({.values = {"1"}, .isdead = true}, nullptr, nullptr);
        director.stepFor(0.1f);
    }
    director.stepFor(2);
    EXPECT_EQ(deaths_, 1);
}

TEST_F(RoleTest, FollowersComeWithTheStageAndGoWithTheHealth) {
    struct Case {
        int stage;
        double health;
        std::size_t followers;
    };
    // Stage 5 has two followers at full health and one at half. Stage 3 keeps its one at exactly
    // 0.5, while stage 4 has lost it at 0.49.
    for (const Case& each : {Case{2, 1, 0}, {3, 0.5, 1}, {4, 0.49, 0}, {5, 1, 2}, {5, 0.5, 1}, {7, 0.2, 0}}) {
        Role& unit = place(troop(kRifleman, each.stage));
        unit.setHP(unit.combat().maxhp * each.health);
        EXPECT_EQ(unit.followTable().size(), each.followers) << each.stage << " at " << each.health;
    }
}

TEST_F(RoleTest, FollowersHaltWithAUnitThatStopsBeforeTheyHaveStarted) {
    Role& unit = place(troop(kRifleman, 5));
    unit.FastRun();
    // Comes in the same frame as the run, before the followers have set off. A start that is still
    // pending must be dropped, or they would run on beside a standing unit.
    unit.Stand();
    director.stepFor(2);
    for (const Follower* follower : unit.followTable()) EXPECT_EQ(follower->animation(), "adle");
}

TEST_F(RoleTest, BeingWeakenedTwiceLeavesOneStainAndDeathNone) {
    Role& unit = place(troop(kRifleman));
    // Weakened, recovered and weakened again. The second time must not add another stain to the
    // first.
    for (const double health : {0.4, 0.9, 0.3}) {
        unit.setHP(unit.combat().maxhp * health);
        director.stepFor(0.1f);
    }
    EXPECT_EQ(skeletonsOnField(), 1);
    unit.Dead();
    EXPECT_EQ(skeletonsOnField(), 0);
}

TEST_F(RoleTest, ABuffShowsOneLoopUntilItRunsOut) {
    Role& unit = place(troop(kTank));
    Skill skill;
    skill.effects = {{EffectTemplate::load(EffectId::kStun), 0, 2}};
    // The looping animation of an effect is a child whose tag is this base plus the effect's id,
    // so it can be counted.
    const int tag = Role::kBuffTagBase + EffectId::kStun;
    const auto loops = [&] { return std::ranges::count(unit.children(), tag, &Node::tag); };
    unit.DamagedByCommander(skill, {});
    // The same effect once more neither adds a second loop nor lengthens the first: its 2 rounds
    // are over after two round ends, not four.
    unit.DamagedByCommander(skill, {});
    unit.BuffRoundEnd();
    EXPECT_EQ(loops(), 1);
    unit.BuffRoundEnd();
    EXPECT_EQ(loops(), 0);
}

TEST_F(RoleTest, ItTakesTouchesOnItsBodyOnlyOnceItHasAHandler) {
    Role& unit = place(troop(kTank));
    unit.setPosition(400, 300);
    unit.setFlipX(true);
    int behind = 0;
    int onUnit = 0;
    field_->listenToTouches({.ended = [&](const Touch&) { ++behind; }});
    const auto tap = [this](Vec2 point) {
        director.touches().press(point);
        director.touches().release(point);
    };
    // The unit has no handler yet, so the tap goes through to the field. After the handler is set,
    // the same point belongs to the unit, while a tap below its feet still reaches the field.
    tap({420, 350});
    unit.setTouchBegan([&](const Touch&) { ++onUnit; });
    tap({420, 350});
    tap({420, 290});
    EXPECT_EQ(onUnit, 1);
    EXPECT_EQ(behind, 2);
}

TEST_F(RoleTest, PipsCountInWholeFifths) {
    auto* pips = field_->emplace<SkillCDBar>();
    for (const auto& [fraction, animation] :
         {std::pair{0.6, "ge_03"}, {0.5, "ge_02"}, {1.0, "jinengge"}, {0.0, "ge_00"}}) {
        pips->updateByPercent(fraction);
        director.stepFor(0.6f);
        EXPECT_EQ(pips->animation(), animation);
    }
}

TEST_F(RoleTest, AMenuUnitKeepsPerformingAndLeavesNothingBehind) {
    // Fifteen seconds at this speed are 300 for the unit, enough for it to run, shoot and use its
    // skill many times. If an effect were left behind each time, the counts of children below
    // would be exceeded.
    director.scheduler().setTimeScale(20);
    auto* unit = field_->emplace<UIRole>(troop(kRocketeer));
    std::set<std::string> played;
    unit->listen(unit, [&](const engine::SkeletonEvent& event) { played.insert(event.animation); });
    director.stepFor(15);
    EXPECT_TRUE(played.contains("run") && played.contains("shoot") && played.contains("skill_06"));
    EXPECT_LE(field_->childCount(), 2U);
    EXPECT_LE(unit->childCount(), 3U);
}

}  // namespace
}  // namespace salient
