/*
 * Holds the signed-in player's state and carries each change to the screens. Writers get the state
 * through `playerState`, which also announces a change; readers use the const `state`, a view of
 * the same object. A snapshot enters through `update`, which clears an earlier login's values if
 * need be, makes the registrations and lets `store` replace the records. Replies change single
 * fields through the `note` functions, and whatever was set up with `keepShown` then fills itself
 * again.
 */
#include "client/Global/PlayerInfo.h"

#include "client/Com/EventHelper.h"
#include "client/Global/Login.h"
#include "client/Global/LoginState.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Records.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/DuoBao.h"
#include "common/Rules/Slot.h"
#include "common/Stats/Parsers.h"

namespace salient {

namespace {

PlayerState& stored = LoginState::make<PlayerState>();

}  // namespace

PlayerState& playerState() {
    // The announcement is made before the caller has written anything, so the code counts on
    // listeners running later than this call. Code that only reads should use `state`: coming
    // through here would announce a change that never happened.
    announceChange();
    return stored;
}

void announceChange() {
    EventHelper::sendOnce(Constant::Event::PLAYER_STATE_CHANGED);
}

// Announces a change even when the card is not found. `findCard` is the same lookup for readers
// and announces nothing.
SoldierSnap* storedCard(Id soldierID) {
    const auto found = playerState().soldierSnapList.find(soldierID);
    return found == stored.soldierSnapList.end() ? nullptr : &found->second;
}

GuanKaSnap* storedStage(int guanKaTempID) {
    return findRecord(playerState().guanKaSnapList, &GuanKaSnap::guanKaTempID, guanKaTempID);
}

CommanderEntry* storedCommander(int leaderTempID) {
    return findRecord(playerState().commanderList, &CommanderEntry::leaderTempID, leaderTempID);
}

CommanderEntry* storedOwnedCommander(Id leaderID) {
    // The list has an entry for every commander, owned or not, so a null id must not be searched
    // for: it could match one that the player doesn't have.
    return leaderID ? findRecord(playerState().commanderList, &CommanderEntry::leaderID, leaderID) : nullptr;
}

void storeLineUp(std::vector<FormationGridSnap> lineUp) {
    PlayerState& state = playerState();
    constexpr auto kTroop = &FormationGridSnap::soldierID;
    // Compares which troops are fielded, not where they stand: a troop that moves from slot 1 to
    // slot 3 is no change. This must be worked out before the old list is overwritten.
    const bool hasChanged = !std::ranges::is_permutation(lineUp, state.formationGridSnapList, {}, kTroop, kTroop);
    state.formationGridSnapList = std::move(lineUp);
    // Runs even if the same troops are fielded, because their cards may have been replaced, as
    // `store` does just before it calls this.
    PlayerInfo::updateSkillAddtions();
    if (!hasChanged || !state.NewFormation) return;
    const auto isFielded = [&](Id id) {
        return findRecord(state.formationGridSnapList, &FormationGridSnap::soldierID, id) != nullptr;
    };
    // With a strip of C, A, B and a new line-up of A, C, D, this removes B and the loop below
    // appends D, which gives C, A, D.
    std::erase_if(*state.NewFormation, std::not_fn(isFielded));
    for (const FormationGridSnap& slot : state.formationGridSnapList) {
        if (std::ranges::count(*state.NewFormation, slot.soldierID) == 0) state.NewFormation->push_back(slot.soldierID);
    }
}

namespace PlayerInfo {

// Bound to `stored`, which is defined above it in this file and so is initialised first. A write
// through `playerState` is visible here at once.
const PlayerState& state = stored;

Subscription keepShown(Owner owner, std::function<void()> fill) {
    // Has to come before the next line, which moves `fill` away.
    fill();
    return EventHelper::addListener(std::move(owner), Constant::Event::PLAYER_STATE_CHANGED, std::move(fill));
}

namespace {

bool holdsItem(const BagGoodsSnap& place) {
    // `bagPlacesWith` dereferences `snap` right after this test, so the check for it must stay.
    return place.count > 0 && place.snap;
}

/// The filled places of the bag whose item has `value` in `field`.
std::vector<BagGoodsSnap> bagPlacesWith(int GoodsSnap::*field, int value) {
    // Returns copies, which stay valid when the bag is replaced but don't follow it.
    std::vector<BagGoodsSnap> places;
    for (const BagGoodsSnap& place : state.bagGridList) {
        if (holdsItem(place) && (*place.snap).*field == value) places.push_back(place);
    }
    return places;
}

}  // namespace

// Dereferences `player` without a test, so the caller must have checked it, as `update` does.
// Fields not assigned here, such as `mailUnreadNum` and `jingjichang`, keep their values through a
// later snapshot of the same login.
void store(const EnterGameRequest::Reply& snapshot) {
    PlayerState& changed = playerState();
    changed.player = *snapshot.player;
    changed.fightValue = snapshot.fightValue;
    changed.allPoint = snapshot.levelpoint;
    changed.currentPoint = snapshot.totalConsumeLevelPoint;
    changed.titleID = snapshot.titleID;
    changed.unLock = snapshot.unLock;

    changed.soldierSnapList.clear();
    for (const SoldierSnap& card : snapshot.soldierSnapList) changed.soldierSnapList[card.soldierID] = card;
    changed.newTaskSnaps.clear();
    // `isNew` stays false, so tasks that arrive with a snapshot are not marked as new.
    for (const TaskSnap& task : snapshot.attainmentSnapList) changed.newTaskSnaps.push_back({task});
    changed.soldierSplitSnapList = snapshot.soldierSplitSnapList;
    changed.leaderSplitSnapList = snapshot.leaderSplitSnapList;
    changed.guanKaSnapList = snapshot.guanKaSnapList;
    changed.bagGridList = snapshot.bagGridList;
    changed.commanderEquipSplictList = snapshot.noBagGridList;
    changed.leaderSnapList = snapshot.leaderSnapList;
    changed.attainmentSnaps = snapshot.attainmentSnaps;
    changed.robResoureLogList.clear();

    // From here on values are derived from the lists filled above, so these steps come last.
    // `storeLineUp` looks up each fielded card in `soldierSnapList`; run earlier, it would work
    // out the skill bonuses from the old cards.
    organizeCommanderData(state.leaderSnapList);
    changed.attainmentAddtions = AchievementParser::getRewardedAddition(state.attainmentSnaps);
    storeLineUp(snapshot.formationGridSnapList);
}

void update(const EnterGameRequest::Reply& snapshot) {
    // Must be asked before `init`, after which `isLoggedIn` is true. A snapshot for another player
    // clears the state even during a login. One without a `player` clears and stores nothing, but
    // still reaches `init`.
    if (snapshot.player && (!isLoggedIn() || snapshot.player->playerID != state.player.playerID)) LoginState::reset();
    init();
    if (snapshot.player) store(snapshot);
}

const SoldierSnap* findCard(Id soldierID) {
    const auto found = state.soldierSnapList.find(soldierID);
    return found == state.soldierSnapList.end() ? nullptr : &found->second;
}

int getSoldierSplitCount(int tempID) {
    const SplitSnap* fragments = findRecord(state.soldierSplitSnapList, &SplitSnap::tempID, tempID);
    return fragments ? fragments->splitCount : 0;
}

const GuanKaSnap* findGuanka(int guanKaTempID) {
    return findRecord(state.guanKaSnapList, &GuanKaSnap::guanKaTempID, guanKaTempID);
}

void changeGuanka(const std::vector<GuanKaSnap>& stages) {
    // `playerState` is called inside the loop, so an empty list announces nothing.
    for (const GuanKaSnap& stage : stages) storeRecord(playerState().guanKaSnapList, &GuanKaSnap::guanKaTempID, stage);
}

void changeGuanka(int guanKaTempID, const std::function<void(GuanKaSnap&)>& change) {
    if (GuanKaSnap* stage = storedStage(guanKaTempID)) change(*stage);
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
    // If several filled places carry the same slot number, the last one in the bag's order is
    // given.
    return places.back();
}

int getBagItemCountByID(int goodsTempID) {
    int count = 0;
    // An item may lie in several places: stacks of 99 and 12 give 111.
    for (const BagGoodsSnap& place : getBagItem(goodsTempID)) count += place.count;
    return count;
}

bool getHelpIndext(int step) {
    return std::ranges::count(state.newHelpArr, step) > 0;
}

void noteTitle(int tempID) {
    playerState().titleID = tempID;
}

void noteAvatar(const std::string& headIcon) {
    playerState().player.headIcon = headIcon;
}

void noteBagSize(int places) {
    playerState().player.bagSize = places;
}

void noteBlackMarketUnlocked() {
    playerState().unLock = 1;
}

void noteUnreadMail(int count) {
    playerState().mailUnreadNum = count;
}

void noteCommandPoints(int available) {
    // Sets the available points only; `currentPoint` keeps its value until the next snapshot.
    playerState().allPoint = available;
}

void noteTroopFragments(const std::vector<SplitSnap>& fragments) {
    playerState().soldierSplitSnapList = fragments;
}

void noteRobberies(const std::vector<DuoBaoLogSnap>& lines) {
    // Appends without looking for duplicates, so the same lines passed twice are listed twice.
    std::ranges::copy(lines, std::back_inserter(playerState().robResoureLogList));
}

void noteArenaHistory(std::optional<std::string> text) {
    playerState().jingjichang = std::move(text);
}

void replaceTasks(const std::vector<TaskSnap>& tasks) {
    std::vector<TaskEntry>& changed = playerState().newTaskSnaps;
    changed.clear();
    for (const TaskSnap& task : tasks) changed.push_back({task});
}

void dropTask(int tempID) {
    eraseRecords(playerState().newTaskSnaps, &TaskEntry::tempID, tempID);
}

void forgetNewTasks() {
    for (TaskEntry& task : playerState().newTaskSnaps) task.isNew = false;
}

void updateSkillAddtions() {
    std::vector<const SoldierSnap*> lineUp;
    for (const FormationGridSnap& slot : state.formationGridSnapList) {
        // A slot whose card is not in `soldierSnapList` is left out and adds no skill. The
        // pointers lead into that map, so it must not change before the parser has run.
        if (const SoldierSnap* card = findCard(slot.soldierID)) lineUp.push_back(card);
    }
    playerState().skillAddtions = SkillPropertyParser::getParser(lineUp);
}

}  // namespace PlayerInfo
}  // namespace salient
