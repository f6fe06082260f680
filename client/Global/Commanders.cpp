/*
 * Keeps the list of commanders, owned or not, and knows which one is in use. The list is first
 * filled from the templates at rank 1; the server's records are then merged into the matching
 * entries. `isFight` and `currentLeader` both tell who is in use, and `putInUse` changes them
 * together. Later changes come through `updateInUseCommander` and `setCommanderLevel`.
 */
#include "client/Global/Commanders.h"

#include "client/Com/EventHelper.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Records.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {

// `row` is declared first in the struct and so initialised first; the other members read it, not
// the parameter, and must stay declared after it.
CommanderEntry::CommanderEntry(const CommanderRow& firstRank)
    : row(firstRank),
      leaderTempID(row.integer("leaderTempID")),
      name(row.text("name")),
      camp(row.integer("camp")),
      isOpen(row.integer("isOpen") == 1),
      needsCount(row.needsCount()),
      skillList(Tool::splitIntegers(row.text("initSkills"), ',')) {}

// The player's credit is read at each call, so a row fetched earlier doesn't follow a later change
// of credit.
std::optional<CommanderRow> CommanderDataManager::getIndexList(int leaderTempID, int pingJie) {
    return CommanderRow::find(leaderTempID, pingJie, PlayerInfo::state.player.credit);
}

std::vector<CommanderRow> CommanderDataManager::getSampleList() {
    std::vector<CommanderRow> rows;
    for (const Row* commander : DataManager::getTempData("ZhiHuiGuanTemp")) {
        if (const auto row = getIndexList(commander->integer("leaderTempID"), 1)) rows.push_back(*row);
    }
    return rows;
}

int CommanderDataManager::getMaxPinjie() {
    return CommanderRow::topRank();
}

namespace PlayerInfo {
namespace {

void putInUse(CommanderEntry& commander) {
    PlayerState& changed = playerState();
    for (CommanderEntry& other : changed.commanderList) other.isFight = false;
    commander.isFight = true;
    // Points at the entry itself, which therefore has to stay in place for as long as it is the
    // current leader.
    changed.currentLeader = &commander;
}

void merge(CommanderEntry& commander, const LeaderSnap& record) {
    commander.isUnLock = true;
    // Cleared for every record and set again below only for the one that the server marks as in
    // use.
    commander.isFight = false;
    commander.leaderID = record.leaderID;
    commander.jieDuan = record.jieDuan;
    // If the table has no row for this rank, the entry keeps the row that it had.
    if (const auto row = CommanderDataManager::getIndexList(record.tempID, record.jieDuan)) commander.row = *row;
    commander.skillPoint = record.skillPoint;
    commander.exp = record.exp;
    commander.skillSnapList = record.skillSnapList;
    commander.equipSnapList = record.leaderEquipslotList;
    setCommanderLevel(commander, record.level);
    if (record.isUse == 1) putInUse(commander);
}

}  // namespace

const CommanderEntry* getCommanderByID(int leaderTempID) {
    return findRecord(state.commanderList, &CommanderEntry::leaderTempID, leaderTempID);
}

const CommanderEntry* getCommanderByLeaderID(Id leaderID) {
    // Commanders not owned still carry a default `leaderID`, so searching for an empty id could
    // match one of them.
    return leaderID ? findRecord(state.commanderList, &CommanderEntry::leaderID, leaderID) : nullptr;
}

void organizeCommanderData(const std::vector<LeaderSnap>& records) {
    // Filling only an empty list keeps entries, and the pointer to the current one, through later
    // calls.
    if (state.commanderList.empty()) {
        for (const CommanderRow& row : CommanderDataManager::getSampleList())
            playerState().commanderList.emplace_back(row);
    }
    for (const LeaderSnap& record : records) {
        // A record whose template isn't in the list is skipped.
        if (CommanderEntry* commander = storedCommander(record.tempID)) merge(*commander, record);
    }
}

void updateInUseCommander(Id leaderID) {
    CommanderEntry* commander = storedOwnedCommander(leaderID);
    // An unknown commander or the one already in use changes nothing and sends no event.
    if (!commander || commander == state.currentLeader) return;
    // Comes before the event, so that its handlers already find the new commander.
    putInUse(*commander);
    EventHelper::sendEvent(Constant::Event::NET_COMMANDER_UPDATE);
}

void setCommanderLevel(CommanderEntry& commander, int level) {
    commander.level = level;
    const Row* row = DataManager::getDataItemByTwoKey("ZhiHuiGuanLevelProperty", "leaderTempID", commander.leaderTempID,
                                                      "level", level);
    // Without a row for this level, the former requirement stays.
    if (row) commander.expOfUpgrade = row->integer("exp");
}

}  // namespace PlayerInfo
}  // namespace salient
