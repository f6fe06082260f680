/*
 * Fights a battle to its end without a screen and writes each order down for playback. `fight`
 * applies the group skills and then runs rounds; within a round, units take turns from a queue,
 * and before each turn both commanders may release a skill. Every order follows the same path:
 * collect victims, deal all hits, write the record, then let `settle` clear the fallen. The record
 * reads the victims' final HP, so clearing must come last. Both `Team`s are shared state, which
 * the rules see through `armies_`.
 */
#include "common/Rules/BattleSimulation.h"

#include <algorithm>
#include <cmath>

#include "common/Data/DataManager.h"
#include "common/Rules/FightQueue.h"
#include "common/Rules/GroupSkill.h"
#include "common/Rules/Hits.h"
#include "common/Rules/RecordDamage.h"
#include "common/Rules/RecordWriter.h"
#include "common/Rules/StageArmy.h"

namespace salient {
namespace {

/// A side while it fights. Fallen units leave their slots.
struct Team {
    explicit Team(const BattleSide& source, Side side);

    bool isBeaten() const {
        return std::ranges::none_of(units, [](const auto& unit) { return unit.has_value(); });
    }

    VCamp camp;
    SlotMap<std::optional<Combatant>> units;
    SlotMap<double> regained;            ///< The HP that their own skills have given back to them.
    std::vector<CommanderSkill> skills;  ///< The usable ones, the next to be released first.
    int commandPoints = 0;
};

Team::Team(const BattleSide& source, Side side)
    : camp{source.name, source.level, {}, source.fightValue, source.commander, formatKnownSkills(source.skills)},
      skills(analyzeCommanderSkill(source.skills, false)) {
    // A skill that costs nothing would pass the check of the points at every call of
    // `releaseNextSkill`.
    std::erase_if(skills, [](const CommanderSkill& skill) { return !skill.isUse || skill.usePointsCount <= 0; });
    for (Slot slot : kSlots) {
        const std::optional<UnitSpec>& spec = source.army[slot];
        // A unit without a given HP counts as unhurt; one with a given HP of 0 or less does not
        // take part.
        if (!spec || spec->hp.value_or(1) <= 0) continue;
        Combatant& unit = units[slot].emplace(Combatant::create(*spec));
        unit.side = side;
        unit.takeBonus(source.bonus);
        // After the bonus, so that an unhurt unit starts with the `maxhp` that the bonus has left
        // it. Rounding up turns 0.4 HP into 1, where the cast for the record would make it 0.
        unit.setHP(std::ceil(spec->hp.value_or(unit.maxhp)));
        soldierAt(camp.army, slot) = VSoldier{.id = unit.tempID,
                                              .hp = static_cast<int>(unit.hp),
                                              .maxhp = static_cast<int>(unit.maxhp),
                                              .level = unit.p.integer("level"),
                                              .star = unit.starLevel,
                                              .ismonster = unit.isMonster,
                                              .jieduan = unit.jieDuan};
    }
}

/// A unit that the order being fought strikes, and what has happened to it so far.
struct Victim {
    Place place;
    double damageRate = 1;
    TargetLog log{};
    std::vector<int> purged{};

    void note(const Outcomes& outcomes, int attackEffect) {
        log.add(outcomes, attackEffect);
        for (const Outcome& each : outcomes) {
            // The purged IDs are kept until `settle`, since their removal is announced after the
            // order that caused it.
            if (const auto* purge = std::get_if<outcome::BuffsPurged>(&each)) {
                purged.insert(purged.end(), purge->removed.begin(), purge->removed.end());
            }
        }
    }
};

class Battle {
public:
    Battle(const BattleSide& left, const BattleSide& right, const Dice& dice)
        : left_(left, Side::Left), right_(right, Side::Right), dice_(dice) {}
    // `armies_` holds `this`, so a copy would go on reading the units of the battle it was copied
    // from.
    Battle(const Battle&) = delete;
    Battle& operator=(const Battle&) = delete;

