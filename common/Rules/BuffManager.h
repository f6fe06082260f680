#pragma once

#include <utility>
#include <vector>

#include "common/Rules/Skill.h"

namespace salient {

/// A timed effect on a unit.
struct Buff {
    int id = 0;
    EffectType type = EffectType::Buff;
    FightProperty property = FightProperty::None;
    int round = 0;           ///< The owner's turns left.
    double effectValue = 0;  ///< Negative for a debuff of a stat.
};

/// A unit's buffs. A buff can be found as soon as it is added, but its value counts only from the next start or end of
/// the owner's turn.
class BuffManager {
public:
    /// Adds a buff, or refreshes the one of that id unless the new value, with its sign, is smaller.
    void addBuff(const EffectTemplate& effect, int rounds, double value);

    /// Removes the buffs of a type and returns their ids.
    std::vector<int> removeAllBuffByType(EffectType type);

    /// Null when the unit has no such buff.
    const Buff* getBuff(int id) const;

    /// In the order they were first added.
    const std::vector<Buff>& buffList() const { return buffList_; }

    /// The sum of the values that count for a stat.
    double getValInBuff(FightProperty property) const;

    /// Lets the current values count.
    void roundStart();

    /// Counts a turn down and returns the ids of the buffs that ran out; the values of the others count from now.
    std::vector<int> roundEnd();

private:
    std::vector<Buff> buffList_;
    std::vector<std::pair<FightProperty, double>> buffValue_;
};

}  // namespace salient
