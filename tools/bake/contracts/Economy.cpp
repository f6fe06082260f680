// What something costs can be had in play.

#include <set>

#include "tools/bake/contracts/Awards.h"

CONTRACT(Economy) {
    std::set<std::string> sources;
    for (const char* column : {"GuanKaTemp.mayReward", "GuanKaBOSS.Thearticlefalls", "StarsAwardTemp.awardItem1",
                               "StarsAwardTemp.awardItem2", "StarsAwardTemp.awardItem3", "TaskTemp.reward",
                               "ChengJiu.reward", "MallTemp.goods", "DrawChance.award"}) {
        // Keeps the ids of entries of type 1: "1,305,2|2,100" yields 305, and the second entry is
        // dropped.
        const bake::Values items = content.column(column).split('|').startingWith("1,").field(',', 1);
        for (const auto& item : items) sources.insert(item.text);
    }
    // Needs the complete set, so it may run only after the loop above has visited all the columns.
    // Ids are compared as text, not as numbers.
    const auto expectSources = [&](const bake::Values& items) {
        for (const auto& item : items) {
            content.expect(sources.contains(item.text), "{}: nothing in play brings the item {}", item.origin,
                           item.text);
        }
    };
    // This column lists bare ids, with "0" left out, whereas the materials below carry further
    // fields after the id.
    expectSources(content.column("SoldierJinJieTemp.needGoodsTempID").split('|').except("0"));
    expectSources(content.column("EquipJinJieTemp.needMaterial").split('|').field(',', 0));
    // The fragments of commander equipment are robbed.
    expectSources(
        content.select("SELECT needMaterial FROM EquipProductTemp WHERE proType != 3").split('|').field(',', 0));
}
