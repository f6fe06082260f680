// What the player's state relies on in the core tables: troops, commanders, items and levels.

#include "tools/bake/contracts/Awards.h"

using bake::expectAwards;
using bake::expectItems;

CONTRACT(PlayerLevels) {
    content.never("SELECT level FROM PlayerUpgradeTemp WHERE exp < 1", "takes no experience");
    // The function 1 may appear more than once, as its rows are the formation slots that the next
    // check puts in order.
    content.select("SELECT functionID FROM FunctionOpen WHERE functionID <> 1").areUnique();
    // Each slot is compared with all slots before it in the table: with the opening levels 1, 10
    // and 5 the third is reported, because the second opens later.
    content.never(R"(SELECT b.formationNumber FROM FunctionOpen a JOIN FunctionOpen b USING (functionID)
                     WHERE functionID = 1 AND a.rowid < b.rowid AND a.openlevel > b.openlevel)",
                  "stands after a slot that opens later");
    // Two features may open at the same level, a third is reported. Level 1 and features without a
    // text are not counted.
    content.never(R"(SELECT openlevel FROM FunctionOpen WHERE functionID <> 1 AND openlevel > 1
                     AND openingFunction1 <> '' GROUP BY openlevel HAVING count(*) > 2)",
                  "announces more features than the notice shows");
    // With two arguments max gives the larger value of the row. One more than the limit needs a
    // price as well: limits of 5 and 8 ask for number 9.
    content.select("SELECT max(buyPhysical, buyMoney) + 1 FROM VipTemp").areIn("BuyNumberCost.number");
    expectAwards(content.column("PlayerTemp.initGoods"));
    expectAwards(content.column("VipTemp.vipDay"));
}

CONTRACT(TroopGrowth) {
    content.column("SoldierTemp.tempID").areUnique();
    content.column("SoldierTemp.starLevel").areIn("SoldierStar.starLevel");
    // The tables are joined without a condition, so each troop is paired with each player level. A
    // level row without experience or hit points counts as missing.
    content.never(R"(SELECT tempID, level FROM SoldierTemp, PlayerUpgradeTemp
                     EXCEPT SELECT soldierTempID, level FROM SoldierLevelProperty WHERE exp > 0 AND hpMax > 0)",
                  "has no level row");
    // The stages a troop must have are those listed for its occupation.
    content.never(R"(SELECT tempID, jieDuan FROM SoldierTemp JOIN SoldierJinJieTemp USING (occupation)
                     EXCEPT SELECT tempID, jieDuan FROM SoldierJieDuanFusion)",
                  "has no stage row");
    // The zeros are dropped after the split, so 101|0 checks only 101.
    content.column("SoldierJinJieTemp.needGoodsTempID").split('|').except("0").areIn("MaterialTemp.tempID");
}

CONTRACT(CommanderGrowth) {
    content.column("ZhiHuiGuanTemp.leaderTempID").areUnique();
    for (const char* table : {"ZhiHuiGuanJinJieTemp", "ZhiHuiGuanPinJieProperty"}) {
        // Each commander is paired with each rank that occurs for any of them. That is why
        // ZhiHuiGuanJinJieTemp is checked against itself too: a rank that one commander has there
        // must exist for all.
        content.never(fmt::format(R"(SELECT c.leaderTempID, pingJie FROM ZhiHuiGuanTemp c, ZhiHuiGuanJinJieTemp
                                     EXCEPT SELECT leaderTempID, pingJie FROM {})",
                                  table),
                      fmt::format("has no row in {}", table));
    }
    content.column("ChooseZhiHuiGuan.tempID").areIn("ZhiHuiGuanTemp.leaderTempID");
    content.column("ChooseZhiHuiGuan.initSoldiers").split('|').areIn("SoldierTemp.tempID");
    for (const char* ordinal : {"One", "Two", "Three", "Four"}) {
        const bake::Values prices = content.column(fmt::format("ChooseZhiHuiGuan.medalCount{}", ordinal));
        // Only the first part is an id: 12|300 checks the commander 12.
        prices.field('|', 0).areIn("ZhiHuiGuanTemp.leaderTempID");
    }
    expectAwards(content.column("ChooseZhiHuiGuan.firstRecharge"));
    expectAwards(content.column("ChooseZhiHuiGuan.firstMonthRecharge"));
}

CONTRACT(ItemTables) {
    // The three tables share one range of ids. UNION ALL keeps an id that stands in two of them,
    // while a plain UNION would merge the two before they could be compared.
    content
        .select(R"(SELECT tempID FROM EquipTemp UNION ALL SELECT tempID FROM MaterialTemp
                      UNION ALL SELECT tempID FROM SpecialTemp)")
        .areUnique();
    expectItems(content.column("quickSell.quickSellGoods"));
    // An empty table gives the check above no values to look at, so this query yields a row just
    // for that case.
    content.never("SELECT 'quickSell' WHERE NOT EXISTS (SELECT 1 FROM quickSell)", "names nothing to sell");
    expectAwards(content.column("SpecialTemp.reward"));

    // Each piece of equipment needs at least its row for level 1.
    content.never("SELECT tempID FROM EquipTemp EXCEPT SELECT tempID FROM EquipLevelTemp WHERE equipLevel = 1",
                  "has no level row");
    content.select("SELECT DISTINCT equipLevel FROM EquipLevelTemp").areIn("LevelConsumeMoneyTemp.level");
    // An item keeps its level when it advances: if mEquipID has the levels 1 to 20, tarEquipID
    // needs all of them too.
    content.never(R"(SELECT tarEquipID, equipLevel FROM EquipJinJieTemp JOIN EquipLevelTemp ON tempID = mEquipID
                     EXCEPT SELECT tempID, equipLevel FROM EquipLevelTemp)",
                  "lacks a level that the item advancing into it can reach");
    // Such equipment needs a row in both level tables for each of its levels.
    content.never(R"(SELECT tempID, equipLevel FROM EquipTemp JOIN EquipLevelTemp USING (tempID)
                     WHERE occupationLimit = 16 EXCEPT SELECT tempID, equipLevel FROM zhiHuiGuanEquipLevelTemp)",
                  "has no row in zhiHuiGuanEquipLevelTemp");
    // The check for duplicates hands the values on, so both rules apply to the same column.
    bake::expectUseful(content.column("EquipProductTemp.equipTempID").areUnique());
    // Materials are listed with further values after each id: 301,5|302,2 is checked as 301 and
    // 302.
    expectItems(content.column("EquipProductTemp.needMaterial").split('|').field(',', 0));
    expectItems(content.column("EquipJinJieTemp.needMaterial").split('|').field(',', 0));
    // A 0 means that the material composes nothing.
    content.column("MaterialTemp.composeEquip").except("0").areIn("EquipTemp.tempID");
}

CONTRACT(PlayerNotices) {
    // Each icon is needed in two folders under the same file name.
    const bake::Values icons = content.column("FunctionOpen.icon");
    icons.as("icon/{}").areImages();
    icons.as("activityico/{}").areImages();
    content.names({"icon/hongdian.png", "frame/zhuangbeilan.png", "wenzi/zhandouli.png"}).areImages();
    // The animation is called gantan in both files, although the second file has another name.
    content.skeleton("ui_animation/gantan.json").plays({"gantan"});
    content.skeleton("ui_animation/gantanhao.json").plays({"gantan"});
}
