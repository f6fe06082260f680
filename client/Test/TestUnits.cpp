/*
 * Links attacks to their targets through tags: an attack carries the target's tag as its mapIndex,
 * and the damage callback looks up the stage's child with that tag. Attacker and target must
 * therefore stand on the same stage, which has to outlive the callback's reference to it.
 */
#include "client/Test/TestUnits.h"

namespace salient {

Role* placeUnit(Node& stage, std::unique_ptr<Role> unit, int tag, Vec2 position, bool facesLeft) {
    unit->setPosition(position);
    unit->setFlipX(facesLeft);
    unit->DmgCallback = [&stage](Role& attacker, const HitRecord& hit) {
        for (const HitTarget& target : hit.targets) {
            stage.child<Role>(target.mapIndex)->Damage(attacker, hit.skill, {.hurtrate = 1, .dmgTimes = hit.hitIndex});
        }
    };
    return stage.add(std::move(unit), {}, tag);
}

AttackArgs attackOn(const Role& target, Node& stage, std::function<void()> done) {
    // The position is taken now, so a target that moves later does not change the attack.
    return {.target = {{.mapIndex = target.tag()}},
            .callback = std::move(done),
            .targetPos = {target.position()},
            .effectlayer = &stage};
}

}  // namespace salient
