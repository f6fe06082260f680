#include "tools/bake/contracts/Awards.h"

CONTRACT(Guild) {
    content.column("GuildBossTemp.monsterTempID").areIn("MonsterTemp.tempID");
    bake::expectAwards(content.column("GuildBossTemp.reward").split('|').split('#'));
    content.column("GuildUpgradeTemp.level").areUnique();
    content.never("SELECT tempID FROM words WHERE tempID IN (2, 4, 12) GROUP BY tempID HAVING count(*) <> 1",
                  "is not one page");
}
