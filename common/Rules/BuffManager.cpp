/*
 * Holds the buffs of one unit and the stat values that they add. Two lists work together:
 * `buffList_` changes at once when buffs come and go, while `buffValue_` is a copy of its values
 * that only `roundStart` renews, itself called by `roundEnd`. `getValInBuff` reads the copy, so a
 * buff added or removed in between counts from the next renewal.
 */
#include "common/Rules/BuffManager.h"

#include <algorithm>

#include "base/Log.h"

namespace salient {
namespace {

template <class Test>
std::vector<int> removeWhere(std::vector<Buff>& buffs, Test test) {
    std::vector<int> removed;
    for (const Buff& buff : buffs) {
        if (test(buff)) removed.push_back(buff.id);
    }
    std::erase_if(buffs, test);
    return removed;
}

/// Such a buff only counts its rounds, as a stun does.
void logMissingStat(int effectId) {
    constexpr int kLastEffectWithoutStat = 2;
    if (effectId > kLastEffectWithoutStat) base::log("没有找到ID关联的属性!!! buff{}", effectId);
    base::log("ID关联属性不正确!!!");
}

}  // namespace

// Each ID is held once. A weaker value leaves the held buff alone: 15 for three rounds does not
// touch 20 with one round left. An equal or stronger one replaces both value and rounds, even if
// that shortens it.
void BuffManager::addBuff(const EffectTemplate& effect, int rounds, double value) {
    const auto held = std::ranges::find(buffList_, effect.id, &Buff::id);
    if (held == buffList_.end()) {
        if (effect.property == FightProperty::None) logMissingStat(effect.id);
        buffList_.push_back({effect.id, effect.type, effect.property, rounds, value});
    } else if (held->effectValue <= value) {
        held->round = rounds;
        held->effectValue = value;
    }
}

std::vector<int> BuffManager::removeAllBuffByType(EffectType type) {
    return removeWhere(buffList_, [&](const Buff& buff) { return buff.type == type; });
}

const Buff* BuffManager::getBuff(int id) const {
    const auto held = std::ranges::find(buffList_, id, &Buff::id);
    return held == buffList_.end() ? nullptr : &*held;
}

double BuffManager::getValInBuff(FightProperty property) const {
    double sum = 0;
    for (const auto& [stat, value] : buffValue_) {
        if (stat == property) sum += value;
    }
    return sum;
}

void BuffManager::roundStart() {
    buffValue_.clear();
    for (const Buff& buff : buffList_) buffValue_.emplace_back(buff.property, buff.effectValue);
}

std::vector<int> BuffManager::roundEnd() {
    for (Buff& buff : buffList_) --buff.round;
    std::vector<int> expired = removeWhere(buffList_, [](const Buff& buff) { return buff.round <= 0; });
    // Renews the values, so that expired buffs stop counting.
    roundStart();
    return expired;
}

}  // namespace salient
