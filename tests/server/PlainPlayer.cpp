#include "tests/server/PlainPlayer.h"

#include <algorithm>
#include <map>

#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Attainment.h"
#include "common/Protocol/Formation.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/GuanKa.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Task.h"
#include "common/Rules/FightStarCheck.h"
#include "common/Rules/MapObject.h"
#include "common/Rules/StageArmy.h"
#include "server/Game/Army.h"
#include "server/Game/Battles.h"
#include "server/Game/Items.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

constexpr int kVisitHours[] = {8, 12, 18};
constexpr int kLastCampaignStage = 60;
constexpr int kBodyParts = 6;
constexpr int kMapDifficulty = 1;  // by which a chapter's map asks for its chests, whatever its own
constexpr int kTroopFood[] = {8003, 8002, 8001};
constexpr int kDrawPools = 2;
constexpr int kReserve = 80'000;  // coins that equipment leaves for the troops' advance

bool isClaimable(int finish, int reward) {
    return finish == 1 && reward == 0;
}

/// The enemies of a tactical map, who are met a few at a time.
std::vector<int> enemiesOf(const Row& stage) {
    std::vector<int> monsters;
    for (const Row* row : DataManager::getDataInsertTable("TacticalMapObject", "mapID", stage.text("mapID"))) {
        const MapObject object = MapObject::parse(row->text("name"), {}, {{"itemID", row->text("itemID")}});
        if (object.kind == MapObject::Kind::Enemy) monsters.push_back(Tool::toInt(object.name));
    }
    return monsters;
}

int fallen(const BattleSide& army, const SlotMap<double>& hp) {
    return static_cast<int>(
        std::ranges::count_if(kSlots, [&](Slot slot) { return army.army[slot].has_value() && hp[slot] <= 0; }));
}

}  // namespace

void PlainPlayer::playDay() {
    days_.emplace_back();
    for (const int hour : kVisitHours) {
        base::Clock::LocalTime time = base::Clock::toLocal(base::Clock::now());
        if (hour <= time.hour) ++time.day;
        time.hour = hour;
        time.minute = 0;
        base::Clock::advance((base::Clock::fromLocal(time) - base::Clock::now()) * 1000);
        visit();
    }
    const Account account = game_.account();
    days_.back().level = account.record.level;
    days_.back().fightValue = account.fightValue;
}

void PlainPlayer::visit() {
    claim();
    draw();
    growArmy();
    advanceCampaign();
    replayStages();
    claim();
    growArmy();
    advanceCampaign();
}

void PlainPlayer::claim() {
    for (bool isDone = false; !isDone;) {
        isDone = true;
        for (const TaskSnap& task : game_.ask(GetAllTaskRequest{}).taskSnaps) {
            if (isClaimable(task.finish, task.reward) && manages(GetTaskRewardRequest{.tempID = task.tempID})) {
                isDone = false;
            }
        }
    }
    for (const AttainmentSnap& line : game_.account().attainments) {
        if (isClaimable(line.finish, line.reward)) game_.ask(AttainmentRewardRequest{.tempID = line.tempID});
    }
    for (const MailSnap& mail : game_.ask(GetAllMailRequest{}).mailSnaps) {
        if (!mail.mailItem.empty()) game_.ask(SingleExtractMailItemRequest{.mailID = mail.mailID});
    }
    std::map<int, int> stars;
    for (const GuanKaSnap& stage : game_.account().stages) {
        stars[DataManager::getMapTemp(stage.guanKaTempID)->integer("chapterID")] += stage.maxPassStar;
    }
    for (const auto& [chapter, held] : stars) {
        for (const int price : Campaign::kChestStars) {
            if (held < price || !chests_.emplace(chapter, price).second) continue;
            game_.ask(StarsAwardRequest{.chapterID = chapter, .diff = kMapDifficulty, .star = price});
        }
    }
}

void PlainPlayer::draw() {
    const auto draws = game_.ask(GetExtractCardRequest{});
    for (int pool = 1; pool <= kDrawPools; ++pool) {
        const bool isLeft = pool > 1 || draws.freeTime > 0;
        if (isLeft && draws.leftTimes.at(pool - 1) <= 0) game_.ask(ExtractCardRequest{.cardType = pool});
    }
}

