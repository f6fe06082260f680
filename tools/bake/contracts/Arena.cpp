/*
 * Checks the rank tiers and their rewards, and that the store sells useful items at a price.
 */
#include "tools/bake/contracts/Awards.h"

CONTRACT(Arena) {
    bake::expectAwards(content.column("PaiWeiSaiRewardTemp.rankReward"));
    // The first tier must start at rank 1, as lag gives 0 before it. After a tier that ends at 10,
    // the next starts at 11.
    content.never(
        R"(SELECT lowerRank FROM (SELECT *, lag(highRank, 1, 0) OVER (ORDER BY lowerRank) AS last FROM PaiWeiSaiRewardTemp)
                     WHERE lowerRank <> last + 1 OR highRank < lowerRank)",
        "is not the rank after the tier before");
    bake::expectUseful(content.column("Store.tempID"));
    // The first three rows of items only draw currencies.
    content.never("SELECT shopId FROM Store WHERE primePrice < 1 OR tempID <= 3", "cannot be sold");
}