    BattleResult fight() {
        for (Side side : kSides) applyGroupSkills(side);

        BattleResult result;
        for (int round = 1; !isDecided(); ++round) {
            writer_.newRound(round);
            // Round 20 is announced but not fought, so `rounds` ends at 19 at most. If a side is
            // empty from the start, the loop never runs and both `rounds` and `duration` stay 0.
            if (round == kRecordRoundLimit) break;
            result.rounds = round;
            result.duration += fightRound();
        }
        // Only the right side is asked: it wins as long as it has a unit left, also when the
        // rounds run out.
        result.winner = right_.isBeaten() ? Side::Left : Side::Right;
        result.record = {left_.camp, right_.camp, writer_.end(result.winner)};
        for (Slot slot : kSlots) {
            if (left_.units[slot]) result.leftHp[slot] = left_.units[slot]->hp;
            if (right_.units[slot]) result.rightHp[slot] = right_.units[slot]->hp;
        }
        result.rightRegained = right_.regained;
        return result;
    }

private:
    Team& team(Side side) { return side == Side::Left ? left_ : right_; }
    std::optional<Combatant>& at(Place place) { return team(place.side).units[place.slot]; }
    bool isDecided() const { return left_.isBeaten() || right_.isBeaten(); }

    void applyGroupSkills(Side side) {
        for (const GroupSkill& skill : collectGroupSkills(side, armies_)) {
            for (int id : skill.benefitSoldier) {
                if (const auto slot = findBeneficiary(skill, id, side, armies_)) setBenefit(skill, *at({side, *slot}));
            }
        }
    }

    /// Returns how much of the round had passed when the battle was decided: 1 if it goes on.
    double fightRound() {
        auto queue = sortFightQueue(armies_);
        const auto turns = static_cast<double>(queue.size());
        // The next to act stands at the back. A place whose unit has fallen since the queue was
        // sorted still uses up its turn, and commanders can release skills before it.
        for (; !queue.empty() && !isDecided(); queue.pop_back()) {
            for (Side side : kSides) {
                if (!isDecided()) releaseNextSkill(side);
            }
            if (!isDecided() && at(queue.back())) takeTurn(queue.back());
        }
        // The deciding turn is already popped here. If the third of six turns ends the battle,
        // three remain and the result is 0.5.
        return 1 - static_cast<double>(queue.size()) / turns;
    }

    void takeTurn(Place place) {
        Combatant& unit = *at(place);
        writer_.buffTick(place, Combat::BuffRoundStart(unit));
        // A stunned unit earns no command points for either side, and its skill counter stands
        // still because `act` is what moves it. Its buffs still reach `roundEnd`, so the stun
        // itself runs out.
        if (!unit.isStunned()) {
            act(place, unit);
            for (Side side : kSides) {
                int& points = team(side).commandPoints;
                points = std::min(points + kCommandPointsPerAction, kMaxCommandPoints);
            }
        }
        // `unit` refers into its slot, so nothing in `act` may empty the slot of the acting unit.
        writer_.buffRemoval(place, unit.buff.roundEnd());
    }

    /// An order needs a target, so a skill that finds none waits and the unit shoots instead.
    void act(Place place, Combatant& unit) {
        std::vector<Victim> victims;
        if (!unit.isSilenced() && unit.skillCD >= unit.s.coolDownRoundTotal) {
            victims = victimsOf(unit.s.battleEffectRange, place);
        }
        const Skill* skill = victims.empty() ? nullptr : &unit.s;
        if (!skill) victims = victimsOf(unit.actionWay, place);
        // With a cooldown of 2, the counter is 0 after a release, two turns of shooting raise it
        // to 2, and the third turn can release again. A silenced unit shoots and keeps counting.
        unit.setSkillCD(skill ? 0 : unit.skillCD + 1);
        if (victims.empty()) return;

        const double before = unit.hp;
        const double reflected = strike(unit, skill, victims, kNormalAttackEffect);
        // Measured before the reflected damage is taken, so that this does not eat into what the
        // unit has regained. A loss counts as 0.
        team(place.side).regained[place.slot] += std::max(0.0, unit.hp - before);
        writer_.attack(place, skill ? skill->tempID : 0, targetsOf(victims));
        settle(victims);
        takeReflection(place, reflected);
    }

