#include "tools/bake/contracts/Awards.h"

CONTRACT(Guild) {
    content.column("GuildBossTemp.monsterTempID").areIn("MonsterTemp.tempID");
    // A tier of the rewards is a range of damage, "500-1500", and its awards.
    const bake::Values tiers = content.column("GuildBossTemp.reward").split('|').split('#');
    for (const char* type : {"1,", "2,", "3,"}) bake::expectAwards(tiers.startingWith(type));
    content.column("GuildUpgradeTemp.level").areUnique();
    content.column("words.tempID").areUnique();
}
