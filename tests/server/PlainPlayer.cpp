#include "tests/server/PlainPlayer.h"

#include <algorithm>

#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/GuanKa.h"
#include "common/Rules/FightStarCheck.h"
#include "common/Rules/MapObject.h"
#include "common/Rules/StageArmy.h"
#include "server/Game/Battles.h"
#include "server/Game/Items.h"
#include "server/Game/Stamina.h"

namespace salient::server {
namespace {

constexpr int kVisitHours[] = {8, 12, 18};
constexpr int kLastCampaignStage = 60;
constexpr int kVisitSeconds = 40 * 60;
constexpr int kSweepSeconds = 30;
/// What his strength must have grown by before he tries a lost stage again, in per cent.
constexpr int kRevenge = 3;

/// The enemies of a tactical map, who are met a few at a time.
std::vector<int> enemiesOf(const Row& stage) {
    std::vector<int> monsters;
    for (const Row* row : DataManager::getDataInsertTable("TacticalMapObject", "mapID", stage.text("mapID"))) {
        const MapObject object = MapObject::parse(row->text("name"), {}, {{"itemID", row->text("itemID")}});
        if (object.kind == MapObject::Kind::Enemy) monsters.push_back(Tool::toInt(object.name));
    }
    return monsters;
}

}  // namespace

void PlainPlayer::playDay() {
    days_.emplace_back();
    for (int number = 0; number < std::ssize(kVisitHours); ++number) {
        const int hour = kVisitHours[number];
        base::Clock::LocalTime time = base::Clock::toLocal(base::Clock::now());
        if (hour <= time.hour) ++time.day;
        time.hour = hour;
        time.minute = 0;
        base::Clock::advance((base::Clock::fromLocal(time) - base::Clock::now()) * 1000);
        game_.session = {.zoneID = game_.credentials.zoneID};
        game_.enter();
        account_.reset();
        visit(number);
    }
    const Account account = me();
    days_.back().level = account.record.level;
    days_.back().fightValue = account.fightValue;
    for (const auto& [currency, count] : purse()) days_.back().purse += fmt::format(", {} {}", count, currency);
}

void PlainPlayer::visit(int number) {
    takeGifts();
    draw();
    // After the first day the mornings are enough for that.
    if (number == 0 || days_.size() == 1) growArmy();
    advanceCampaign();
    if (habit_ == Habit::Grows) takePartInTheDay(number);
    replayStages();
    if (habit_ == Habit::Grows) shop();
    spend(kVisitSeconds);
    fightArena();
    claimEarnings();
}

int PlainPlayer::fallen(const BattleSide& army, const SlotMap<double>& hp) {
    return static_cast<int>(
        std::ranges::count_if(kSlots, [&](Slot slot) { return army.army[slot].has_value() && hp[slot] <= 0; }));
}

/// A map's enemies come three at a time against an army that is not mended in between.
bool PlainPlayer::isWinnable(const Row& stage, int& stars) {
    constexpr std::size_t kGroup = 3;
    constexpr Slot kStand[] = {Slot::s1, Slot::s4, Slot::s7};
    BattleSide army = battleSideOf(me());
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
        const Account account = me();
        for (const GuanKaSnap& stage : account.stages) {
            if (stage.isPass && stage.maxPassStar == FightStarCheck::kMaxStars) continue;
            const Row& row = *DataManager::getMapTemp(stage.guanKaTempID);
            int& defeat = strengthAtDefeat_[stage.guanKaTempID];
            if (staminaOf(me()) < row.integer("decTiLi") || account.fightValue * 100 < defeat * (100 + kRevenge)) {
                continue;
            }
            int stars = 0;
            if (!isWinnable(row, stars) || stars <= stage.maxPassStar) {
                defeat = account.fightValue;
                continue;
            }
            if (!play(stage.guanKaTempID, stars)) continue;
            if (!stage.isPass) days_.back().newStages.push_back(stage.guanKaTempID);
            hasWon = true;
        }
    }
}

/// What stamina is left goes into the newest stages, for their drops. He sweeps them while he has tickets.
void PlainPlayer::replayStages() {
    std::vector<GuanKaSnap> passed = me().stages;
    std::erase_if(passed, [](const GuanKaSnap& stage) { return stage.maxPassStar < FightStarCheck::kMaxStars; });
    constexpr std::size_t kChoice = 12;
    if (passed.size() > kChoice) passed.erase(passed.begin(), passed.end() - kChoice);
    luck_.shuffle(passed);
    while (!passed.empty()) {
        std::erase_if(passed, [&](const GuanKaSnap& stage) {
            if (staminaOf(me()) < DataManager::getMapTemp(stage.guanKaTempID)->integer("decTiLi")) return true;
            if (countItems(me(), Campaign::kSweepTicket) == 0)
                return !play(stage.guanKaTempID, FightStarCheck::kMaxStars);
            const bool isSwept = manages(WipeOutRequest{.guanKaTempID = stage.guanKaTempID, .times = 1});
            if (isSwept) spend(kSweepSeconds);
            return !isSwept;
        });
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

std::map<std::string, int> PlainPlayer::purse() {
    const Account account = me();
    constexpr int kMedal = 9117;
    return {{"coins", account.record.money},
            {"diamonds", account.record.gold},
            {"medals", countItems(account, kMedal)},
            {"merit", account.record.honor},
            {"renown", account.record.renown},
            {"stamina", staminaOf(account)},
            {"sweep tickets", countItems(account, Campaign::kSweepTicket)}};
}

std::string PlainPlayer::diary() const {
    std::string text;
    for (std::size_t day = 0; day < days_.size(); ++day) {
        text += fmt::format("day {}: level {}, strength {}{}; new stages {}\n", day + 1, days_[day].level,
                            days_[day].fightValue, days_[day].purse, fmt::join(days_[day].newStages, " "));
    }
    return text;
}

}  // namespace salient::server
