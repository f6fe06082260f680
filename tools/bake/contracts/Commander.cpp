// What the commander page and its popups rely on.

#include "tools/bake/Contract.h"

CONTRACT(CommanderPage) {
    content.skeleton("ui_animation/general_lock.json").plays({"idle", "unlock"});
    // The number serves as the name of the animation and as the number for its event: the
    // animation 3 is asked for hide with 3.
    for (int fodder = 1; fodder <= 4; ++fodder) {
        const std::string animation = std::to_string(fodder);
        content.skeleton("ui_animation/zhuangbeishengji_general.json")
            .plays({animation})
            .raises(animation, "hide", fodder);
    }
    // These paths are fixed, while those below are built from the tables.
    content
        .names({"icon/suo.png", "icon/wenhao_xiao.png", "button/btn_chakandengji.png",
                "button/btn_chakandengji_shang.png"})
        .areImages();
    content.column("ZhiHuiGuanTemp.leaderTempID").as("generalico_b/{}.png").areImages();
    // The value already carries its ending, whereas the portrait above is found by the bare id.
    content.column("ZhiHuiGuanSkillTemp.img").as("skillico_s/{}").areImages();
}

CONTRACT(CommanderSkillPage) {
    content.column("ZhiHuiGuanTemp.initSkills").split(',').areIn("ZhiHuiGuanSkillTemp.tempID");
    // One of the two conditions is enough, and null counts like an empty text.
    content.never(
        "SELECT tempID FROM ZhiHuiGuanSkillTemp WHERE ifnull(conditionsOne, '') = '' "
        "AND ifnull(conditionsTwo, '') = ''",
        "has no condition");
    // A new player's first battle offers the skill that his commander joins with.
    content.never(R"(SELECT start.tempID FROM ChooseZhiHuiGuan start JOIN ZhiHuiGuanTemp ON leaderTempID = start.tempID
                     JOIN ZhiHuiGuanSkillTemp skill ON skill.tempID = CAST(initSkills AS INTEGER)
                     JOIN SoldierTemp troop ON troop.tempID = CAST(initSoldiers AS INTEGER)
                     WHERE skill.conditionsOne <> '1|' || troop.camp)",
                  "starts with troops that his first skill does not work with");
}

CONTRACT(CommanderEquipment) {
    // Only the four main stats count in battle.
    content.never(R"(SELECT tempID, equipLevel FROM zhiHuiGuanEquipLevelTemp
                     WHERE activationAttributes NOT BETWEEN 1 AND 4
                     OR unlockAttribute <> '' AND CAST(unlockAttribute AS INTEGER) NOT BETWEEN 1 AND 4)",
                  "gives an attribute that no battle counts");
    // Either value below 1 is enough, and the level tells which of the item's rows is meant.
    content.never("SELECT tempID, equipLevel FROM zhiHuiGuanEquipLevelTemp WHERE equipLevelExp < 1 OR valueExp < 1",
                  "gives or takes no experience");
}