void PlainPlayer::growArmy() {
    if (habit_ == Habit::OnlyFights) return;
    recruit();
    fieldTheBest();
    for (const FormationGridSnap& slot : game_.account().formation) {
        while (manages(RunJinJieRequest{.soldierID = slot.soldierID})) {
        }
        while (manages(UpStarRequest{.soldierID = slot.soldierID})) {
        }
        equip(slot.soldierID);
    }
    feed();
}

void PlainPlayer::recruit() {
    const Account account = game_.account();
    for (const SplitSnap& split : account.soldierSplits) {
        const Row& troop = *DataManager::getRoleProperty(split.tempID);
        if (findBy(account.soldiers, &SoldierSnap::tempID, split.tempID)) continue;
        if (split.splitCount >= troop.integer("splitCount")) {
            game_.ask(ProSoldierRequest{.soldierTempID = split.tempID});
        }
    }
}

void PlainPlayer::fieldTheBest() {
    const Account account = game_.account();
    std::vector<SoldierSnap> cards = account.soldiers;
    std::ranges::sort(cards, std::ranges::greater(), &SoldierSnap::fightValue);
    FilterFormationRequest request;
    for (const SoldierSnap& card : cards) {
        if (std::ssize(request.soldierIDs) < openSlots(account)) request.soldierIDs.push_back(card.soldierID);
    }
    game_.ask(request);
}

void PlainPlayer::equip(Id soldierID) {
    const Account account = game_.account();
    const SoldierSnap& card = *account.findSoldier(soldierID);
    const int occupation = troopRow(card.tempID).integer("occupation");
    for (int part = 0; part < kBodyParts; ++part) {
        const auto qualityOf = [&](const BagGoodsSnap& place) {
            const Row* piece = DataManager::getEquipByTemp(place.snap->goodsTempID);
            const bool fits =
                piece && piece->integer("occupationLimit") == occupation && piece->integer("bodypart") == part;
            return fits ? piece->integer("goodsQuality") : 0;
        };
        const BagGoodsSnap* worn = findBy(card.soldierEquipslotList, &BagGoodsSnap::slotIndex, part);
        const auto best = std::ranges::max_element(account.bag, {}, qualityOf);
        if (best != account.bag.end() && qualityOf(*best) > (worn ? qualityOf(*worn) : 0)) {
            game_.ask(TakeOnEquipRequest{.slotNum = best->slotIndex,
                                         .equipTempID = best->snap->goodsTempID,
                                         .soldierID = soldierID,
                                         .leaderID = Id{},
                                         .locationType = Location::Soldier,
                                         .tagID = Id{}});
        } else if (worn && account.record.money > kReserve) {
            game_.ask(OneKeyUpRequest{.slotNum = part,
                                      .equipTempID = worn->snap->goodsTempID,
                                      .soldierID = soldierID,
                                      .leaderID = Id{},
                                      .locationType = Location::Soldier});
        }
    }
}

/// The weakest of the line-up eat first, and nobody eats everything.
void PlainPlayer::feed() {
    const Account account = game_.account();
    std::vector<SoldierSnap> hungry;
    for (const FormationGridSnap& slot : account.formation) hungry.push_back(*account.findSoldier(slot.soldierID));
    std::ranges::sort(hungry, {}, &SoldierSnap::level);
    for (const int food : kTroopFood) {
        int held = countItems(account, food);
        for (const SoldierSnap& card : hungry) {
            const int portion = (held + 1) / 2;
            if (portion > 0 && manages(UseGoodsRequest{.slotNum = UseGoodsRequest::kAnySlot,
                                                       .goodsTempID = food,
                                                       .soldierID = card.soldierID,
                                                       .leaderID = Id{},
                                                       .number = portion})) {
                held -= portion;
            }
        }
    }
}

