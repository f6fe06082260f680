/*
 * Checks the pictures that cards draw for items, troops, skills and commanders, and the events by
 * which card animations reveal them. Most paths are built from ids in the tables, so a new row
 * needs its picture too.
 */
#include "tools/bake/Contract.h"

// Whatever a card can show has a picture.
CONTRACT(CardPictures) {
    for (const char* ids : {"EquipTemp.tempID", "MaterialTemp.tempID", "SpecialTemp.tempID"}) {
        content.column(ids).as("itemico_s/{}.png").areImages();
    }
    // These values are paths without their ending, to which only .png is added.
    for (const char* portraits :
         {"SoldierTemp.cid", "SoldierJieDuanFusion.cid", "SoldierJieDuanFusion.headIcon", "MonsterTemp.headIcon"}) {
        content.column(portraits).as("{}.png").areImages();
    }
    content.column("SkillTemp.tempID").as("skillico_s/{}.png").areImages();
    // Here the column holds the whole path.
    content.column("IconTemp.headIcon").areImages();

    const bake::Values commanders = content.column("ZhiHuiGuanTemp.leaderTempID");
    commanders.as("generalico_s/{}.png").areImages();
    commanders.as("generalico_b/{}.png").areImages();
    // Each commander has a skeleton of his own, the id 7 for example skeleton/general_7.json, and
    // each needs all eight moods.
    for (const auto& figure : commanders.as("skeleton/general_{}.json")) {
        content.skeleton(figure.text).plays({"idle", "speak", "happy", "angry", "depress", "die", "shock", "point"});
    }
}

// A card that is dealt stays hidden until its event comes.
CONTRACT(CardReveals) {
    for (const char* turn : {"change_special", "change_normal"}) {
        content.skeleton("ui_animation/card_selection.json").raises(turn, "show", 1);
    }
    for (const char* turn : {"wen_t", "wen_y", "wen_j", "level_up", "level_up_2"}) {
        content.skeleton("ui_animation/wen_card.json").raises(turn, "effect", 2);
    }
}
