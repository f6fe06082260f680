#include "client/Global/PlayerInfo.h"

#include "client/Global/Login.h"
#include "client/Global/LoginState.h"
#include "client/Global/Records.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/DuoBao.h"
#include "common/Rules/Slot.h"
#include "common/Stats/Parsers.h"

namespace salient::PlayerInfo {

TPlayer& player = LoginState::make<TPlayer>();
int& fightValue = LoginState::make<int>();
int& titleID = LoginState::make<int>();
int& unLock = LoginState::make<int>();
int& allPoint = LoginState::make<int>();
int& currentPoint = LoginState::make<int>();
int& mailUnreadNum = LoginState::make<int>();
std::map<Id, SoldierSnap>& soldierSnapList = LoginState::make<std::map<Id, SoldierSnap>>();
std::vector<SplitSnap>& soldierSplitSnapList = LoginState::make<std::vector<SplitSnap>>();
std::vector<SplitSnap>& leaderSplitSnapList = LoginState::make<std::vector<SplitSnap>>();
std::vector<LeaderSnap>& leaderSnapList = LoginState::make<std::vector<LeaderSnap>>();
std::vector<FormationGridSnap>& formationGridSnapList = LoginState::make<std::vector<FormationGridSnap>>();
std::optional<std::vector<Id>>& NewFormation = LoginState::make<std::optional<std::vector<Id>>>();
std::optional<HiredUnit>& emPloy = LoginState::make<std::optional<HiredUnit>>();
std::vector<BagGoodsSnap>& bagGridList = LoginState::make<std::vector<BagGoodsSnap>>();
std::vector<BagGoodsSnap>& commanderEquipSplictList = LoginState::make<std::vector<BagGoodsSnap>>();
std::vector<GuanKaSnap>& guanKaSnapList = LoginState::make<std::vector<GuanKaSnap>>();
std::vector<TaskEntry>& newTaskSnaps = LoginState::make<std::vector<TaskEntry>>();
std::vector<AttainmentSnap>& attainmentSnaps = LoginState::make<std::vector<AttainmentSnap>>();
std::vector<int>& newHelpArr = LoginState::make<std::vector<int>>();
std::optional<std::string>& jingjichang = LoginState::make<std::optional<std::string>>();
std::vector<DuoBaoLogSnap>& robResoureLogList = LoginState::make<std::vector<DuoBaoLogSnap>>();
PropertyAddition& attainmentAddtions = LoginState::make<PropertyAddition>();
std::map<Id, PropertyAddition>& skillAddtions = LoginState::make<std::map<Id, PropertyAddition>>();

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

Id fieldedAt(int serial) {
    const FormationGridSnap* slot = findRecord(formationGridSnapList, &FormationGridSnap::serial, Byte(serial));
    return slot ? slot->soldierID : Id{};
}

/// The working list keeps its order. Who has left the saved line-up leaves it too, and newcomers come last.
void followLineUp(std::vector<Id>& workingList) {
    const auto isFielded = [](Id id) {
        return findRecord(formationGridSnapList, &FormationGridSnap::soldierID, id) != nullptr;
    };
    std::erase_if(workingList, std::not_fn(isFielded));
    for (const FormationGridSnap& slot : formationGridSnapList) {
        if (std::ranges::count(workingList, slot.soldierID) == 0) workingList.push_back(slot.soldierID);
    }
}

}  // namespace

void store(const EnterGameRequest::Reply& snapshot) {
    player = *snapshot.player;
    fightValue = snapshot.fightValue;
    allPoint = snapshot.levelpoint;
    currentPoint = snapshot.totalConsumeLevelPoint;
    titleID = snapshot.titleID;
    unLock = snapshot.unLock;

    soldierSnapList.clear();
    for (const SoldierSnap& card : snapshot.soldierSnapList) soldierSnapList[card.soldierID] = card;
    newTaskSnaps.clear();
    for (const TaskSnap& task : snapshot.attainmentSnapList) newTaskSnaps.push_back({task});
    soldierSplitSnapList = snapshot.soldierSplitSnapList;
    leaderSplitSnapList = snapshot.leaderSplitSnapList;
    formationGridSnapList = snapshot.formationGridSnapList;
    guanKaSnapList = snapshot.guanKaSnapList;
    bagGridList = snapshot.bagGridList;
    commanderEquipSplictList = snapshot.noBagGridList;
    leaderSnapList = snapshot.leaderSnapList;
    attainmentSnaps = snapshot.attainmentSnaps;
    robResoureLogList.clear();

    organizeCommanderData(leaderSnapList);
    attainmentAddtions = AchievementParser::getRewardedAddition(attainmentSnaps);
    updateSkillAddtions();
    if (NewFormation) followLineUp(*NewFormation);
}

void update(const EnterGameRequest::Reply& snapshot) {
    if (snapshot.player && (!isLoggedIn() || snapshot.player->playerID != player.playerID)) LoginState::reset();
    init();
    if (snapshot.player) store(snapshot);
}

SoldierSnap* findCard(Id soldierID) {
    const auto found = soldierSnapList.find(soldierID);
    return found == soldierSnapList.end() ? nullptr : &found->second;
}

int getSoldierSplitCount(int tempID) {
    const SplitSnap* fragments = findRecord(soldierSplitSnapList, &SplitSnap::tempID, tempID);
    return fragments ? fragments->splitCount : 0;
}

GuanKaSnap* findGuanka(int guanKaTempID) {
    return findRecord(guanKaSnapList, &GuanKaSnap::guanKaTempID, guanKaTempID);
}

void changeGuanka(const std::vector<GuanKaSnap>& stages) {
    for (const GuanKaSnap& stage : stages) storeRecord(guanKaSnapList, &GuanKaSnap::guanKaTempID, stage);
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

void updateFormation(const std::vector<Id>& ids, const Owner& owner, std::function<void(bool isSaved)> done) {
    ChangeFormationRequest request;
    for (std::size_t index = 0; index < kSlots.size(); ++index) {
        const int serial = serialOf(kSlots[index]);
        request.formationGridSnaps.push_back(
            {.serial = static_cast<Byte>(serial), .soldierID = index < ids.size() ? ids[index] : fieldedAt(serial)});
    }
    const auto tell = [owner, done = std::move(done)](bool isSaved) {
        if (done && owner.isAlive()) done(isSaved);
    };
    const auto onReply = [slots = request.formationGridSnaps, tell](const ChangeFormationRequest::Reply& reply) {
        if (reply.result != 1) return tell(false);
        formationGridSnapList = slots;
        eraseRecords(formationGridSnapList, &FormationGridSnap::soldierID, Id{});
        if (NewFormation) followLineUp(*NewFormation);
        updateSkillAddtions();
        EventHelper::sendEvent(Constant::Event::NET_CARD_UPDATE);
        tell(true);
    };
    NetworkManager::sendPack(Owner::none(), request, Wait::None, onReply, [tell] { tell(false); });
}

void updateSkillAddtions() {
    std::vector<const SoldierSnap*> lineUp;
    for (const FormationGridSnap& slot : formationGridSnapList) {
        if (const SoldierSnap* card = findCard(slot.soldierID)) lineUp.push_back(card);
    }
    skillAddtions = SkillPropertyParser::getParser(lineUp);
}

}  // namespace salient::PlayerInfo
