/*
 * Checks that the rewards of levels, charges and activities are valid awards.
 */
#include "tools/bake/contracts/Awards.h"

using bake::expectAwards;

CONTRACT(ActivityWindow) {
    for (const char* column : {"levelReward.reward", "VipTemp.vipReward", "ChargeRewardTemp.reward"}) {
        expectAwards(content.column(column));
    }
    expectAwards(content.column("ActivityTemp.reward"));
    // Two bars part three awards, so a third bar means a fourth award.
    content.never("SELECT tempID FROM ActivityTemp WHERE length(reward) - length(replace(reward, '|', '')) > 2",
                  "rewards more than three items");
}
