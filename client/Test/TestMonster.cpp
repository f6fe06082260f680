/*
 * On entering, the layer queries the distinct cid values of MonsterTemp and logs their count, then
 * each value, numbered from 1.
 */
#include "client/Test/TestMonster.h"

#include "base/Log.h"
#include "common/Data/DataManager.h"

namespace salient {

void TestMonster::onEnter() {
    const std::vector<Row> allMonsterRole = DataManager::getDataBySQLString("select distinct cid from MonsterTemp");
    base::log("怪物形象数量{}", allMonsterRole.size());
    for (int position = 0; const Row& role : allMonsterRole) base::log("{} {}", ++position, role.text("cid"));
}

}  // namespace salient
