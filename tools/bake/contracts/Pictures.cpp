/*
 * Turns ids and picture columns into image paths and requires each image to exist: equipment 12,
 * for instance, needs itemico_s/12.png.
 */
#include "tools/bake/Contract.h"

// Whatever a card can show has a picture.
CONTRACT(Pictures) {
    for (const char* ids : {"EquipTemp.tempID", "MaterialTemp.tempID", "SpecialTemp.tempID"}) {
        content.column(ids).as("itemico_s/{}.png").areImages();
    }
    for (const char* portraits : {"SoldierTemp.cid", "SoldierJieDuanFusion.cid", "SoldierJieDuanFusion.headIcon"}) {
        content.column(portraits).as("{}.png").areImages();
    }
    content.column("IconTemp.headIcon").areImages();

    // A commander needs two pictures under the same id, one in each folder.
    const bake::Values commanders = content.column("ZhiHuiGuanTemp.leaderTempID");
    commanders.as("generalico_s/{}.png").areImages();
    commanders.as("generalico_b/{}.png").areImages();
}
