/*
 * Plays the campaign for a simulated player, as requests to the server. advanceCampaign and
 * replayStages choose the stages and enter them, and wins has fight work out the battles on this
 * side and sends the server the finished report. Chance comes from luck_, through diceOf.
 * strengthAtDefeat_ remembers from one call to the next how strong he was when a stage brought him
 * no further. Both choosers write into days_.back(), so a day must have been opened before they
 * run.
 */
#include <algorithm>

#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Rules/ChanceTable.h"
#include "common/Rules/FightStarCheck.h"
#include "common/Rules/MapObject.h"
#include "common/Rules/PickupKind.h"
#include "common/Rules/StageArmy.h"
#include "server/Game/Battles.h"
#include "server/Game/Items.h"
#include "server/Game/Stamina.h"
#include "tests/server/PlainPlayer.h"

namespace salient::server {
namespace {

/// What his strength must have grown by before he tries a lost stage again, in per cent.
constexpr int kRevenge = 3;
// Spent once for a whole map, however many groups of enemies stand on it.
constexpr int kMapSeconds = 100;
constexpr int kSweepsAtOnce = 3;

/// What stands and lies on a tactical map once its random markers have turned into something.
struct MapContents {
    std::vector<int> monsters;
    std::vector<int> pickups;
};

// A fixed enemy has its number in the marker's name and a fixed pickup in itemID, while for the
// random kinds itemID is the chance table to roll on. An empty result adds nothing, and other
// kinds of marker are passed over.
MapContents rollMap(const std::string& mapID, const Dice& dice) {
    MapContents contents;
    for (const Row* row : DataManager::getDataInsertTable("TacticalMapObject", "mapID", mapID)) {
        const MapObject object = MapObject::parse(row->text("name"), {}, {{"itemID", row->text("itemID")}});
        const int id = object.itemID.value_or(0);
        const auto add = [](std::vector<int>& list, std::optional<int> found) {
            if (found) list.push_back(*found);
        };
        switch (object.kind) {
            case MapObject::Kind::Enemy: add(contents.monsters, Tool::toInt(object.name)); break;
            case MapObject::Kind::RandomEnemy: add(contents.monsters, ChanceTable::ofEnemies(id).roll(dice)); break;
            case MapObject::Kind::Pickup: add(contents.pickups, id); break;
            case MapObject::Kind::RandomPickup: add(contents.pickups, ChanceTable::ofPickups(id).roll(dice)); break;
            default: break;
        }
    }
    return contents;
}

/// Puts what he has picked up into the report.
void bringHome(const std::vector<int>& pickups, GuanKaFinishRequest& report) {
    for (const int id : pickups) {
        const Row& item = DataManager::requireItem("MapFunction01", "itemID", id);
        // Reads pickMoney before adding to it, so the report must come with a sum already set;
        // fight starts it at 0.
        if (pickupKindOf(id) == PickupKind::Gold) report.pickMoney = *report.pickMoney + item.integer("small");
        const Award award = Tool::splitGoods1(item.text("relationID"));
        if (award.id == 0) continue;
        // The two lists run side by side. The same thing picked up twice makes two entries of 1,
        // not one entry of 2.
        report.pickGoodsIDs.push_back(award.id);
        report.pickGoodsCounts.push_back(1);
    }
}

}  // namespace

// The army must be as it was before the battle, for a slot counts only if a unit stood in it. An
// empty slot is no loss, even where its hp is 0.
int PlainPlayer::fallen(const BattleSide& army, const SlotMap<double>& hp) {
    return static_cast<int>(
        std::ranges::count_if(kSlots, [&](Slot slot) { return army.army[slot].has_value() && hp[slot] <= 0; }));
}

/// A map's enemies come three at a time against an army that is not mended in between. On his way he takes all that
/// lies there; he is never out of fuel or of moves.
GuanKaFinishRequest PlainPlayer::fight(const Row& stage) {
    // Seven monsters make three fights, of 3, 3 and 1. The places in kStand are filled in order,
    // so there must be as many of them as kGroup.
    constexpr std::size_t kGroup = 3;
    constexpr Slot kStand[] = {Slot::s1, Slot::s4, Slot::s7};
    const Dice dice = diceOf(luck_);
    GuanKaFinishRequest report{.guanKaTempID = stage.integer("tempID"), .isWin = true, .pickMoney = 0};
    BattleSide army = battleSideOf(me());
    StarCheckInput rating;
    // Fights one enemy and carries the outcome over to the next: the dead leave army, and the
    // others keep the hp they have left. Losses add up over all the fights, but passRound and
    // curHp tell of the last one alone.
    const auto beat = [&](const BattleSide& enemy) {
        const BattleResult result = simulateBattle(army, enemy, dice);
        // Has to come before the loop below, which takes the dead out of army; after it there
        // would be nobody left to count.
        rating.isUnitDie += fallen(army, result.leftHp);
        rating.passRound = result.rounds;
        rating.curHp = 0;
        for (const Slot slot : kSlots) {
            std::optional<UnitSpec>& unit = army.army[slot];
            if (unit && result.leftHp[slot] <= 0) unit.reset();
            if (unit) unit->hp = result.leftHp[slot];
            rating.curHp += result.leftHp[slot];
        }
        return result.winner == Side::Left;
    };
    // Taken from the soldiers' full health, so that what is left after the last fight is measured
    // against the whole formation and not against the survivors.
    for (const FormationGridSnap& slot : me().formation) rating.maxHp += me().findSoldier(slot.soldierID)->hpMax;

    if (isBattleWithoutMap(stage.integer("mapType"))) {
        spend(kBattleSeconds);
        report.isWin = beat(stageSide(stage.integer("winDemand"), dice));
    } else {
        spend(kMapSeconds);
        const auto [monsters, pickups] = rollMap(stage.text("mapID"), dice);
        // The first lost group ends the map. One without monsters counts as won, since isWin
        // starts as true.
        for (std::size_t first = 0; first < monsters.size() && *report.isWin; first += kGroup) {
            BattleSide enemy;
            for (std::size_t i = first; i < std::min(first + kGroup, monsters.size()); ++i) {
                enemy.army[kStand[i - first]] = UnitSpec{.id = monsters[i], .isMonster = true};
            }
            report.isWin = beat(enemy);
        }
        // Clears what beat has noted, so that the length of the last fight does not enter into the
        // rating of a map.
        rating.passRound = 0;
        bringHome(pickups, report);
    }
    report.starLevel = FightStarCheck(*report.guanKaTempID).getFinalStar(rating);
    return report;
}

// Needs the stage to have been entered. A defeat is reported too, and the result is true only if
// the server accepts the report and the battles were won.
bool PlainPlayer::wins(int stageID) {
    const GuanKaFinishRequest report = fight(*DataManager::getMapTemp(stageID));
    return manages(report) && *report.isWin;
}

// Goes over all stages again for as long as a round has raised the stars of at least one. The
// account is copied at the start of a round, so a stage that a win opens is seen in the next.
void PlainPlayer::advanceCampaign() {
    for (bool hasWon = true; hasWon;) {
        hasWon = false;
        const Account account = me();
        for (const GuanKaSnap& before : account.stages) {
            const int id = before.guanKaTempID;
            const int strength = me().fightValue;
            int& defeat = strengthAtDefeat_[id];
            if (before.isPass && before.maxPassStar == FightStarCheck::kMaxStars) continue;
            // Whole numbers keep the limit exact. After a defeat at 1000 he waits for 1030: 1029 *
            // 100 is less than 1000 * 103, and 1030 * 100 is not.
            if (strength * 100 < defeat * (100 + kRevenge)) continue;
            if (!manages(EnterGuanKaRequest{.guanKaTempID = id})) continue;
            if (wins(id) && !before.isPass) days_.back().newStages.push_back(id);
            // Asks the account and not the result of wins: a victory without a new star counts as
            // a failure here. Otherwise the same stage could keep the outer loop going for ever.
            if (me().findStage(id)->maxPassStar > before.maxPassStar) {
                hasWon = true;
            } else {
                defeat = strength;
            }
        }
    }
}

/// What stamina is left goes into the newest stages, for their drops. He sweeps them while he has tickets.
void PlainPlayer::replayStages() {
    std::vector<GuanKaSnap> passed = me().stages;
    std::erase_if(passed, [](const GuanKaSnap& stage) { return stage.maxPassStar < FightStarCheck::kMaxStars; });
    constexpr std::size_t kChoice = 12;
    // Keeps the end of the list: of 30 stages the first 18 go.
    if (passed.size() > kChoice) passed.erase(passed.begin(), passed.end() - kChoice);
    luck_.shuffle(passed);
    while (!passed.empty()) {
        // The predicate does the playing itself. True drops the stage for good, false keeps it for
        // another round, and the outer loop ends once all are dropped.
        std::erase_if(passed, [&](const GuanKaSnap& stage) {
            const int id = stage.guanKaTempID;
            if (staminaOf(me()) < DataManager::getMapTemp(id)->integer("decTiLi")) return true;
            if (countItems(me(), Campaign::kSweepTicket) == 0) {
                ++days_.back().repeats;
                return !manages(EnterGuanKaRequest{.guanKaTempID = id}) || !wins(id);
            }
            // Tries three sweeps together and falls back on one if that is refused. If neither is
            // granted, the stage is dropped.
            for (const int times : {kSweepsAtOnce, 1}) {
                if (!manages(WipeOutRequest{.guanKaTempID = id, .times = times})) continue;
                days_.back().repeats += times;
                // The reply counts in milliseconds and spend in whole seconds: 4500 becomes 4.
                spend(static_cast<int>(ask(WipeOutTimeRequest{}).leftTime / 1000));
                return false;
            }
            return true;
        });
    }
}

}  // namespace salient::server
