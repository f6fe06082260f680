#pragma once

#include <functional>
#include <vector>

#include "client/Layer/TacticalMap/Board/MapPieces.h"

namespace salient {

class MinMapUIPanel;
struct AttackArgs;
struct HitRecord;

/// Decides what a unit does when it is its turn on the tactical map, carries that out, and lands the hits.
class SkillManage {
public:
    enum class Choice { Skip, Shot, Skill };
    using Done = std::function<void()>;

    explicit SkillManage(MinMapUIPanel& map) : map_(map) {}

    static Choice skillOrShoot(const ExpandNpc& unit);

    /// One act against all the targets together. `done` follows a moment after it.
    void runShoot(ExpandNpc& unit, std::vector<TargetRef> targets, Done done);
    /// The turn of a unit without a target: it casts a buff that is ready, or is done at once.
    void runBuff(ExpandNpc& unit, Done done);

private:
    void toSkill(ExpandNpc& unit, std::vector<TargetRef> targets, Done done);
    void healWeakest(ExpandNpc& medic, Done done);
    AttackArgs aim(ExpandNpc& unit, std::vector<TargetRef> targets, Done finished);
    Done afterPause(Done done);
    void land(Role& attacker, const HitRecord& hit, MapTarget& target);

    MinMapUIPanel& map_;
};

}  // namespace salient