    /// Deals all the hits of a shot or skill, and returns the damage that reflection has yet to send back.
    double strike(Combatant& attacker, const Skill* skill, std::vector<Victim>& victims, int attackEffect) {
        const int hits = skill ? skill->hitCount() : attacker.attackNumber;
        const bool isHeal = skill && isHealSkill(skill->battleEffectRange);
        double reflected = 0;
        // All victims take the first hit before any takes the second. A victim at 0 HP stays in
        // its slot through the remaining hits, since only `settle` removes it.
        for (int hit = 1; hit <= hits; ++hit) {
            for (Victim& victim : victims) {
                const Outcomes outcomes =
                    Combat::Damage(*at(victim.place), attacker, skill, {victim.damageRate, hit, isHeal}, dice_);
                victim.note(outcomes, attackEffect);
                if (const auto* back = outcomes.empty() ? nullptr : std::get_if<outcome::Reflected>(&outcomes.back())) {
                    // Undoes the loss that the hit has dealt to the attacker, because
                    // `takeReflection` deals the sum after the order. `before` is a fraction of
                    // `maxhp`: 0.75 of 1000 is put back to 750. Only the last outcome of a hit is
                    // looked at for a reflection.
                    attacker.setHP(std::round(back->hp.before * attacker.maxhp));
                    reflected += back->amount;
                }
            }
        }
        return reflected;
    }

    void takeReflection(Place place, double amount) {
        // This check also covers empty slots, for which `convergeFire` passes 0; the unit is
        // dereferenced only after it.
        if (amount <= 0) return;
        writer_.buffTick(place, Combat::tickOverTime(*at(place), EffectId::kFixedDamageOverTime, amount));
    }

    void releaseNextSkill(Side caster) {
        std::vector<CommanderSkill>& skills = team(caster).skills;
        // Only the front skill is considered. A cheaper one behind it waits until the front one
        // has been paid for and released.
        if (skills.empty() || skills.front().usePointsCount > team(caster).commandPoints) return;

        const CommanderSkill& skill = skills.front();
        if (skill.whetherFire) {
            convergeFire(caster, skill);
        } else {
            // Both parts are planned before either is played, so the first cannot change the
            // targets of the second.
            const CommanderRelease release = planRelease(skill, caster, {}, armies_);
            if (skill.selfSkill) playPart(caster, skill, *skill.selfSkill, caster, release.selfTargets);
            if (skill.enemySkill) playPart(caster, skill, *skill.enemySkill, opposite(caster), release.enemyTargets);
        }
        // Comes last, because `skill` refers to the front element. A skill that found no victims
        // goes to the back as well, without having cost anything.
        std::ranges::rotate(skills, skills.begin() + 1);
    }

    /// Playback charges for every order, and a skill of two parts is two orders.
    void pay(Side caster, const CommanderSkill& skill) {
        int& points = team(caster).commandPoints;
        // The second part can cost more than is left: with 40 points and a cost of 30, the first
        // part leaves 10 and the second 0.
        points = std::max(0, points - skill.usePointsCount);
    }

    void playPart(Side caster, const CommanderSkill& skill, const Skill& part, Side struck,
                  const std::vector<TargetEntry>& entries) {
        std::vector<Victim> victims = victimsOn(struck, entries);
        if (victims.empty()) return;
        for (int hit = 1; hit <= part.hitCount(); ++hit) {
            for (Victim& victim : victims) {
                // A part that strikes the caster's own side is passed on as a heal.
                const HitArgs args{victim.damageRate, hit, struck == caster};
                victim.note(Combat::DamagedByCommander(*at(victim.place), part, args), kNormalAttackEffect);
            }
        }
        pay(caster, skill);
        writer_.commanderSkill(caster, skill.tempID, part.tempID, struck, targetsOf(victims));
        settle(victims);
    }

