#include "client/Global/PlayerInfo.h"

#include "client/Global/Login.h"
#include "client/Global/LoginState.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Records.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/DuoBao.h"
#include "common/Rules/Slot.h"
#include "common/Stats/Parsers.h"

namespace salient {

PlayerState& playerState = LoginState::make<PlayerState>();

SoldierSnap* PlayerState::findCard(Id soldierID) {
    const auto found = soldierSnapList.find(soldierID);
    return found == soldierSnapList.end() ? nullptr : &found->second;
}

GuanKaSnap* PlayerState::findStage(int guanKaTempID) {
    return findRecord(guanKaSnapList, &GuanKaSnap::guanKaTempID, guanKaTempID);
}

void PlayerState::followLineUp() {
    if (!NewFormation) return;
    const auto isFielded = [&](Id id) {
        return findRecord(formationGridSnapList, &FormationGridSnap::soldierID, id) != nullptr;
    };
    std::erase_if(*NewFormation, std::not_fn(isFielded));
    for (const FormationGridSnap& slot : formationGridSnapList) {
        if (std::ranges::count(*NewFormation, slot.soldierID) == 0) NewFormation->push_back(slot.soldierID);
    }
}

CommanderEntry* PlayerState::findCommander(int leaderTempID) {
    return findRecord(commanderList, &CommanderEntry::leaderTempID, leaderTempID);
}

CommanderEntry* PlayerState::findOwnedCommander(Id leaderID) {
    return leaderID ? findRecord(commanderList, &CommanderEntry::leaderID, leaderID) : nullptr;
}

namespace PlayerInfo {

const TPlayer& player = playerState.player;
const int& fightValue = playerState.fightValue;
const int& titleID = playerState.titleID;
const int& unLock = playerState.unLock;
const int& allPoint = playerState.allPoint;
const int& currentPoint = playerState.currentPoint;
const int& mailUnreadNum = playerState.mailUnreadNum;
const std::map<Id, SoldierSnap>& soldierSnapList = playerState.soldierSnapList;
const std::vector<SplitSnap>& soldierSplitSnapList = playerState.soldierSplitSnapList;
const std::vector<SplitSnap>& leaderSplitSnapList = playerState.leaderSplitSnapList;
const std::vector<LeaderSnap>& leaderSnapList = playerState.leaderSnapList;
const std::vector<FormationGridSnap>& formationGridSnapList = playerState.formationGridSnapList;
const std::optional<std::vector<Id>>& NewFormation = playerState.NewFormation;
const std::optional<HiredUnit>& emPloy = playerState.emPloy;
const std::vector<BagGoodsSnap>& bagGridList = playerState.bagGridList;
const std::vector<BagGoodsSnap>& commanderEquipSplictList = playerState.commanderEquipSplictList;
const std::vector<GuanKaSnap>& guanKaSnapList = playerState.guanKaSnapList;
const std::vector<TaskEntry>& newTaskSnaps = playerState.newTaskSnaps;
const std::vector<AttainmentSnap>& attainmentSnaps = playerState.attainmentSnaps;
const std::vector<int>& newHelpArr = playerState.newHelpArr;
const std::optional<std::string>& jingjichang = playerState.jingjichang;
const std::vector<DuoBaoLogSnap>& robResoureLogList = playerState.robResoureLogList;
const PropertyAddition& attainmentAddtions = playerState.attainmentAddtions;
const std::map<Id, PropertyAddition>& skillAddtions = playerState.skillAddtions;
const std::vector<CommanderEntry>& commanderList = playerState.commanderList;
const CommanderEntry* const& currentLeader = playerState.currentLeader;

namespace {

bool holdsItem(const BagGoodsSnap& place) {
    return place.count > 0 && place.snap;
}

/// The filled places of the bag whose item has `value` in `field`.
std::vector<BagGoodsSnap> bagPlacesWith(int GoodsSnap::*field, int value) {
    std::vector<BagGoodsSnap> places;
    for (const BagGoodsSnap& place : bagGridList) {
        if (holdsItem(place) && (*place.snap).*field == value) places.push_back(place);
    }
    return places;
}

}  // namespace

void store(const EnterGameRequest::Reply& snapshot) {
    playerState.player = *snapshot.player;
    playerState.fightValue = snapshot.fightValue;
    playerState.allPoint = snapshot.levelpoint;
    playerState.currentPoint = snapshot.totalConsumeLevelPoint;
    playerState.titleID = snapshot.titleID;
    playerState.unLock = snapshot.unLock;

    playerState.soldierSnapList.clear();
    for (const SoldierSnap& card : snapshot.soldierSnapList) playerState.soldierSnapList[card.soldierID] = card;
    playerState.newTaskSnaps.clear();
    for (const TaskSnap& task : snapshot.attainmentSnapList) playerState.newTaskSnaps.push_back({task});
    playerState.soldierSplitSnapList = snapshot.soldierSplitSnapList;
    playerState.leaderSplitSnapList = snapshot.leaderSplitSnapList;
    playerState.formationGridSnapList = snapshot.formationGridSnapList;
    playerState.guanKaSnapList = snapshot.guanKaSnapList;
    playerState.bagGridList = snapshot.bagGridList;
    playerState.commanderEquipSplictList = snapshot.noBagGridList;
    playerState.leaderSnapList = snapshot.leaderSnapList;
    playerState.attainmentSnaps = snapshot.attainmentSnaps;
    playerState.robResoureLogList.clear();

    organizeCommanderData(leaderSnapList);
    playerState.attainmentAddtions = AchievementParser::getRewardedAddition(playerState.attainmentSnaps);
    updateSkillAddtions();
    playerState.followLineUp();
}

void update(const EnterGameRequest::Reply& snapshot) {
    if (snapshot.player && (!isLoggedIn() || snapshot.player->playerID != player.playerID)) LoginState::reset();
    init();
    if (snapshot.player) store(snapshot);
}

const SoldierSnap* findCard(Id soldierID) {
    return playerState.findCard(soldierID);
}

int getSoldierSplitCount(int tempID) {
    const SplitSnap* fragments = findRecord(soldierSplitSnapList, &SplitSnap::tempID, tempID);
    return fragments ? fragments->splitCount : 0;
}

const GuanKaSnap* findGuanka(int guanKaTempID) {
    return playerState.findStage(guanKaTempID);
}

void changeGuanka(const std::vector<GuanKaSnap>& stages) {
    for (const GuanKaSnap& stage : stages) storeRecord(playerState.guanKaSnapList, &GuanKaSnap::guanKaTempID, stage);
}

std::vector<BagGoodsSnap> getBagItem(int goodsTempID) {
    return bagPlacesWith(&GoodsSnap::goodsTempID, goodsTempID);
}

std::vector<BagGoodsSnap> getBagItemByType(Constant::GoodsType type) {
    return bagPlacesWith(&GoodsSnap::goodsType, static_cast<int>(type));
}

std::optional<BagGoodsSnap> getBagItemBySlot(int slotNum) {
    const auto places = bagPlacesWith(&GoodsSnap::slotNum, slotNum);
    if (places.empty()) return std::nullopt;
    return places.back();
}

int getBagItemCountByID(int goodsTempID) {
    int count = 0;
    for (const BagGoodsSnap& place : getBagItem(goodsTempID)) count += place.count;
    return count;
}

bool getHelpIndext(int step) {
    return std::ranges::count(newHelpArr, step) > 0;
}

void noteTitle(int tempID) {
    playerState.titleID = tempID;
}

void noteAvatar(const std::string& headIcon) {
    playerState.player.headIcon = headIcon;
}

void noteBagSize(int places) {
    playerState.player.bagSize = places;
}

void noteBlackMarketUnlocked() {
    playerState.unLock = 1;
}

void noteUnreadMail(int count) {
    playerState.mailUnreadNum = count;
}

void noteCommandPoints(int available) {
    playerState.allPoint = available;
}

void noteTroopFragments(const std::vector<SplitSnap>& fragments) {
    playerState.soldierSplitSnapList = fragments;
}

void noteRobberies(const std::vector<DuoBaoLogSnap>& lines) {
    std::ranges::copy(lines, std::back_inserter(playerState.robResoureLogList));
}

void noteArenaHistory(std::optional<std::string> text) {
    playerState.jingjichang = std::move(text);
}

void replaceTasks(const std::vector<TaskSnap>& tasks) {
    playerState.newTaskSnaps.clear();
    for (const TaskSnap& task : tasks) playerState.newTaskSnaps.push_back({task});
}

void dropTask(int tempID) {
    eraseRecords(playerState.newTaskSnaps, &TaskEntry::tempID, tempID);
}

void forgetNewTasks() {
    for (TaskEntry& task : playerState.newTaskSnaps) task.isNew = false;
}

void updateSkillAddtions() {
    std::vector<const SoldierSnap*> lineUp;
    for (const FormationGridSnap& slot : formationGridSnapList) {
        if (const SoldierSnap* card = findCard(slot.soldierID)) lineUp.push_back(card);
    }
    playerState.skillAddtions = SkillPropertyParser::getParser(lineUp);
}

}  // namespace PlayerInfo
}  // namespace salient
