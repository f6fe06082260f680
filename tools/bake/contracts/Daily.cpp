/*
 * Declares what the baked content must hold for the endless challenge, the daily copies and the
 * battlefields. Each contract stands alone: it asks the content for skeletons, columns and
 * queries, then demands named animations, counted events, ids that resolve and usable awards.
 * Packed values such as "a,b|c,d" are split before their parts are compared.
 */
#include <algorithm>

#include "tools/bake/contracts/Awards.h"

CONTRACT(EndlessChallenge) {
    content.skeleton("ui_animation/go.json")
        .raises("appear01", "show", 2)
        .raises("appear02", "show", 2)
        .raises("appear03", "show", 2);
    content.skeleton("ui_animation/chuangguan_victory.json").plays({"victory", "idle"});
    content.skeleton("ui_animation/chuangguan_failed.json").plays({"failed"});

    const char* floors = "WuXianTiaoZhanTemp";
    content.never("SELECT tempID FROM WuXianTiaoZhanTemp WHERE guanKaEvent = 1 AND item <> '0'",
                  "has a bonus that its reward would hide");
    bake::expectAwards(content.column("WuXianTiaoZhanTemp.item").except("0"));
    for (const std::string odds : {"easyStarOdds", "normalStarOdds", "hardStarOdds"}) {
        // Of an entry such as "1,50|2,30" the first fields 1 and 2 must be star levels in ShuJuKu;
        // the second fields are not looked at here.
        content.column(fmt::format("{}.{}", floors, odds)).split('|').field(',', 0).areIn("ShuJuKu.starLevel");
    }
    // Pairs every quality with every occupation and reports the pairs without a row. With
    // qualities 1 and 2 and occupations 1 to 3, all six pairs must exist.
    content.never(
        "SELECT DISTINCT quality.starLevel || ' of occupation ' || occupation.occupation FROM ShuJuKu AS quality, "
        "ShuJuKu AS occupation WHERE NOT EXISTS (SELECT 1 FROM ShuJuKu AS troop WHERE troop.starLevel = "
        "quality.starLevel AND troop.occupation = occupation.occupation)",
        "is a quality that no enemy of the endless challenge has");
    content.never("SELECT tempID FROM Jiacheng WHERE prop NOT BETWEEN 1 AND 4", "raises none of the four stats");
}

CONTRACT(DailyCopies) {
    bake::expectAwards(content.column("dailyFuben.reward"));
    content.column("dailyFuben.boss").areIn("GuanKaBOSS.bossID");
}

CONTRACT(Battlefields) {
    auto tower = content.skeleton("ui_animation/tower.json");
    for (int kind = 1; kind <= 4; ++kind) {
        for (const char* action : {"idle", "hurt", "die"}) tower.plays(fmt::format("paotai0{}_{}", kind, action));
    }
    content.skeleton("ui_animation/mission_complete.json").plays({"victory", "idle"});
    content.skeleton("ui_animation/shibaijiesuan.json").plays({"defeat", "loop"});

    const auto rewards = content.column("BattleGroundTemp.winReward");
    bake::expectUseful(rewards.split('|').field(',', 0));
    for (const auto& reward : rewards) {
        constexpr long kSlots = 4;  // of the race's settlement
        // Bars separate rewards, so four rewards have three bars and pass, while a fourth bar
        // means a fifth reward.
        content.expect(std::ranges::count(reward.text, '|') < kSlots, "a battlefield has more rewards than slots: {}",
                       reward.text);
    }
    content.column("BattleGroundTemp.bosses").split('|').areIn("GuanKaBOSS.bossID");
    content.column("BattleGroundTemp.bgmap").areIn("GuanKaTemp.tempID");
}
