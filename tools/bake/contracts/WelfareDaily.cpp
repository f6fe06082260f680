// The daily sign-in, the online rewards, the eight days and liveness.

#include "tools/bake/contracts/Awards.h"

CONTRACT(WelfareDaily) {
    for (const char* column :
         {"SignTemp.reward", "OnlineTemp.reward", "keepLoginTemp.reward", "RewardTemp.rewardItems"}) {
        bake::expectAwards(content.column(column));
    }
    // The tab has one card for each tier.
    content.never("SELECT rewardLevel FROM RewardTemp WHERE rewardItems LIKE '%|%' OR rewardItems LIKE '11,%'",
                  "is more than one item, or a troop");
    // The comparison month != 2 is 1 or 0, so February needs at least 28 rows and other months 30.
    // The highest tempID must equal the count, which shows up gaps: 30 rows that end at 31 fail.
    content.never(
        "SELECT month FROM SignTemp GROUP BY month HAVING count(*) < 28 + (month != 2) * 2 OR max(tempID) != count(*)",
        "lacks days");
    // Without GROUP BY the whole table is one group, so a row comes back only from the eleventh
    // task on.
    content.never("SELECT count(*) FROM HuoYueTemp WHERE isUse = 1 HAVING count(*) > 10", "tasks don't fit the popup");
    content.never(
        "SELECT sum(score) FROM HuoYueTemp WHERE isUse = 1 AND goal NOT IN ('buyStamina', 'buyCoins') HAVING "
        "sum(score) < 100",
        "points are all that comes without diamonds");

    // What an item's row says of where it comes from.
    struct Way {
        const char* jump;
        const char* rewards;
    };
    // The alias "given" lets one query serve three tables. For jump 102,119, item 7 must appear as
    // "1,7," at the start of some entry in SignTemp.reward.
    for (const Way& way : {Way{"102,119", "SELECT reward AS given FROM SignTemp"},
                           {"102,113", "SELECT rewardItems AS given FROM RewardTemp"},
                           {"102,124", "SELECT reward AS given FROM OnlineTemp"}}) {
        content.never(
            fmt::format(R"(SELECT tempID FROM SpecialTemp WHERE '|' || getWayID || '|' LIKE '%|{}|%' AND NOT EXISTS
                                     (SELECT 1 FROM ({}) WHERE '|' || given LIKE '%|1,' || tempID || ',%'))",
                        way.jump, way.rewards),
            "does not come from where its row says");
    }
}