/// A map's enemies come three at a time against an army that is not mended in between.
bool PlainPlayer::isWinnable(const Row& stage, int& stars) {
    constexpr std::size_t kGroup = 3;
    constexpr Slot kStand[] = {Slot::s1, Slot::s4, Slot::s7};
    BattleSide army = battleSideOf(game_.account());
    const Dice dice = diceOf(luck_);
    int lost = 0;
    const auto fight = [&](const BattleSide& enemy) {
        const BattleResult result = simulateBattle(army, enemy, dice);
        lost += fallen(army, result.leftHp);
        for (const Slot slot : kSlots) {
            std::optional<UnitSpec>& unit = army.army[slot];
            if (unit && result.leftHp[slot] <= 0) unit.reset();
            if (unit) unit->hp = result.leftHp[slot];
        }
        return result.winner == Side::Left;
    };
    if (isBattleWithoutMap(stage.integer("mapType"))) {
        if (!fight(stageSide(stage.integer("winDemand"), dice))) return false;
    } else {
        const std::vector<int> monsters = enemiesOf(stage);
        for (std::size_t first = 0; first < monsters.size(); first += kGroup) {
            BattleSide enemy;
            for (std::size_t i = first; i < std::min(first + kGroup, monsters.size()); ++i) {
                enemy.army[kStand[i - first]] = UnitSpec{.id = monsters[i], .isMonster = true};
            }
            if (!fight(enemy)) return false;
        }
    }
    stars = std::max(FightStarCheck::kMaxStars - lost, 1);
    return true;
}

bool PlainPlayer::play(int stageID, int stars) {
    return manages(EnterGuanKaRequest{.guanKaTempID = stageID}) &&
           manages(GuanKaFinishRequest{.guanKaTempID = stageID, .isWin = true, .starLevel = stars});
}

void PlainPlayer::advanceCampaign() {
    for (bool hasWon = true; hasWon;) {
        hasWon = false;
        for (const GuanKaSnap& stage : game_.account().stages) {
            if (stage.isPass && stage.maxPassStar == FightStarCheck::kMaxStars) continue;
            const Row& row = *DataManager::getMapTemp(stage.guanKaTempID);
            if (staminaOf(game_.account()) < row.integer("decTiLi")) continue;
            int stars = 0;
            if (!isWinnable(row, stars) || stars <= stage.maxPassStar || !play(stage.guanKaTempID, stars)) continue;
            if (!stage.isPass) days_.back().newStages.push_back(stage.guanKaTempID);
            hasWon = true;
        }
    }
}

/// What stamina is left goes into the newest stages, for their drops.
void PlainPlayer::replayStages() {
    std::vector<GuanKaSnap> passed = game_.account().stages;
    std::erase_if(passed, [](const GuanKaSnap& stage) { return stage.maxPassStar < FightStarCheck::kMaxStars; });
    constexpr std::size_t kChoice = 12;
    if (passed.size() > kChoice) passed.erase(passed.begin(), passed.end() - kChoice);
    luck_.shuffle(passed);
    for (bool hasPlayed = true; hasPlayed;) {
        hasPlayed = false;
        for (const GuanKaSnap& stage : passed) {
            hasPlayed |= play(stage.guanKaTempID, FightStarCheck::kMaxStars);
        }
    }
}

int PlainPlayer::dayOf(int stageID) const {
    for (std::size_t day = 0; day < days_.size(); ++day) {
        if (std::ranges::count(days_[day].newStages, stageID) > 0) return static_cast<int>(day) + 1;
    }
    return 0;
}

int PlainPlayer::dayOfLevel(int level) const {
    const auto day = std::ranges::find_if(days_, [=](const Day& each) { return each.level >= level; });
    return day == days_.end() ? 0 : static_cast<int>(day - days_.begin()) + 1;
}

int PlainPlayer::longestStandstill() const {
    int longest = 0;
    int last = 0;
    for (int day = 1; day <= std::ssize(days_); ++day) {
        if (days_[day - 1].newStages.empty()) {
            longest = std::max(longest, day - last);
        } else {
            last = day;
            if (std::ranges::count(days_[day - 1].newStages, kLastCampaignStage) > 0) break;
        }
    }
    return longest;
}

std::string PlainPlayer::diary() const {
    std::string text;
    for (std::size_t day = 0; day < days_.size(); ++day) {
        text += fmt::format("day {}: level {}, strength {}, new stages {}\n", day + 1, days_[day].level,
                            days_[day].fightValue, fmt::join(days_[day].newStages, " "));
    }
    return text;
}

}  // namespace salient::server
