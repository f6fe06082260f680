// The arms dealer, the black market and what real money buys.

#include "tools/bake/contracts/Awards.h"

CONTRACT(Shops) {
    bake::expectAwards(content.column("MallTemp.goods"));
    // Both conditions must hold for a price: a sellType of 2 or 3 and an amount of at least 1.
    content.never("SELECT maillID FROM MallTemp WHERE sellType NOT IN (2, 3) OR price < 1", "has no price");
    // The price query below finds the amount by the id's length: in "1,305,10" it starts at
    // character 4 + 3 = 7. With a saleValue of 50 the goods must cost at least 4 * 50 * 10 = 2000
    // coins, or 20 at sellType 3, where each unit counts as 100.
    for (const char* table : {"MaterialTemp", "SpecialTemp", "EquipTemp"}) {
        // The bars put around getWayID make the pattern match a whole entry wherever it stands in
        // the list, so "102,50" isn't taken for "102,5".
        content.never(fmt::format(R"(SELECT tempID FROM {} WHERE '|' || getWayID || '|' LIKE '%|102,5|%'
                                     AND NOT EXISTS (SELECT 1 FROM MallTemp WHERE shop = 1 AND goods LIKE '1,' || tempID || ',%'))",
                                  table),
                      "is not sold by the dealer who is named as a way to it");
        // A diamond is worth a hundred coins at least.
        content.never(fmt::format(R"(SELECT maillID FROM MallTemp JOIN {} AS item ON goods LIKE '1,' || tempID || ',%'
                                     WHERE price * iif(sellType = 3, 100, 1) < 4 * saleValue * substr(goods, 4 + length(tempID)))",
                                  table),
                      "costs less than four times what it sells for");
    }
    // The dealer always has a ticket, an advance material and fragments.
    content.never(
        R"(SELECT level FROM PlayerUpgradeTemp AS player, (SELECT DISTINCT part FROM MallTemp WHERE shop = 1) AS kind
                     WHERE (SELECT count(*) FROM MallTemp AS mall WHERE shop = 1 AND mall.part = kind.part
                            AND player.level BETWEEN mall.level AND lastLevel) < iif(kind.part = 0, 3, 1))",
        "finds too little at the dealer");
    // Counts, for each player level, the offers whose range holds it, both ends included: one from
    // 20 to 30 still counts at level 30. Seven offers at any level are too few.
    content.never(R"(SELECT level FROM PlayerUpgradeTemp AS player WHERE (SELECT count(*) FROM MallTemp AS mall
                     WHERE shop = 2 AND player.level BETWEEN mall.level AND lastLevel) < 8)",
                  "finds too little on the black market");

    // Every control of a shop waits for this event.
    for (const char* shop : {"ui_animation/shop.json", "ui_animation/shop2.json"}) {
        content.skeleton(shop).plays({"01", "02", "01_back"}).raises("01", "show", 1);
    }
}

CONTRACT(Recharge) {
    content.column("PayList.shopID").areUnique();
    content.column("PayList.priceImg").as("number/{}").areImages();
    content.column("PayList.img").as("number/{}").areImages();
    // The picture follows from the level, so a new level 3 also needs number/vip_3.png.
    content.column("VipTemp.vip").as("number/vip_{}.png").areImages();
    content.never("SELECT shopID FROM PayList WHERE gold < 1", "brings nothing");
    content.skeleton("ui_animation/charge.json").plays({"animation"});
}
