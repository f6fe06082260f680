/*
 * Turns the outcomes of a fight into the orders of a battle record. `TargetLog` groups the amounts
 * by effect id, and its effects go into the targets of an order. `RecordWriter` appends orders as
 * its methods are called, each type filling its own data field, so calls must follow the course of
 * the battle and `end` comes last.
 */
#include "common/Rules/RecordWriter.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "common/Rules/RecordDamage.h"

namespace salient {
namespace {

// Indexed by serial less one, so serials must run from 1 to 9.
constexpr std::array kArmySlots{&VArmy::s1, &VArmy::s2, &VArmy::s3, &VArmy::s4, &VArmy::s5,
                                &VArmy::s6, &VArmy::s7, &VArmy::s8, &VArmy::s9};

// Joins lambdas into one visitor. `std::visit` needs a case for each alternative, so a new outcome
// type will not compile until it gets one.
template <class... Cases>
struct Overloaded : Cases... {
    using Cases::operator()...;
};

std::string sideCode(Side side) {
    return side == Side::Left ? "a" : "b";
}

// The flag is written as 1 or 0: skill 12, part 3 against the enemy gives "12|3|1".
std::string skillCode(int commanderSkillId, int partId, bool strikesEnemy) {
    return fmt::format("{}|{}|{:d}", commanderSkillId, partId, strikesEnemy);
}

}  // namespace

std::optional<VSoldier>& soldierAt(VArmy& army, Slot slot) {
    return army.*kArmySlots[serialOf(slot) - 1];
}

const std::optional<VSoldier>& soldierAt(const VArmy& army, Slot slot) {
    return army.*kArmySlots[serialOf(slot) - 1];
}

void TargetLog::add(const Outcomes& outcomes, int attackEffect) {
    using namespace outcome;
    // Fourteen significant digits drop trailing zeros and rounding noise: 120.0 becomes "120", and
    // 0.1 + 0.2 becomes "0.3".
    const auto note = [this](int effectId, double amount) { append(effectId, fmt::format("{:.14g}", amount)); };
    // A miss, or damage without an effect id, goes under `attackEffect`, so one attack may read
    // "120,miss,95". A purge has no amount and gets 0.
    const Overloaded noteOutcome{
        [&](const Missed&) { append(attackEffect, std::string(kRecordedMiss)); },
        [&](const Damaged& hit) { note(hit.effectId != 0 ? hit.effectId : attackEffect, hit.amount); },
        [&](const Bled& tick) { note(tick.effectId, tick.amount); },
        [&](const Healed& heal) { note(heal.effectId, heal.amount); },
        [&](const BuffApplied& buff) { note(buff.effectId, buff.value); },
        [&](const BuffsPurged& purge) { note(purge.effectId, 0); },
        [&](const SkillGaugeMoved& move) { note(move.effectId, move.amount); },
        [&](const Leeched& leech) { note(EffectId::kLeech, leech.amount); },
        [](const Restrained&) {},
        [](const Reflected&) {},
    };
    for (const Outcome& each : outcomes) std::visit(noteOutcome, each);
}

void TargetLog::append(int effectId, const std::string& amount) {
    const auto held = std::ranges::find(effects_, effectId, &VEffect::id);
    if (held == effects_.end()) {
        effects_.push_back({effectId, amount});
    } else {
        // Playback finds a hit's amount by its position, so amounts must be added in the order of
        // the hits.
        held->value += "," + amount;
    }
}

void RecordWriter::newRound(int round) {
    add(VOrderType::NewRound).data1 = VValue1{std::to_string(round)};
}

void RecordWriter::attack(Place attacker, int skillId, std::vector<VTarget> targets) {
    add(VOrderType::Attack).data4 = VValue4{recordFlag(attacker), std::move(targets), std::to_string(skillId)};
}

void RecordWriter::commanderSkill(Side caster, int commanderSkillId, int partId, Side struck,
                                  std::vector<VTarget> targets) {
    // The caster reads "a0" or "b0" here, but a bare "a" or "b" in `convergeFire`, where the enemy
    // flag is always set.
    add(VOrderType::CommanderSkill).data4 =
        VValue4{sideCode(caster) + "0", std::move(targets), skillCode(commanderSkillId, partId, struck != caster)};
}

void RecordWriter::convergeFire(Side caster, int commanderSkillId, int partId, VTarget target) {
    add(VOrderType::CommanderSkill).data4 =
        VValue4{sideCode(caster), {std::move(target)}, skillCode(commanderSkillId, partId, true)};
}

void RecordWriter::buffTick(Place unit, const Outcomes& ticks) {
    if (ticks.empty()) return;
    TargetLog log;
    // `Bled` and `Healed` bring their own effect ids, so the fallback id does not touch them.
    log.add(ticks, kNormalAttackEffect);
    add(VOrderType::BuffTick).data3 = VValue3{{VOnlyEffect{recordFlag(unit), log.effects()}}};
}

void RecordWriter::buffRemoval(Place unit, const std::vector<int>& effectIds) {
    if (effectIds.empty()) return;
    VOnlyEffect entry{recordFlag(unit), {}};
    for (int id : effectIds) entry.effectList.push_back({id, "0"});
    add(VOrderType::BuffRemoval).data3 = VValue3{{std::move(entry)}};
}

std::vector<VOrder> RecordWriter::end(Side winner) {
    add(VOrderType::End).data2 = VValue2{"", winner == Side::Left ? "left" : "right"};
    // Leaves the list empty, so the writer can begin another record.
    return std::exchange(orders_, {});
}

// The reference holds only until the next order is added, since the vector may move its elements;
// callers fill the order at once.
VOrder& RecordWriter::add(VOrderType type) {
    VOrder& order = orders_.emplace_back();
    order.type = type;
    return order;
}

}  // namespace salient
