/*
 * Runs whole simulated battles and checks that the record a battle leaves is enough to play it
 * again to the same end. Armies drawn at random from the template tables go through
 * simulateBattle; Replay then rebuilds the units from the record's opening armies, applies its
 * orders in turn through the Record functions, and is compared slot by slot with the HP in the
 * result. The other tests fix single rules on the winner and the starting HP.
 */
#include "common/Rules/BattleSimulation.h"

#include <gtest/gtest.h>

#include <set>

#include "base/Random.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Rules/RecordDamage.h"
#include "common/Rules/RecordWriter.h"
#include "tests/common/Rules/Fixtures.h"

namespace salient {
namespace {

UnitSpec troop(int id, int level) {
    UnitSpec spec;
    spec.id = id;
    spec.level = level;
    spec.jieduan = 1;
    return spec;
}

BattleSide randomSide(base::Random& random) {
    BattleSide side;
    const Row& commander = *random.pick(DataManager::getTempData("ZhiHuiGuanTemp"));
    for (int id : commander.integers("initSkills", ',')) side.skills.push_back({id + random.between(0, 2), true});
    // Slots are drawn with repeats and emplace overwrites, so twelve draws can leave fewer units,
    // but at least one stands.
    for (int count = random.between(1, 12); count > 0; --count) {
        const bool isMonster = random.between(0, 3) == 0;
        const Rows& rows = isMonster ? DataManager::getDataInsertTable("MonsterTemp", "level", 30)
                                     : DataManager::getTempData("SoldierTemp");
        side.army[random.pick(kSlots)].emplace(troop(random.pick(rows)->integer("tempID"), 25)).isMonster = isMonster;
    }
    return side;
}

/// Reads a record the way playback does, and holds it to the form that playback needs.
class Replay {
public:
    explicit Replay(const VObj& record) {
        for (Side side : kSides) {
            for (Slot slot : kSlots) {
                if (const auto& soldier = soldierAt(side == Side::Left ? record.left.army : record.right.army, slot)) {
                    UnitSpec spec = troop(soldier->id, soldier->level);
                    spec.isMonster = soldier->ismonster;
                    Combatant& unit = field_.put(side, slot, Combatant::create(spec));
                    // The spec holds only id, level and kind. The record's HP already includes the
                    // side's bonuses and earlier wounds, so it replaces what create computed.
                    unit.maxhp = soldier->maxhp;
                    unit.hp = soldier->hp;
                }
            }
        }
        for (const VOrder& order : record.orders) play(order);
    }

    double hp(Place place) { return field_.armies()(place) ? field_.armies()(place)->hp : 0; }

private:
    // Throws on a flag that cannot be read or that names an empty slot, and fails the test if an
    // order still uses a unit marked dead.
    Combatant& unit(const std::string& flag) {
        const Place place = parseRecordFlag(flag).value();
        Combatant& found = field_.units[place.side][place.slot].value();
        EXPECT_FALSE(found.isDead) << flag;
        return found;
    }

    void play(const VOrder& order) {
        if (order.type == VOrderType::BuffTick) {
            for (const VOnlyEffect& entry : order.data3->dataList) {
                for (const VEffect& effect : entry.effectList) {
                    Combat::RecordBuffRoundStart(unit(entry.flag), effect.id, Tool::ston(effect.value));
                }
            }
        } else if (order.type == VOrderType::Attack) {
            Combatant& attacker = unit(order.data4->from);
            // The order does not state its number of hits: skill "0" is the normal attack with the
            // unit's attackNumber, and another skill brings its own hitCount.
            hit(*order.data4, &attacker, order.data4->skill == "0" ? attacker.attackNumber : attacker.s.hitCount());
        } else if (order.type == VOrderType::CommanderSkill) {
            const Skill part = Skill::find(Tool::splitIntegers(order.data4->skill, '|').at(1)).value();
            // A one-letter source stands for a whole side, so the shots of its living units are
            // added up, such as 3 and 2 to 5. Otherwise the skill after the first bar gives the
            // count.
            hit(*order.data4, nullptr, order.data4->from.size() == 1 ? allShots(order.data4->from) : part.hitCount());
        }
    }

    int allShots(const std::string& commander) {
        int shots = 0;
        for (const auto& shooter : field_.units[commander == "a" ? Side::Left : Side::Right]) {
            if (shooter && !shooter->isDead) shots += shooter->attackNumber;
        }
        return shots;
    }

