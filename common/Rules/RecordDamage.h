#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "common/Rules/Outcome.h"

namespace salient {

/// In a battle record: the effect of a normal attack, the effect of a convergence fire, and a hit that did not land.
inline constexpr int kNormalAttackEffect = 0;
inline constexpr int kConvergeFireEffect = -99;
inline constexpr std::string_view kRecordedMiss = "miss";

/// One effect of one recorded hit.
struct RecordedHit {
    int effectId = kNormalAttackEffect;
    std::vector<std::string> values;  ///< One for each hit; a hit beyond them takes the least text.
    int hitIndex = 1;
    bool isdead = false;
};

/// How a battle record changes units: no formula runs and no buff is stored.
namespace Combat {

/// Whether an effect id of a record stands for damage and nothing else.
bool isPlainDamage(int effectId);

/// Shows one effect of a hit. `attacker` is null for a commander, `skill` for a normal attack. Throws for an effect
/// without a template row, after the target has been marked as the record says.
Outcomes Record_Damage(Combatant& target, Combatant* attacker, const Skill* skill, const RecordedHit& hit);

/// One recorded tick of a buff; nothing for an effect that changes no HP.
Outcomes RecordBuffRoundStart(Combatant& unit, int effectId, double amount);

}  // namespace Combat
}  // namespace salient
