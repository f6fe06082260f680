#pragma once

#include <algorithm>
#include <deque>
#include <map>
#include <optional>

#include "common/Rules/Combatant.h"
#include "common/Rules/Dice.h"

namespace salient::fixture {

/// A unit of 1000 HP and 300 attack without defence, which hits unless dodged and is critical only on a roll of 0.
inline Combatant unit(Occupation occupation = Occupation::Tank) {
    Combatant made;
    made.occupation = occupation;
    made.l.hpMax = made.hp = made.maxhp = 1000;
    made.l.physicAttack = 300;
    made.l.hit = 5000;
    made.s.coolDownRoundTotal = 3;
    return made;
}

/// Gives the listed rolls, then always the highest: full damage and no critical hit.
inline Dice rolls(std::deque<int> listed = {}) {
    return [listed](int, int high) mutable {
        if (listed.empty()) return high;
        const int roll = listed.front();
        listed.pop_front();
        return roll;
    };
}

inline EffectTemplate effect(int id, EffectType type, FightProperty property = FightProperty::None) {
    EffectTemplate made;
    made.id = id;
    made.type = type;
    made.property = property;
    return made;
}

/// Two armies to place units in.
struct Field {
    Combatant& put(Side side, Slot slot, Combatant placed = unit()) { return units[side][slot].emplace(placed); }

    Armies armies() {
        return [this](Place place) {
            const auto& held = units[place.side][place.slot];
            return held ? &*held : nullptr;
        };
    }

    std::map<Side, SlotMap<std::optional<Combatant>>> units;
};

}  // namespace salient::fixture
