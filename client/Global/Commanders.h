#pragma once

#include <optional>
#include <string>
#include <vector>

#include "common/Protocol/Leader.h"
#include "common/Stats/CommanderRow.h"

namespace salient {

/// A commander of the template table, owned or not.
struct CommanderEntry {
    explicit CommanderEntry(const CommanderRow& firstRank);

    CommanderRow row;  ///< At his rank.
    int leaderTempID;
    std::string name;
    int camp;
    bool isOpen;                 ///< Players can have him.
    int needsCount;              ///< The medals that unlock him.
    std::vector<int> skillList;  ///< The templates of his first skills.

    // The rest is known once he is owned.
    bool isUnLock = false;
    bool isFight = false;  ///< He is the one in use.
    Id leaderID;
    int jieDuan = 1;  ///< Military rank.
    int level = 0;
    int exp = 0;
    int expOfUpgrade = 0;
    int skillPoint = 0;
    std::vector<SkillSnap> skillSnapList;
    std::vector<BagGoodsSnap> equipSnapList;

    /// What he adds to every troop while he is in use.
    MainStats bonus() const { return row.bonus(equipSnapList); }
};

/// The commanders' template rows, with the prices in medals that hold for the signed-in player.
namespace CommanderDataManager {

/// Nothing for an unknown commander or rank.
std::optional<CommanderRow> getIndexList(int leaderTempID, int pingJie);
/// Every commander at rank 1, in template order.
std::vector<CommanderRow> getSampleList();
int getMaxPinjie();

}  // namespace CommanderDataManager

namespace PlayerInfo {

/// Null for an unknown template.
const CommanderEntry* getCommanderByID(int leaderTempID);
/// Null unless the player owns him.
const CommanderEntry* getCommanderByLeaderID(Id leaderID);

/// Merges the server's records into the list, which is built on the first call of a login.
void organizeCommanderData(const std::vector<LeaderSnap>& records);
/// Notes that the server has made an owned commander the one in use.
void updateInUseCommander(Id leaderID);
/// Sets an owned commander's level, and the experience that the next one takes.
void setCommanderLevel(CommanderEntry& commander, int level);

}  // namespace PlayerInfo
}  // namespace salient