    void hit(const VValue4& order, Combatant* attacker, int hits) {
        ASSERT_FALSE(order.to.empty());
        // Hits run outermost so that hit 1 reaches every target before hit 2. The index counts
        // from 1 and tells Record_Damage which of the listed values to take.
        for (int index = 1; index <= hits; ++index) {
            for (const VTarget& target : order.to) {
                EXPECT_EQ(target.flag[0], order.to[0].flag[0]);
                for (const VEffect& effect : target.effectList) {
                    const RecordedHit recorded{effect.id, Tool::stringSplit(effect.value, ','), index, target.isdead};
                    if (Combat::isPlainDamage(effect.id)) {
                        EXPECT_EQ(std::ssize(recorded.values), hits);
                    }
                    Combat::Record_Damage(unit(target.flag), attacker, nullptr, recorded);
                }
            }
        }
        for (const VTarget& target : order.to) {
            // Deaths are marked only after the last hit, since unit() rejects the dead and the
            // remaining hits would still name them.
            EXPECT_EQ(unit(target.flag).hp == 0, target.isdead);
            unit(target.flag).isDead = target.isdead;
        }
    }

    fixture::Field field_;
};

TEST(BattleSimulation, RandomBattlesPlayBackToTheSameEnd) {
    base::Random random(7);
    std::set<VOrderType> orderTypes;
    std::set<Side> winners;
    for (int battle = 0; battle < 60; ++battle) {
        SCOPED_TRACE(battle);
        // The left side is drawn in a statement of its own: both sides share one generator, and
        // the order in which arguments are evaluated is unspecified.
        const BattleSide left = randomSide(random);
        const BattleResult result = simulateBattle(left, randomSide(random), rulesDice());
        Replay replay(result.record);
        for (Slot slot : kSlots) {
            EXPECT_EQ(replay.hp({Side::Left, slot}), result.leftHp[slot]);
            EXPECT_EQ(replay.hp({Side::Right, slot}), result.rightHp[slot]);
        }
        EXPECT_EQ(result.record.orders.back().data2.value().iswin == "right", result.winner == Side::Right);
        for (const VOrder& order : result.record.orders) orderTypes.insert(order.type);
        winners.insert(result.winner);
    }
    // Guards the test itself: the sixty battles must yield six order types and a win for each
    // side, or some kind would go unplayed.
    EXPECT_EQ(orderTypes.size(), 6u);
    EXPECT_EQ(winners.size(), 2u);
}

TEST(BattleSimulation, TheRightSideWinsByLastingOut) {
    BattleSide side;
    // A million extra HP is more than the fight can take away, so the battle ends without a kill.
    side.army[Slot::s1].emplace(troop(101, 1)).addition.hpMax = 1e6;
    const BattleResult result = simulateBattle(side, side, rulesDice());
    EXPECT_EQ(result.winner, Side::Right);
    EXPECT_EQ(result.record.orders.rbegin()[1].data1.value().data, "20");
}

TEST(BattleSimulation, ABonusFillsTheUnhurtAlone) {
    BattleSide side;
    side.army[Slot::s1] = side.army[Slot::s2] = troop(101, 1);
    const VObj plain = simulateBattle(side, side, rulesDice()).record;
    // A unit with a given hp counts as hurt and stays at 500, while s1, without one, starts at its
    // raised maximum.
    side.army[Slot::s2]->hp = 500;
    side.bonus.commander.hpMax = 300;
    const VArmy army = simulateBattle(side, side, rulesDice()).record.left.army;
    EXPECT_EQ(army.s1->maxhp, plain.left.army.s1->maxhp + 300);
    EXPECT_EQ(army.s1->hp, army.s1->maxhp);
    EXPECT_EQ(army.s2->hp, 500);
}

TEST(BattleSimulation, EveryStartingArmyWinsTheFirstStageButNotYetABoss) {
    for (const Row* choice : DataManager::getTempData("ChooseZhiHuiGuan")) {
        BattleSide recruits;
        // The column starts again at 1 for each choice, and counting it up gives each recruit a
        // separate slot.
        for (int column = 1; int id : choice->integers("initSoldiers"))
            recruits.army[slotAt(2, column++)] = troop(id, 1);
        EXPECT_EQ(simulateBattle(recruits, stageSide(1, rulesDice()), rulesDice()).winner, Side::Left);
        EXPECT_EQ(simulateBattle(recruits, stageSide(6001, rulesDice()), rulesDice()).winner, Side::Right);
    }
}

}  // namespace
}  // namespace salient
