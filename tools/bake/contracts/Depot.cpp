// The card draws.

#include "tools/bake/contracts/Awards.h"

CONTRACT(Draws) {
    bake::expectAwards(content.column("DrawChance.award"));
    content.never("SELECT award FROM DrawChance WHERE chance < 1", "can never be drawn");
    // The award is compared as whole text: soldier 220 counts as drawable when a row with a pool
    // below 3 holds exactly "11,220,1". Another amount would not match.
    content.never(R"(SELECT tempID FROM SoldierTemp
                     WHERE '11,' || tempID || ',1' NOT IN (SELECT award FROM DrawChance WHERE pool < 3))",
                  "comes from neither of the first two pools");
    content.skeleton("ui_animation/chouka01.json")
        .plays({"box1", "box1_idle", "box2", "box2_idle", "box3", "box3_idle", "card"})
        .raises("card", "show", 1);
}
