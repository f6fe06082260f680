#pragma once

#include <variant>
#include <vector>

#include "common/Rules/Combatant.h"
#include "common/Rules/Formulas.h"

/// What the rules did to a unit. The state has already changed; the unit on screen only shows it. All of them concern
/// the unit that was hit, but for `Leeched` and `Reflected`, which concern its attacker.
namespace salient::outcome {

struct Missed {};

/// A damage number with the hurt reaction. `effectId` is 0 for a normal attack.
struct Damaged {
    HpChange hp;
    double amount = 0;
    bool isCritical = false;
    int effectId = 0;
};

/// Damage over time, which never kills.
struct Bled {
    HpChange hp;
    double amount = 0;
    int effectId = 0;
};

struct Healed {
    HpChange hp;
    double amount = 0;
    int effectId = 0;
};

/// A timed effect arrived: its icon, its looping animation and its floating name, `index` steps late.
struct BuffApplied {
    int effectId = 0;
    int index = 0;
    double value = 0;
};

/// Every buff of a type is gone. `removed` is empty in playback, which keeps icons only.
struct BuffsPurged {
    int effectId = 0;
    EffectType type = EffectType::Buff;
    std::vector<int> removed;
};

/// The skill gauge was pushed by `amount` turns: up or down, as the effect says.
struct SkillGaugeMoved {
    int effectId = 0;
    int amount = 0;
};

/// The counter mark of an attack's first hit.
struct Restrained {
    Formula::Restriction state = Formula::Restriction::None;
};

/// The attacker healed itself.
struct Leeched {
    HpChange hp;
    double amount = 0;
};

/// The attacker took damage back: a plain number without the hurt reaction. It may leave the attacker at 0 HP.
struct Reflected {
    HpChange hp;
    double amount = 0;
};

}  // namespace salient::outcome

namespace salient {

using Outcome = std::variant<outcome::Missed, outcome::Damaged, outcome::Bled, outcome::Healed, outcome::BuffApplied,
                             outcome::BuffsPurged, outcome::SkillGaugeMoved, outcome::Restrained, outcome::Leeched,
                             outcome::Reflected>;

/// In the order they happened.
using Outcomes = std::vector<Outcome>;

}  // namespace salient
