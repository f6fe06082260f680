/*
 * Replays a list of orders as a loop: `RecordLoopStart` takes the next order, `RecordPlay` sends
 * it to its handler, and `RecordLoopEnd` schedules the following one. Orders that take effect at
 * once end their step by returning true; attacks and commander skills return false and reach
 * `RecordLoopEnd` themselves when their animation or a timer is through. A step must end exactly
 * once, or the playback stalls or two orders overlap. Hits come back from the animations through
 * `RoleDamageCallback`, which applies the recorded amounts to the units in `roster_`.
 */
#include "client/Layer/Battle/RecordPlayer.h"

#include "base/Error.h"
#include "common/Data/Tool.h"
#include "common/Rules/BattleSimulation.h"
#include "common/Rules/RecordDamage.h"

namespace salient {
namespace {

constexpr float kStartDelay = 0.5f;
constexpr float kOrderPause = 0.15f;
constexpr float kRecordedDamageSeconds = 0.7f;
constexpr float kFullScreenSkillPause = 2;
constexpr float kRecordedReleaseDelay = 1;
constexpr float kCommanderOrderSeconds = 3.5f;

template <class Data>
const Data& dataOf(const std::optional<Data>& data, const VOrder& order) {
    // A failure here is caught by the guard in `RecordLoopStart`, so the order is passed over.
    base::require(data.has_value(), "a battle record's order of type {} has no data", static_cast<int>(order.type));
    return *data;
}

}  // namespace

RecordPlayer::RecordPlayer(Battlefield& field, FightHud& hud, std::vector<VOrder> orders, Gate commanderGate,
                           std::function<void(const Ending&)> ended)
    : field_(field),
      hud_(hud),
      strike_(*emplace<CommanderStrike>(field, hud)),
      orders_(std::move(orders)),
      commanderGate_(std::move(commanderGate)),
      ended_(std::move(ended)) {
    // The roster is taken from the units on the field now, so the armies must be enlisted before
    // the player is made.
    for (BattleUnit* unit : field_.units()) {
        roster_[static_cast<std::size_t>(unit->side())][unit->slot()] = unit;
        unit->DmgCallback = [this, unit](Role&, const HitRecord& hit) {
            RoleDamageCallback(unit, struckBy(*unit, hit), hit.isHeal(), hit);
        };
    }
}

// The loop

void RecordPlayer::RecordStart() {
    delay(kStartDelay, [this] { RecordLoopStart(); });
}

void RecordPlayer::RecordLoopStart() {
    // An empty record comes straight here too. `ending_` then has no winner, and the receiver has
    // to decide the outcome.
    if (next_ == orders_.size()) {
        base::report("a battle record has no end order");
        return ended_(ending_);
    }
    field_.clearArmyBeatState();
    // Stays true if the order throws, so that the loop moves on instead of stopping.
    bool isOver = true;
    // `next_` is raised before the order is played, so one that throws is not tried again.
    base::guarded([&] { isOver = RecordPlay(orders_[next_++]); });
    if (isOver) RecordLoopEnd();
}

void RecordPlayer::RecordLoopEnd() {
    field_.hideUserAndTarget();
    hud_.UpdataCurrentHP();
    delay(kOrderPause, [this] { RecordLoopStart(); });
    // This outlasts the pause of 0.15 s, so the damage display stays up while the next order
    // begins.
    delay(kRecordedDamageSeconds, [this] { hud_.hideHurtUI(); });
}

bool RecordPlayer::RecordPlay(const VOrder& order) {
    switch (order.type) {
        case VOrderType::BuffTick: playBuffTick(dataOf(order.data3, order)); return true;
        case VOrderType::BuffRemoval: playBuffRemoval(dataOf(order.data3, order)); return true;
        case VOrderType::NewRound: playNewRound(dataOf(order.data1, order)); return true;
        case VOrderType::Attack: playAttack(dataOf(order.data4, order)); return false;
        case VOrderType::CommanderSkill:
            // The data is looked up while the closure is made, so missing data fails inside the
            // guard and not later, when the gate lets the order run. The reference lasts because
            // `orders_` is left unchanged.
            commanderGate_([this, &data = dataOf(order.data4, order)] { playCommanderOrder(data); });
            return false;
        case VOrderType::End:
            // Anything but "right" counts as a win for the left.
            ending_.winner = dataOf(order.data2, order).iswin == "right" ? Side::Right : Side::Left;
            ended_(ending_);
            return false;
    }
    return true;
}

BattleUnit* RecordPlayer::unitOf(const std::string& flag) const {
    const auto place = parseRecordFlag(flag);
    BattleUnit* unit = place ? unitAt(*place) : nullptr;
    if (!unit) base::report("a battle record names the unit \"{}\", which is not on the field", flag);
    return unit;
}

RecordPlayer::Aim RecordPlayer::aimOf(const VValue4& order) const {
    // If none of the named units is found, the side stays `Right` and the targets empty.
    Aim aim;
    for (const VTarget& entry : order.to) {
        const BattleUnit* unit = unitOf(entry.flag);
        if (!unit) continue;
        aim.side = unit->side();
        HitTarget& target = aim.targets.emplace_back(HitTarget{.pos = unit->slot(), .isdead = entry.isdead});
        for (const VEffect& effect : entry.effectList) target.effects.push_back({effect.id, effect.value});
    }
    return aim;
}

// The orders

void RecordPlayer::playAttack(const VValue4& attack) {
    BattleUnit* attacker = unitOf(attack.from);
    const Aim aim = aimOf(attack);
    // `RecordPlay` has left the ending of this step to the attack, so a skipped attack must end it
    // here.
    if (!attacker || aim.targets.empty() || attacker->combat().isRecordDead) return RecordLoopEnd();

    const bool isSkill = attack.skill != "0";
    // The gauge is emptied by a skill used when it is full; any other action adds 1. With a total
    // of 3, a skill at 3 leads to 0, and a plain attack at 1 leads to 2.
    const bool emptiesGauge = isSkill && attacker->getSkillCD() >= attacker->s().coolDownRoundTotal;
    attacker->setSkillCD(emptiesGauge ? 0 : attacker->getSkillCD() + 1);
    hud_.skillBar().gainPoints();
    const bool isOwnSide = aim.side == attacker->side();
    // For targets on the attacker's own side, the attacker alone is marked.
    Battlefield::showUserAndTarget({attacker}, isOwnSide ? UnitList{} : field_.unitsAt(aim.side, aim.targets));

    const auto endStep = [this] { RecordLoopEnd(); };
    if (!isSkill) {
        attacker->fire(aim.targets, endStep);
    } else if (attacker->s().skillType == SkillType::FullScreen) {
        // The pause comes on top of the skill's own animation and before the usual one between
        // orders.
        field_.castSkill(*attacker, aim.side, aim.targets, [this, endStep] { delay(kFullScreenSkillPause, endStep); });
    } else {
        field_.castSkill(*attacker, aim.side, aim.targets, endStep);
    }
}

void RecordPlayer::playBuffTick(const VValue3& tick) {
    for (const VOnlyEffect& entry : tick.dataList) {
        BattleUnit* unit = unitOf(entry.flag);
        if (!unit) continue;
        for (const VEffect& effect : entry.effectList) {
            // Just the first amount counts: "120,30" gives 120.
            const double amount = Tool::ston(Tool::stringSplit(effect.value, ',').front());
            base::guarded([&] { unit->RecordBuffRoundStart(effect.id, amount); });
        }
        if (!entry.isdead) continue;
        // This flag is what makes `playAttack` skip later attacks by the unit.
        unit->combat().isRecordDead = true;
        unit->Hurt();
    }
}

void RecordPlayer::playBuffRemoval(const VValue3& removal) {
    for (const VOnlyEffect& entry : removal.dataList) {
        BattleUnit* unit = unitOf(entry.flag);
        if (!unit) continue;
        for (const VEffect& effect : entry.effectList) unit->hideBuff(effect.id);
    }
}

void RecordPlayer::playNewRound(const VValue1& round) {
    const int number = Tool::toInt(round.data);
    hud_.showRound(number);
    // Set when the last allowed round begins, and passed on with the ending.
    if (number == kRecordRoundLimit) ending_.reachRoundLimit = true;
}

void RecordPlayer::playCommanderOrder(const VValue4& order) {
    // The commander's skill, the part of it that this order plays, and 0 if that acts on his own side.
    std::vector<int> codes = Tool::splitIntegers(order.skill, '|');
    // Missing parts become 0. "7|21|1" is skill 7, part 21, against the other side; "7" alone
    // gives part 0 on the caster's own side.
    codes.resize(3);
    const int skillID = codes[0];
    const int partID = codes[1];
    const Side caster = order.from == "a0" || order.from == "a" ? Side::Left : Side::Right;
    // The bare letters "a" and "b" mark converging fire, which needs no part.
    const bool isConverge = order.from == "a" || order.from == "b";
    // The side comes from the code and not from the targets, which leave a default when none is
    // found.
    const Aim aim{codes[2] == 0 ? caster : opposite(caster), aimOf(order).targets};
    const std::optional<Skill> part = Skill::find(partID);
    if (!CommanderSkill::find(skillID) || (!part && !isConverge)) {
        // Reported but not abandoned: the step still runs to its end, if need be without a strike.
        base::report("a battle record names the unknown commander skill \"{}\"", order.skill);
    }

    const auto converge = [this, caster, aim] {
        // The amounts of each such order are counted from its first hit.
        convergeFireIndex_ = 0;
        const auto target = aim.targets.empty() ? std::nullopt : std::optional(aim.targets.front());
        strike_.ConvergeFire(caster, target, [this] { RecordLoopEnd(); });
    };
    const auto playPart = [this, caster, aim, part] {
        if (!part) return;
        strike_.playParts(caster, {{*part, aim.side, aim.targets}}, [this, caster](Side struck, const HitRecord& hit) {
            RoleDamageCallback(nullptr, struck, struck == caster, hit);
        });
    };
    hud_.showCommanderSKillClickUI(skillID, caster);
    // Converging fire ends the step through its own callback. With the timer below as well, it
    // would end twice.
    if (isConverge) return recordReleaseCommanderSkill(caster, aim, converge);
    recordReleaseCommanderSkill(caster, aim, playPart);
    // The release takes the first second of these 3.5, which leaves 2.5 for the strike before the
    // step ends.
    delay(kCommanderOrderSeconds, [this] { RecordLoopEnd(); });
}

// The army and the targets are looked up when the delay is over, so they are the units standing
// then.
void RecordPlayer::recordReleaseCommanderSkill(Side caster, const Aim& aim, std::function<void()> strike) {
    delay(kRecordedReleaseDelay, [this, caster, aim, strike = std::move(strike)] {
        const auto army = field_.half(caster).army();
        strike_.commanderOnSkillTime(caster, {army.begin(), army.end()}, field_.unitsAt(aim.side, aim.targets), strike);
    });
}

// Hits

void RecordPlayer::RoleDamageCallback(BattleUnit* attacker, Side struck, bool isHeal, const HitRecord& hit) {
    for (const HitTarget& entry : hit.targets) {
        const Place place{struck, entry.pos};
        // A doomed unit leaves its army at the first hit, even a miss, but has to take the others too.
        if (BattleUnit* target = unitAt(place)) {
            for (const RecordedEffect& effect : entry.effects) {
                if (effect.value.empty()) continue;
                // The guard covers one effect, so a bad one does not keep the others from the
                // unit.
                base::guarded([&] { applyEffect(*target, attacker, effect, hit, entry.isdead); });
                if (!isHeal) field_.beatBack(*target, hit);
            }
        }
        // Shown for the place even when no unit is left there.
        field_.showHitEffect(attacker, hit, place);
    }
}

void RecordPlayer::applyEffect(BattleUnit& target, BattleUnit* attacker, const RecordedEffect& effect,
                               const HitRecord& hit, bool isdead) {
    std::vector<std::string> amounts = Tool::stringSplit(effect.value, ',');
    if (effect.id == kConvergeFireEffect) {
        // The amounts run through the hits of all the shooters.
        if (convergeFireIndex_ == amounts.size()) return;
        amounts = {amounts.at(convergeFireIndex_++)};
    }
    // Counts the effects taken within one order; `RecordLoopStart` clears it before the next.
    ++target.combat().beatState;
    target.Record_Damage({effect.id, std::move(amounts), hit.hitIndex, isdead}, attacker, hit.skill);
}

}  // namespace salient
