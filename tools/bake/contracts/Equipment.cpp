/*
 * Checks the skeletons of the equipment screens, that each advance leads to existing equipment,
 * and that guild materials are valid items.
 */
#include "tools/bake/contracts/Awards.h"

CONTRACT(Equipment) {
    content.skeleton("ui_animation/zhuangbeishengji.json").plays({"level_1s", "level_2s"});
    // The advance is shown by what these raise.
    content.skeleton("ui_animation/zhuangbei.json").raises("animation", "show", 1).raises("animation", "move", 1);
    content.column("EquipJinJieTemp.tarEquipID").areIn("EquipTemp.tempID");
    bake::expectItems(content.column("GuildMaterial.tempID"));
}
