/*
 * Checks that equipment can be refined: it needs its rows in MagicTemp and Preview, and the
 * materials, property types and icons that go with them.
 */
#include "tools/bake/Contract.h"

CONTRACT(Refining) {
    // Equipment with an occupationLimit of 16 is exempt. For the rest, lacking either row is
    // enough to be reported.
    content.never(
        "SELECT tempID FROM EquipTemp WHERE occupationLimit <> 16 AND (tempID NOT IN (SELECT equipTempID FROM "
        "MagicTemp) OR tempID NOT IN (SELECT EquipId FROM Preview))",
        "has no blueprint or no preview");
    content.column("MagicTemp.needTuZhi").areIn("MaterialTemp.tempID");
    content.column("MagicPropertyTemp.propertyType").areIn("nameContrast.typeID");
    content.column("nameContrast.img").as("icon/{}").areImages();
}
