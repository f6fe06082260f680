/*
 * Runs a simulated battle as a chain of steps. A step looks for a verdict, then for a queued
 * commander skill, and otherwise gives the unit at the back of the queue its turn. The turn passes
 * control to animations; the hit that ends it returns through DmgCallback to RoundLoopEnd, which
 * schedules the next step. An emptied queue ends the round, and RoundEnd either decides the battle
 * or starts another. Health, coins and the round number are written to the shared runState along
 * the way.
 */
#include "client/Layer/Battle/RoundLoop.h"

#include <algorithm>
#include <utility>

#include "client/Global/RunState.h"
#include "common/Rules/FightQueue.h"

namespace salient {
namespace {

constexpr float kTurnPause = 1.2f;
constexpr float kReleaseDelay = 0.3f;
constexpr float kPauseAfterRelease = 0.7f;
constexpr float kDamageCountSeconds = 1;

constexpr float kCasterScale = 1.4f;
constexpr float kCasterGrowSeconds = 0.25f;

/// What the army has left. One that has come from a tactical map is judged by what it can take back there.
double healthLeft(const BattleHalf& half) {
    if (!runState.NEED_RETURN_MAP) return half.totalHP();
    double total = 0;
    // Health above the bare maximum is not counted: 130 HP with a bareMaxhp of 100 adds 100.
    for (const BattleUnit* unit : half.army()) total += std::min(unit->getHP(), unit->combat().bareMaxhp);
    return total;
}

}  // namespace

RoundLoop::RoundLoop(Battlefield& field, FightHud& hud, Rules rules, std::function<void(const Verdict&)> decided)
    : field_(field),
      hud_(hud),
      strike_(*emplace<CommanderStrike>(field, hud)),
      rules_(std::move(rules)),
      decided_(std::move(decided)),
      roundsBefore_(runState.GAME_PLAY_ROUND) {
    // Only units already on the field get a callback, so both armies must be enlisted before the
    // loop is made. The damage is dealt before the turn is ended.
    for (BattleUnit* unit : field_.units()) {
        unit->DmgCallback = [this, unit](Role&, const HitRecord& hit) {
            RoleDamageCallback(unit, struckBy(*unit, hit), hit);
            if (hit.endsTurn()) RoundLoopEnd(*unit);
        };
    }
    hud_.skillBar().onTap = [this](const CommanderSkill& skill) {
        if (!hud_.isAutoSkill()) queueCommanderSkill(skill);
    };
}

// Rounds

void RoundLoop::RoundStart() {
    // With 3 rounds played on the map, the first round here is stored as 4 while the HUD shows 1.
    runState.GAME_PLAY_ROUND = roundsBefore_ + rounds_ + 1;
    hud_.showRound(rounds_ + 1);
    fightQueue_.clear();
    for (const Place place : sortFightQueue(field_.armies())) fightQueue_.emplace_back(field_.at(place));
    field_.clearArmyBeatState();
    step();
}

void RoundLoop::stepAfter(float seconds) {
    delay(seconds, [this] { step(); });
}

void RoundLoop::step() {
    // Comes before the verdict, so that the stars and GAME_END_HP include the last hit.
    updateStars();
    if (const auto verdict = CheckGameEnd()) {
        // RoundEnd will not run for this round, so it is counted here: a battle decided in its
        // third round reports 3, not 2.
        ++rounds_;
        return decided_(*verdict);
    }
    // Takes the skill out of the queue, and no unit acts in this step. The chain goes on from
    // strike().
    if (const CommanderSkill* skill = std::exchange(queuedSkill_, nullptr)) {
        return delay(kReleaseDelay, [this, skill] { releaseCommanderSkill(*skill); });
    }
    // The queue has just been checked, so a skill chosen here waits for the next step, and the
    // next unit, if one is left, acts first.
    if (hud_.isAutoSkill()) {
        const CommanderSkillBar& bar = hud_.skillBar();
        if (const CommanderSkill* skill = chooseMostCostSkill(bar.skills(), bar.points())) queueCommanderSkill(*skill);
    }
    // Units may have fallen or been dismissed since the queue was built at the start of the round.
    std::erase_if(fightQueue_, [](const auto& unit) { return !unit || unit->getHP() <= 0; });
    if (fightQueue_.empty()) return RoundEnd();
    takeTurn(*fightQueue_.back());
}

void RoundLoop::updateStars() {
    runState.GAME_END_HP = healthLeft(field_.half(Side::Left));
    if (!rules_.stars) return;
    hud_.fightStar().setVisible(true);
    hud_.fightStar().show(rules_.stars());
}

std::optional<Verdict> RoundLoop::CheckGameEnd() const {
    // By health, so that the round limit cannot come between the last enemy's last hit and its fall.
    if (field_.half(Side::Right).totalHP() <= 0) return Verdict{.lastOneIsRunMonster = lastOneIsRunMonster_};
    // Tested second, so if both sides are finished by the same hit, the left side wins.
    if (field_.half(Side::Left).isBeaten()) return Verdict{.winner = Side::Right};
    return std::nullopt;
}

void RoundLoop::RoundEnd() {
    // With a limit of 20, the end of the twentieth round decides for the right side, before the
    // runaways are counted down again.
    if (++rounds_ >= rules_.maxRound) return decided_({.winner = Side::Right, .byRoundLimit = true});
    countDownRunaways();
    RoundStart();
}

void RoundLoop::countDownRunaways() {
    BattleHalf& enemies = field_.half(Side::Right);
    for (BattleUnit* unit : enemies.army()) {
        if (!unit->args().isTaopao || unit->getHP() <= 0) continue;
        unit->SetTaopaoRound(unit->taopaoRound() - 1);
        if (unit->taopaoRound() > 0) continue;
        unit->HideUI();
        unit->ShowConvergeMark(false);
        enemies.dismiss(*unit);
        // True only if this flight emptied the enemy's side. The step that RoundStart takes next
        // then finds no enemy health and gives the verdict.
        lastOneIsRunMonster_ = enemies.isBeaten();
        hud_.avatar(Side::Left).PlayByName("angry");
        hud_.UpdataCurrentHP();
    }
}

// A unit's turn

void RoundLoop::takeTurn(BattleUnit& unit) {
    fightQueue_.pop_back();
    // Must be set before anything can end the turn, since RoundLoopEnd ignores a unit that is not
    // the acting one.
    acting_ = &unit;
    unit.BuffRoundStart();
    if (unit.combat().isStunned()) return RoundLoopEnd(unit);

    // The counter goes up by one with each turn spent attacking. With a coolDownRoundTotal of 3, a
    // cast sets it to 0, three attacks bring it to 3, and the fourth turn casts again. A silenced
    // unit attacks and goes on counting; a stunned one has already returned and does not.
    const bool usesSkill = !unit.combat().isSilenced() && unit.getSkillCD() >= unit.s().coolDownRoundTotal;
    usesSkill ? castSkill(unit) : UnitAttack(unit);
    unit.setSkillCD(usesSkill ? 0 : unit.getSkillCD() + 1);
    hud_.skillBar().gainPoints();
}

void RoundLoop::UnitAttack(BattleUnit& unit) {
    const AttackMode pattern = unit.combat().actionWay;
    const auto targets = isHealSkill(pattern) ? std::vector<HitTarget>{} : field_.targetsOf(pattern, unit.place());
    Battlefield::showUserAndTarget({&unit}, field_.unitsAt(opposite(unit.side()), targets));
    // When fire() gives false the turn is ended here; otherwise that is left to the hit that ends
    // it.
    if (!unit.fire(targets)) RoundLoopEnd(unit);
}

void RoundLoop::castSkill(BattleUnit& unit) {
    const AttackMode pattern = unit.s().battleEffectRange;
    const Side struck = isHealSkill(pattern) ? unit.side() : opposite(unit.side());
    const auto targets = field_.targetsOf(pattern, unit.place());
    UnitList lifted = field_.unitsAt(struck, targets);
    Battlefield::showUserAndTarget({&unit}, struck == unit.side() ? UnitList{} : lifted);
    // Added after the marks are shown, so that the caster is lit up with its targets without being
    // marked as one.
    lifted.emplace_back(&unit);

    field_.spotlight(lifted);
    unit.run(act::scaleBy(kCasterGrowSeconds, kCasterScale));
    field_.castSkill(unit, struck, targets, [this, &unit, lifted, hasNoTarget = targets.empty()] {
        field_.endSpotlight(lifted);
        // Undoes the growth by a factor, which brings back whatever scale the unit had before.
        unit.run(act::scaleBy(kCasterGrowSeconds, 1 / kCasterScale));
        // No projectile flies then, so no hit would end the turn.
        if (hasNoTarget) RoundLoopEnd(unit);
    });
}

void RoundLoop::RoundLoopEnd(BattleUnit& unit) {
    // A second report of the same turn's end finds acting_ cleared and stops here. Without this,
    // two chains of steps would run side by side.
    if (acting_ != &unit) return;
    acting_ = nullptr;
    unit.BuffRoundEnd();
    endAction();
    stepAfter(kTurnPause);
}

// Commander skills

void RoundLoop::queueCommanderSkill(const CommanderSkill& skill) {
    if (std::exchange(isInCommanderSkill_, true)) return;
    queuedSkill_ = &skill;
    hud_.showCommanderSKillClickUI(skill.tempID, Side::Left);
}

void RoundLoop::releaseCommanderSkill(const CommanderSkill& skill) {
    const CommanderRelease release = planRelease(skill, Side::Left, rules_.playerOnFightData, field_.armies());
    const auto unitsAt = [this](const std::vector<Place>& places) {
        UnitList units;
        for (const Place place : places) units.emplace_back(field_.at(place));
        return units;
    };
    strike_.commanderOnSkillTime(Side::Left, unitsAt(release.users), unitsAt(release.targets), [this, &skill] {
        // Cleared before the strike, so another skill can be queued while this one lands; it waits
        // for the next step.
        isInCommanderSkill_ = false;
        strike(skill);
    });
}

void RoundLoop::strike(const CommanderSkill& skill) {
    if (skill.whetherFire) {
        std::optional<HitTarget> target;
        if (const auto slot = convergeTarget(Side::Right, field_.armies())) {
            // The coefficient is a percentage: 150 gives a damageRate of 1.5.
            target = {.pos = *slot, .damageRate = skill.fireCoefficient / 100.0};
        }
        return strike_.ConvergeFire(Side::Left, target, [this] {
            endAction();
            step();
        });
    }

    // Planned again from the armies as they stand after the skill time.
    const CommanderRelease release = planRelease(skill, Side::Left, rules_.playerOnFightData, field_.armies());
    std::vector<CommanderStrike::Part> parts;
    if (skill.selfSkill) parts.push_back({*skill.selfSkill, Side::Left, hitTargetsOf(release.selfTargets)});
    if (skill.enemySkill) parts.push_back({*skill.enemySkill, Side::Right, hitTargetsOf(release.enemyTargets)});
    const auto onHit = [this](Side struck, const HitRecord& hit) { RoleDamageCallback(nullptr, struck, hit); };
    strike_.playParts(Side::Left, parts, onHit, [this] {
        endAction();
        stepAfter(kPauseAfterRelease);
    });
}

// Hits

void RoundLoop::RoleDamageCallback(BattleUnit* attacker, Side struck, const HitRecord& hit) {
    // A hit on the attacker's own side heals. A commander here counts as Left, so his hits on Left
    // heal and those on Right hurt.
    const bool isHeal = struck == (attacker ? attacker->side() : Side::Left);
    for (const HitTarget& entry : hit.targets) {
        const Place place{struck, entry.pos};
        if (BattleUnit* target = field_.at(place)) {
            ++target->combat().beatState;
            const double hpBefore = target->getHP();
            const HitArgs args{.hurtrate = entry.damageRate, .dmgTimes = hit.hitIndex, .isHealSkill = isHeal};
            // A commander's hit must carry a skill, because it is dereferenced here; for a unit
            // the pointer is passed on as it is.
            attacker ? target->Damage(*attacker, hit.skill, args) : target->DamagedByCommander(*hit.skill, args);
            if (!isHeal) field_.beatBack(*target, hit);
            if (target->getHP() < hpBefore && target->args().dropGold) shedCoins(*target);
        }
        field_.showHitEffect(attacker, hit, place);
    }
}

void RoundLoop::shedCoins(BattleUnit& runaway) {
    runaway.ShowCoinParticle();
    const double lost = 1 - runaway.getHP() / runaway.combat().maxhp;
    const int shed = std::max(runState.coinsShed, static_cast<int>(*runaway.args().dropGold * lost));
    // Adds only what is new. With a dropGold of 200, 75 of 100 HP gives 50 coins, and 50 HP later
    // raises the tally to 100 and adds another 50. Because of the max, healing takes nothing back.
    runState.ThearticlefallsGold += shed - std::exchange(runState.coinsShed, shed);
}

void RoundLoop::endAction() {
    field_.hideUserAndTarget();
    hud_.UpdataCurrentHP();
    delay(kDamageCountSeconds, [this] { hud_.hideHurtUI(); });
}

}  // namespace salient