    void convergeFire(Side caster, const CommanderSkill& skill) {
        const Side struck = opposite(caster);
        // Needs a living enemy, or there is no target to dereference; `fightRound` checks
        // `isDecided` before each release. The coefficient is a percentage, so 60 gives a rate of
        // 0.6.
        std::vector<Victim> victims =
            victimsOn(struck, {{*convergeTarget(struck, armies_), skill.fireCoefficient * 0.01}});
        SlotMap<double> reflected;
        // The shots of all units gather in the log of one victim and become a single order.
        // Reflection is kept by shooter, as each has to take its own share afterwards.
        for (Slot slot : kSlots) {
            if (auto& shooter = at({caster, slot}))
                reflected[slot] = strike(*shooter, nullptr, victims, kConvergeFireEffect);
        }
        pay(caster, skill);
        writer_.convergeFire(caster, skill.tempID, skill.enemySkill ? skill.enemySkill->tempID : 0,
                             targetsOf(victims).front());
        settle(victims);
        for (Slot slot : kSlots) takeReflection({caster, slot}, reflected[slot]);
    }

    std::vector<Victim> victimsOf(AttackMode mode, Place from) {
        // Must choose the side by the same test as `getTargetsByAttackMode`, which returns slots
        // without saying whose they are.
        return victimsOn(isHealSkill(mode) ? from.side : opposite(from.side),
                         FightAttackMode(armies_).getTargetsByAttackMode(mode, from.slot, from.side));
    }

    std::vector<Victim> victimsOn(Side side, const std::vector<TargetEntry>& entries) {
        std::vector<Victim> victims;
        for (const TargetEntry& entry : entries) {
            // Drops the empty slots that patterns such as `Everyone` name.
            if (at({side, entry.pos})) victims.push_back({{side, entry.pos}, entry.damageRate});
        }
        return victims;
    }

    std::vector<VTarget> targetsOf(const std::vector<Victim>& victims) {
        std::vector<VTarget> targets;
        for (const Victim& victim : victims) {
            // Reads the units in their slots, so it has to run before `settle` clears the fallen.
            targets.push_back({recordFlag(victim.place), victim.log.effects(), at(victim.place)->hp <= 0});
        }
        return targets;
    }

    /// After an order: the fallen leave, and the survivors' purged buffs are announced.
    void settle(const std::vector<Victim>& victims) {
        // A place may occur only once among the victims: a second entry for a fallen unit would
        // look into the slot just emptied.
        for (const Victim& victim : victims) {
            if (at(victim.place)->hp <= 0) {
                at(victim.place).reset();
            } else {
                writer_.buffRemoval(victim.place, victim.purged);
            }
        }
    }

    Team left_;
    Team right_;
    const Dice& dice_;
    // The pointers lead into the slots and are void once `settle` empties them, so no pointer may
    // be kept from one order to the next.
    const Armies armies_ = [this](Place place) { return at(place) ? &*at(place) : nullptr; };
    RecordWriter writer_;
};

}  // namespace

BattleSide stageSide(int bossId, const Dice& dice) {
    const Row& row = DataManager::requireItem("GuanKaBOSS", "bossID", bossId);
    BattleSide side;
    side.name = row.text("bossName");
    side.level = row.integer("bossLevel");
    const auto enemies = rollStageArmy(row, dice);
    for (Slot slot : kSlots) {
        if (!enemies[slot]) continue;
        UnitSpec& spec = side.army[slot].emplace();
        // No HP is set, so `Team` lets these monsters start at full strength.
        spec.id = enemies[slot]->id;
        spec.isMonster = true;
        side.fightValue += DataManager::requireItem("MonsterTemp", "tempID", spec.id).integer("abilityToFight");
    }
    return side;
}

BattleResult simulateBattle(const BattleSide& left, const BattleSide& right, const Dice& dice) {
    return Battle(left, right, dice).fight();
}

}  // namespace salient
