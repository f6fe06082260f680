// Probes for commanders and for what they do to the troops.

#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/Troops.h"
#include "client/Roles/Role.h"
#include "common/Rules/Formulas.h"
#include "tools/drive/Probe.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

/// A stat on the sheet of the first card of a troop.
Probe::Reader onSheet(double MainStats::*stat) {
    return [stat](int tempID) -> std::int64_t {
        const SoldierSnap* card = Tool::cardOfTroop(tempID);
        return card ? std::llround(Tool::soldierProperty(*card).total().*stat) : 0;
    };
}

/// The player's first unit of a troop in the battle that is on.
Probe::Reader inBattle(double (*read)(const Combatant&)) {
    return [read](int tempID) -> std::int64_t {
        for (const Node* node : findTarget("BattleUnit")) {
            const auto* unit = dynamic_cast<const Role*>(node);
            if (unit && unit->combat().side == Side::Left && unit->combat().tempID == tempID) {
                return std::llround(read(unit->combat()));
            }
        }
        return 0;
    };
}

/// The level of what the commander in use wears on a body part; 0 for nothing.
int levelWorn(int bodyPart) {
    const auto& worn = PlayerInfo::state.currentLeader->equipSnapList;
    const BagGoodsSnap* place = findRecord(worn, &BagGoodsSnap::slotIndex, bodyPart);
    return place && place->snap ? place->snap->level : 0;
}

int skillsUsable(int) {
    return static_cast<int>(
        std::ranges::count(PlayerInfo::state.currentLeader->skillSnapList, true, &SkillSnap::isUse));
}

const Probe probes[] = {
    {"card.attack", onSheet(&MainStats::physicAttack)},
    {"card.hp", onSheet(&MainStats::hpMax)},
    {"unit.attack", inBattle(Formula::getDamage)},
    {"unit.maxHp", inBattle([](const Combatant& unit) { return unit.maxhp; })},
    {"unit.hp", inBattle([](const Combatant& unit) { return unit.hp; })},
    {"commander.piece", levelWorn},
    {"commander.skills", skillsUsable},
};

}  // namespace
}  // namespace drive
