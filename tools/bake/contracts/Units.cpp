/*
 * Checks the rigs of troops and monsters, and the effects that skills name, against the baked
 * skeletons. Each contract reads names and hit counts from the template tables, builds skeleton
 * paths from them, and demands animations, parts and exact event counts through what
 * content.skeleton returns.
 */
#include "tools/bake/Contract.h"

CONTRACT(UnitRigs) {
    // The two shots need no place in the list of animations, since raises() also demands that the
    // animation exists.
    const auto check = [&content](const std::string& rig, int hits) {
        content.skeleton("roles/" + rig + ".json")
            .plays({"adle", "run", "run_stop", "hurt", "skill_05", "skill_06", "win", "up", "dig_win", "die1", "die2"})
            .hasParts({"skill", "pack"})
            // A turn ends with the last hit of its shot: one too few and it never does.
            .raises("shoot", "damage", hits)
            .raises("run_shoot", "damage", hits);
    };
    // UNION drops equal pairs, so rows that share a rig and a hit count cost one check. Rows that
    // share a rig but differ in attackNumber are checked once for each number.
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
    // Adding 0 makes the ID a number. Compared as text, "5" would come after "400".
    content.never("SELECT tempID FROM SkillEffectTemp WHERE tempID + 0 > 400 AND effectContinuousEffect <> ''",
                  "would tag its animation like one of a unit's marks");
}

CONTRACT(SkillAnimations) {
    // Splits at the first comma: "effects/fire,burst" gives "effects/fire.json" and "burst".
    const auto cueOf = [](const std::string& text) {
        const std::size_t comma = text.find(',');
        return std::pair{text.substr(0, comma) + ".json", text.substr(comma + 1)};
    };
    for (const char* column : {"SkillTemp.flyer", "SkillTemp.hitAdditionalEffect", "SkillTemp.hitWeEffect",
                               "SkillEffectTemp.effectContinuousEffect"}) {
        for (const auto& cue : content.column(column)) {
            // A plain hit effect may be named by its id alone.
            const bool isId = cue.text.find(',') == std::string::npos;
            // The id 12 becomes "effects/12,effect", and so the animation "effect" in
            // effects/12.json.
            const auto [file, animation] = cueOf(isId ? "effects/" + cue.text + ",effect" : cue.text);
            content.skeleton(file).plays(animation);
        }
    }
    for (const auto& file : content.column("SkillTemp.hitEffect").as("effects/{}.json")) {
        content.skeleton(file.text).plays("effect");
    }
    for (const auto& way : content.column("SkillTemp.deathEffect").split('|').except("0")) {
        content.skeleton("ui_animation/" + way.text + ".json").plays("animation");
    }
    for (const auto& cue : content.column("SkillTemp.fireEffect")) {
        const auto [file, animation] = cueOf(cue.text);
        content.skeleton(file).raises(animation, "start", 1);
    }

    // A skill's hits come from its release effect if it has one, else from one volley of projectiles, else from the
    // rig.
    for (const auto& row : content.templates().select(
             "SELECT DISTINCT releaseEffect, COALESCE(fireTimes, 1) FROM SkillTemp WHERE releaseEffect <> ''")) {
        const auto [file, animation] = cueOf(row[0]);
        content.skeleton(file).raises(animation, "damage", std::stoi(row[1]));
    }
    // With a release effect row[2] is "1", and the rig need only raise "skill". Otherwise it must
    // also raise "damage" row[3] times: once if there is a flyer, whatever fireTimes says, else
    // fireTimes, with null counting as 1.
    for (const auto& row : content.templates().select(R"(
             SELECT DISTINCT cid, animateFileName, releaseEffect <> '', IIF(flyer <> '', 1, COALESCE(fireTimes, 1))
             FROM (SELECT cid, skillIDs AS skill FROM MonsterTemp
                   UNION SELECT cid, starLevelSkillIDs FROM SoldierTemp JOIN StarLevelSkillIDsTemp USING (tempID)
                   UNION SELECT cid, starLevelTacticsSkillIDs FROM SoldierTemp JOIN StarLevelSkillIDsTemp USING (tempID))
             JOIN SkillTemp ON tempID = skill + 0)")) {
        const auto rig = content.skeleton("roles/" + row[0] + ".json");
        // The running variant is held to the same counts as the standing one, so both must exist.
        for (const std::string& animation : {row[1], "run_" + row[1]}) {
            rig.raises(animation, "skill", 1);
            if (row[2] != "1") rig.raises(animation, "damage", std::stoi(row[3]));
        }
    }
}
