/*
 * Holds the troop screens' demands on the data and on the skeletons that they play.
 */
#include "tools/bake/Contract.h"

CONTRACT(TroopScreens) {
    // The '|' before mayReward and the comma after the ID make the match exact: troop 5 is found
    // in "13,5,2" but not in "13,51,2".
    content.never(R"(SELECT tempID FROM SoldierTemp WHERE NOT EXISTS (
                         SELECT 1 FROM GuanKaTemp WHERE '|' || mayReward LIKE '%|13,' || SoldierTemp.tempID || ',%'))",
                  "has no stage that drops its fragments");
    // The get-way window knows fewer jumps than the barracks and the encyclopedia, which show the same ways.
    content.never(R"(SELECT tempID, jump FROM SoldierTemp,
                            (SELECT column1 AS jump FROM (VALUES (102), (103), (105), (108), (109), (117), (118)))
                     WHERE '|' || getWayID || '|' LIKE '%|102,' || jump || '|%')",
                  "has a way that not every list can follow");
    content.skeleton("ui_animation/jinjie.json").plays({"arrow", "levelup"});
    // Star 1 needs "star1", "star1_idle" and "star1_lg", and so on up to star 7.
    for (int star = 1; star <= 7; ++star) {
        const std::string name = "star" + std::to_string(star);
        content.skeleton("ui_animation/star_level.json").plays({name, name + "_idle", name + "_lg"});
    }
}
