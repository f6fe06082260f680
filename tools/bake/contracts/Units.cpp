#include "tools/bake/Contract.h"

CONTRACT(UnitRigs) {
    const auto check = [&content](const std::string& rig, int hits) {
        content.skeleton("roles/" + rig + ".json")
            .plays({"adle", "run", "run_stop", "hurt", "skill_05", "skill_06", "win", "up", "dig_win", "die1", "die2"})
            .hasParts({"skill", "pack"})
            // A turn ends with the last hit of its shot: one too few and it never does.
            .raises("shoot", "damage", hits)
            .raises("run_shoot", "damage", hits);
    };
    for (const auto& row : content.templates().select(
             "SELECT cid, attackNumber FROM SoldierTemp UNION SELECT cid, attackNumber FROM MonsterTemp")) {
        check(row[0], std::stoi(row[1]));
    }
    check("mob_jushu", 1);
}

CONTRACT(UnitEffects) {
    content.skeleton("effects/skill.json").raises("skill", "skill", 1);
    content.column("SkillEffectTemp.effectIcon").as("icon/buff/{}.png").areImages();
    for (const auto& name : content.column("SkillEffectTemp.effectTxtAnimation")) {
        content.skeleton("ui_animation/skill_name.json").plays(name.text);
    }
    content.never("SELECT tempID FROM SkillEffectTemp WHERE tempID + 0 > 400 AND effectContinuousEffect <> ''",
                  "would tag its animation like one of a unit's marks");
}
