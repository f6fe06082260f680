/*
 * Checks the order of the commander strip and what the skill page holds for a commander who is
 * still locked.
 */
#include "client/Layer/Commander/ComMainButtom.h"
#include "client/Layer/Commander/CommanderSkillController.h"
#include "tests/client/Global/SignedIn.h"

namespace salient {
namespace {

using CommanderPage = test::SignedIn;

TEST_F(CommanderPage, TheStripPutsOwnCommandersFirst) {
    PlayerInfo::organizeCommanderData({{.leaderID = Id{8}, .tempID = 101, .jieDuan = 3, .level = 1}});
    EXPECT_EQ(ComMainButtom::getData(), (std::vector{120, 101, 114, 105, 115, 90}));
    // His bonus is that of his rank.
    const CommanderEntry& promoted = *PlayerInfo::getCommanderByID(101);
    // Commander 101 was added with jieDuan 3, so his row must give the bonus of that rank and not
    // of the first.
    EXPECT_EQ(promoted.row.bonus({}), CommanderDataManager::getIndexList(101, 3)->bonus({}));
}

TEST_F(CommanderPage, ALockedCommanderShowsHisFirstSkills) {
    const CommanderSkillController locked(115);
    EXPECT_EQ(locked.skillData().size(), 4U);
    EXPECT_EQ(locked.clearPoint(), 0);
    // Both halves must be false: he is locked, and his first skill has id zero because only its
    // next one exists.
    EXPECT_FALSE(locked.isUnLock() || locked.skillData().front().skillID);
    EXPECT_TRUE(locked.skillData().front().next);
}

}  // namespace
}  // namespace salient
