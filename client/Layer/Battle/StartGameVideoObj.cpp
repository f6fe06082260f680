/*
 * Writes out a finished battle by hand: two camps at full strength and the orders that wear them
 * down until one side stands. Camps and orders meet only through the slots. A target such as "a2"
 * is slot 2 of the left side and "b4" slot 4 of the right, so moving a unit in a camp means
 * changing the orders that name its slot. Damage and deaths are entered separately and have to be
 * kept in agreement.
 */
#include "client/Layer/Battle/StartGameVideoObj.h"

#include "common/Rules/RecordWriter.h"

namespace salient::StartGameVideoObj {
namespace {

using enum Slot;
using namespace EffectId;

constexpr int kDefenseDown = 66;
constexpr bool kDies = true;

VSoldier monster(int id, int hp, int level, int star) {
    constexpr int kStage = 5;
    // The same figure fills hp and maxhp, so a unit starts unhurt.
    return {.id = id, .hp = hp, .maxhp = hp, .level = level, .star = star, .ismonster = true, .jieduan = kStage};
}

VCamp allies() {
    return {.name = "盟军精锐",
            .level = 100,
            .army = {.s1 = monster(115, 50000, 70, 3),
                     .s2 = monster(64, 50000, 70, 3),
                     .s4 = monster(35, 50000, 70, 3),
                     .s6 = monster(37, 50000, 70, 3),
                     .s7 = monster(116, 50000, 0, 0),
                     .s8 = monster(79, 50000, 70, 3)},
            .fv = 75757,
            .ld = 114,
            .sk = "20025|1,20031|1,20037|1,20043|1"};
}

VCamp enemies() {
    return {.name = "魔化德军",
            .level = 100,
            .army = {.s1 = monster(41, 70000, 70, 4),
                     .s4 = monster(82, 80000, 70, 4),
                     .s6 = monster(86, 90000, 70, 4),
                     .s7 = monster(42, 70000, 70, 4)},
            .fv = 77191,
            .ld = 90,
            .sk = "20073|1,20079|1,20085|1,20091|1"};
}

/// The same effects on several units.
std::vector<VTarget> on(std::initializer_list<const char*> flags, const std::vector<VEffect>& effects,
                        bool isdead = false) {
    // Each target gets the same effects and the same fate. Where damage or death differs between
    // units, the targets are written out singly instead.
    std::vector<VTarget> targets;
    for (const char* flag : flags) targets.push_back({flag, effects, isdead});
    return targets;
}

std::vector<VOrder> orders() {
    constexpr Side ally = Side::Left;
    constexpr Side enemy = Side::Right;
    RecordWriter record;
    record.attack({ally, s6}, 1243, on({"b4"}, {{kDamage, "22513"}, {kLeech, "6753"}}));
    record.attack({enemy, s1}, 1502, on({"a2", "a1"}, {{kDamage, "11216,11216"}, {kDefenseDown, "0.2"}}));
    record.attack({ally, s8}, 1509, on({"b1", "b4", "b7", "b6"}, {{kDamage, "7480,7912,8306"}}));
    record.attack({enemy, s7}, 1209, on({"a1", "a4", "a7"}, {{kDamage, "6120,6385,6644"}}));

    // The player's air strike breaks the enemy's front.
    record.commanderSkill(ally, 20025, 30252, enemy,
                          {{"b1", {{kFixedDamage, "23480,24615"}}, kDies},
                           {"b4", {{kFixedDamage, "17260,18133"}}, kDies},
                           {"b7", {{kFixedDamage, "14020,14377"}}},
                           {"b6", {{kFixedDamage, "6104,6350"}}}});
    record.newRound(2);
    // This is the blow that finishes b7: 23698 from the first round's volley, 28397 from the air
    // strike and 18237 here make 70332, just over its 70000.
    record.attack({ally, s7}, 1209, on({"b7"}, {{kDamage, "5966,6031,6240"}}, kDies));
    record.attack({enemy, s6}, 1101, {{"a2", {{kDamage, "31877"}}, kDies}, {"a1", {{kDamage, "15938"}}, kDies}});
    record.attack({ally, s4}, 1212, on({"b6"}, {{kDamage, "4410,4587"}}));

    // The marshal's bombers answer.
    record.commanderSkill(enemy, 20079, 30792, ally, on({"a4", "a6", "a7", "a8"}, {{kFixedDamage, "58800"}}, kDies));
    // By now the six allied units are marked dead, while b6 has lost only 45149 of its 90000.
    return record.end(enemy);
}

}  // namespace

VObj vobj() {
    return {allies(), enemies(), orders()};
}

}  // namespace salient::StartGameVideoObj
