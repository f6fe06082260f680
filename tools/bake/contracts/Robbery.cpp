#include "tools/bake/Contract.h"

// The compose screen takes no touches until an animation has completed, and shows the fragments again at "show".
CONTRACT(Robbery) {
    for (const char* press : {"ui_animation/duobao.json", "ui_animation/duobao_01.json"}) {
        content.skeleton(press).plays({"open", "merge"}).raises("merge", "hide", 1).raises("merge", "show", 1);
    }
    content.never(
        "SELECT equipTempID FROM EquipProductTemp WHERE proType = 3 AND "
        "length(needMaterial) - length(replace(needMaterial, '|', '')) NOT IN (2, 3)",
        "needs neither three nor four fragments");
    content
        .select(R"(SELECT kind.column1 * 1000 + level * 10 FROM PlayerUpgradeTemp,
                   (VALUES (501), (502), (511), (512), (521), (522)) AS kind WHERE level < 100)")
        .areIn("MonsterTemp.tempID");
}
