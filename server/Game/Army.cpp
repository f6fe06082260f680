/*
 * Changes the cards, commanders and line-up of an account, and works out the strength that follows
 * from them. A loaded account is first fitted to the content, because the other functions throw on
 * a troop or commander without a row. Changes to cards, commanders or slots leave the fight values
 * as they were until `refreshArmy` runs. Slots refer to cards by id and are looked up without a
 * check for null, so a slot must never name a card that is not owned. Choosing the best armies
 * runs the same calculation on copies, so the account itself is untouched.
 */
#include "server/Game/Army.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "base/Error.h"
#include "common/Data/DataManager.h"
#include "common/Data/FunctionID.h"
#include "common/Rules/CommanderSkill.h"
#include "common/Stats/CardStats.h"
#include "common/Stats/CommanderRow.h"
#include "common/Stats/Parsers.h"
#include "server/Frame/Refusal.h"
#include "server/Game/Items.h"
#include "server/Game/Training.h"

namespace salient::server {
namespace {

constexpr int kGridSlots = 9;
// Limits the points that a commander can hold. `raiseSkill` goes by the content instead and stops
// where `nextSkill` is empty.
constexpr int kTopSkillLevel = 5;
constexpr int kLevelsPerSkillPoint = 10;

/// A troop's skill is that of its star, as in battle. The card learns no others.
void knowSkillOfStar(SoldierSnap& card) {
    const Row* skills =
        DataManager::getDataItemByTwoKey("StarLevelSkillIDsTemp", "tempID", card.tempID, "starLevel", card.star);
    // A star without a row, or a card without skills, leaves the card as it is.
    if (!skills || card.skillSnapList.empty()) return;
    // Only the template and level of the first skill are replaced; its own id stays.
    SkillSnap& skill = card.skillSnapList.front();
    skill.tempID = skills->integer("starLevelSkillIDs");
    skill.skillLevel = DataManager::requireItem("SkillTemp", "tempID", skill.tempID).integer("level");
}

/// A skill works in battle once it is learned, if the line-up meets its condition or the player has chosen it.
void refreshSkills(Account& account) {
    std::vector<LineUpTroop> lineUp;
    for (const FormationGridSnap& slot : account.formation) {
        const int tempID = account.findSoldier(slot.soldierID)->tempID;
        lineUp.push_back({tempID, troopRow(tempID).integer("camp")});
    }
    for (LeaderSnap& leader : account.leaders) {
        for (SkillSnap& skill : leader.skillSnapList) {
            const Row& row = DataManager::requireItem("ZhiHuiGuanSkillTemp", "tempID", skill.tempID);
            // Choices are kept by the id issued to this commander's skill, not by its template. A
            // choice does not help a skill that is still at level 0.
            const bool isChosen = std::ranges::count(account.chosenSkills, skill.skillID) > 0;
            skill.isUse = skill.skillLevel > 0 && (isChosen || SkillCondition::of(row).isMetBy(lineUp));
        }
    }
}

/// Parts the records that the content knows from those that it lacks.
template <class Record, class IsKnown>
void setAside(std::vector<Record>& records, std::vector<Record>& absent, IsKnown isKnown) {
    // Nothing is missing now or was before, so the lists can stay untouched.
    if (absent.empty() && std::ranges::all_of(records, isKnown)) return;
    // The absent ones rejoin first, so that both are judged by today's content. With A and B
    // present and C absent, losing B and regaining C leaves A and C present and B absent.
    std::ranges::move(absent, std::back_inserter(records));
    const auto lost = std::ranges::stable_partition(records, isKnown);
    absent.assign(std::move_iterator(lost.begin()), std::move_iterator(lost.end()));
    records.erase(lost.begin(), lost.end());
}

/// Another commander takes over from one whom the content lacks, and where a damaged save has none in use. The one whom
/// the player began with is always there.
void keepLeader(Account& account) {
    if (!account.record.playerID) return;  // The role is being made.
    base::require(account.leaders.size() + account.absentLeaders.size() > 0, "player {} has no commander",
                  account.record.playerID);
    // Whoever returns later must not come back as a second commander in use.
    for (LeaderSnap& absent : account.absentLeaders) absent.isUse = 0;
    // `credit` serves here as the template of the commander to make. He is needed only when the
    // content knows none of those owned.
    if (account.leaders.empty()) addLeader(account, account.record.credit);
    if (!findBy(account.leaders, &LeaderSnap::isUse, 1)) account.leaders.front().isUse = 1;
}

/// Puts worn pieces that the content lacks into the bag, where they do no harm.
void bagUnknown(Account& account, std::vector<BagGoodsSnap>& worn) {
    const auto isKnown = [](const BagGoodsSnap& piece) { return DataManager::getGoodsData(piece.snap->goodsTempID); };
    const auto lost = std::ranges::stable_partition(worn, isKnown);
    // The pieces are stored before they are erased, since the worn list is their only holder.
    for (const BagGoodsSnap& piece : lost) storeItem(account, *piece.snap);
    worn.erase(lost.begin(), lost.end());
}

}  // namespace

const Row& troopRow(int tempID) {
    return DataManager::requireItem("SoldierTemp", "tempID", tempID);
}

void fitToContent(Account& account) {
    setAside(account.soldiers, account.absentSoldiers,
             [](const SoldierSnap& card) { return DataManager::getRoleProperty(card.tempID) != nullptr; });
    // Must follow the parting of the cards: a slot whose card was just set aside would otherwise
    // point to nothing. A card that returns later does not get its slot back.
    std::erase_if(account.formation, [&](const auto& slot) { return !account.findSoldier(slot.soldierID); });
    setAside(account.attainments, account.absentAttainments, [](const AttainmentSnap& achievement) {
        return DataManager::getDataItem("ChengJiu", "tempID", achievement.tempID) != nullptr;
    });
    setAside(account.leaders, account.absentLeaders, [](const LeaderSnap& leader) {
        return DataManager::getDataItem("ZhiHuiGuanTemp", "leaderTempID", leader.tempID) != nullptr;
    });
    keepLeader(account);
    // Cards and commanders that are set aside keep their equipment. It is checked once they are
    // back in these lists.
    for (SoldierSnap& card : account.soldiers) bagUnknown(account, card.soldierEquipslotList);
    for (LeaderSnap& leader : account.leaders) bagUnknown(account, leader.leaderEquipslotList);
}

int commandPointsOf(const Account& account) {
    int points = 0;
    for (const FormationGridSnap& slot : account.formation) {
        points += troopRow(account.findSoldier(slot.soldierID)->tempID).integer("levelPoint");
    }
    return points;
}

// The reference points into the list of cards and ends when another card is added. Fight value and
// hit points are left to `refreshArmy`.
SoldierSnap& addSoldier(Account& account, int tempID) {
    const Row& row = troopRow(tempID);
    SoldierSnap card{.soldierID = account.newId(),
                     .tempID = tempID,
                     .level = 1,
                     .soldierCount = 1,
                     .jieDuan = 1,
                     .star = row.integer("starLevel")};
    for (const int skill : row.integers("skillIDs", ','))
        card.skillSnapList.push_back({account.newId(), skill, 1, true});
    return account.soldiers.emplace_back(std::move(card));
}

LeaderSnap& addLeader(Account& account, int tempID) {
    LeaderSnap leader{.leaderID = account.newId(), .tempID = tempID, .jieDuan = 1, .level = 1};
    for (const int skill :
         DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", tempID).integers("initSkills", ',')) {
        leader.skillSnapList.push_back({.skillID = account.newId(), .tempID = skill});
    }
    // He joins knowing his first skill; the others take points.
    leader.skillPoint = 1;
    // Uses up the point just given and moves the skill on to its next template. The commander's
    // row must therefore list at least one skill, and the first must have a successor.
    raiseSkill(leader, leader.skillSnapList.front());
    return account.leaders.emplace_back(std::move(leader));
}

void removeSoldier(Account& account, Id soldierID) {
    // The equipment is saved first, because it goes with the card when that is erased. An unknown
    // card is refused here, before anything has changed.
    for (const BagGoodsSnap& worn : found(account.findSoldier(soldierID), "部队不存在").soldierEquipslotList) {
        storeItem(account, *worn.snap);
    }
    std::erase_if(account.soldiers, [&](const SoldierSnap& card) { return card.soldierID == soldierID; });
    std::erase_if(account.formation, [&](const FormationGridSnap& slot) { return slot.soldierID == soldierID; });
}

void gainExp(const Account& account, SoldierSnap& card, int exp, FullBar fullBar) {
    const Row& stage = DataManager::requireItem("SoldierJinJieTemp", "occupation",
                                                troopRow(card.tempID).text("occupation"), "jieDuan", card.jieDuan);
    // The lower limit counts: a player at level 30 whose card is at a stage with a top level of 20
    // can raise it to 20.
    climb(card.level, card.exp, exp, std::min(account.record.level, stage.integer("maxLevel")), fullBar,
          [&](int level) { return troopExp(card.tempID, level); });
    // The level may have risen, and the next one has its own cost.
    card.expOfUpgrade = troopExp(card.tempID, card.level);
}

void gainExp(const Account& account, LeaderSnap& leader, int exp) {
    const Row& rank =
        DataManager::requireItem("ZhiHuiGuanJinJieTemp", "leaderTempID", leader.tempID, "pingJie", leader.jieDuan);
    const int before = leader.level;
    climb(leader.level, leader.exp, exp, std::min(account.record.level, rank.integer("maxLevel")), FullBar::Waits,
          [&](int level) { return commanderExp(leader.tempID, level); });
    // Counts the tens that were passed, not the levels: going from 9 to 21 passes 10 and 20 and
    // gives two points.
    grantSkillPoints(leader, leader.level / kLevelsPerSkillPoint - before / kLevelsPerSkillPoint);
}

void grantSkillPoints(LeaderSnap& leader, int points) {
    // Room is what the skills can still take, less the points already held. With skills at 3 and 4
    // and one point held it is 2 + 1 - 1 = 2, so a grant of 5 adds 2. Negative room counts as
    // none, so that a grant does not take points away.
    int room = -leader.skillPoint;
    for (const SkillSnap& skill : leader.skillSnapList) room += kTopSkillLevel - skill.skillLevel;
    leader.skillPoint += std::min(points, std::max(room, 0));
}

void raiseSkill(LeaderSnap& leader, SkillSnap& skill) {
    // Both refusals come before the first change, so a refused call leaves commander and skill as
    // they were.
    refuseUnless(leader.skillPoint > 0, "技能点不足");
    const Row& row = DataManager::requireItem("ZhiHuiGuanSkillTemp", "tempID", skill.tempID);
    refuseUnless(!row.text("nextSkill").empty(), "技能已满级");
    --leader.skillPoint;
    ++skill.skillLevel;
    // Each level has a template of its own, so level and template must move together.
    skill.tempID = row.integer("nextSkill");
}

int expGained(const SoldierSnap& earlier, const SoldierSnap& later) {
    // `exp` counts within a level, so the cost of each level left behind is added. From level 3
    // with 40 to level 5 with 10, at costs of 100 and 150, the gain is -30 + 250 = 220.
    int gained = later.exp - earlier.exp;
    for (int level = earlier.level; level < later.level; ++level) gained += troopExp(earlier.tempID, level);
    return gained;
}

int openSlots(const Account& account) {
    int count = 0;
    for (const Row* row : DataManager::getDataInsertTable("FunctionOpen", "functionID", OpenControl::func::formation)) {
        // Takes the largest number among the rows reached, so their order does not matter. Below
        // the first opening level the result is 0.
        if (row->integer("openlevel") <= account.record.level) count = std::max(count, row->integer("formationNumber"));
    }
    return count;
}

void setFormation(Account& account, std::vector<FormationGridSnap> slots) {
    // Empty slots go first, or they would count towards the limit and fail as duplicates of each
    // other.
    std::erase_if(slots, [](const FormationGridSnap& slot) { return !slot.soldierID; });
    refuseUnless(std::ssize(slots) <= openSlots(account), "上阵部队已达上限");
    for (FormationGridSnap& slot : slots) {
        refuseUnless(account.findSoldier(slot.soldierID), "部队不存在");
        refuseUnless(slot.serial >= 1 && slot.serial <= kGridSlots);
        // The count includes the slot itself, so 1 means that no other has the same place.
        refuseUnless(std::ranges::count(slots, slot.serial, &FormationGridSnap::serial) == 1);
        refuseUnless(std::ranges::count(slots, slot.soldierID, &FormationGridSnap::soldierID) == 1);
        // The line-up keeps only ids; `formationWithCards` adds the cards when they are needed.
        slot.snap.reset();
    }
    // Reached only when every slot has passed, so a refusal keeps the old line-up.
    account.formation = std::move(slots);
}

void refreshArmy(Account& account) {
    // These pointers hold throughout, because the loop below changes the cards in place and adds
    // none.
    std::vector<const SoldierSnap*> lineUp;
    for (const FormationGridSnap& slot : account.formation) lineUp.push_back(account.findSoldier(slot.soldierID));
    std::map<Id, PropertyAddition> groupSkills = SkillPropertyParser::getParser(lineUp);
    const MainStats achievements = AchievementParser::getRewardedAddition(account.attainments).mainStats();
    const LeaderSnap& leader = account.leader();
    const MainStats commander =
        CommanderRow::find(leader.tempID, leader.jieDuan).value().bonus(leader.leaderEquipslotList);

    for (SoldierSnap& card : account.soldiers) {
        // The stats before percentages: the card's own and what the commander in use adds. The
        // bonuses below are all taken from this.
        const MainStats white = cardStats(card) + commander;
        knowSkillOfStar(card);
        // Rounded up: 990 with a bonus of 0.05 gives 1039.5 and so 1040.
        card.expOfUpgrade = troopExp(card.tempID, card.level);
        // In battle, group skills do not raise the hit points that a unit starts with.
        card.hpMax = static_cast<int>(std::ceil(white.hpMax * (1 + achievements.hpMax)));
        // A card that the group skills do not mention gets an empty entry here, so cards outside
        // the line-up are valued too.
        card.fightValue =
            fightValueOf(withBonus(white, achievements + groupSkills[card.soldierID].mainStats()).total());
    }
    // Has to wait until every card has its new value, since it sums them over the line-up.
    account.fightValue = 0;
    for (const SoldierSnap* card : lineUp) account.fightValue += card->fightValue;
    account.pointsInUse = commandPointsOf(account);
    refreshSkills(account);
}

std::vector<Account> bestArmies(const Account& account, int troops) {
    // One copy for each commander; the copy at position i is led by the commander at position i.
    std::vector<Account> armies(account.leaders.size(), account);
    for (std::size_t i = 0; i < armies.size(); ++i) {
        Account& army = armies[i];
        // The old one steps down first. In the other order, the copy whose commander is already in
        // use would end up with none.
        army.leader().isUse = 0;
        army.leaders[i].isUse = 1;
        // With an empty line-up no group skill favours the cards that happened to be fielded.
        army.formation.clear();
        refreshArmy(army);  // Now each card's fight value is its own.
        std::ranges::stable_sort(army.soldiers, std::greater{}, &SoldierSnap::fightValue);
        for (const SoldierSnap& card : army.soldiers | std::views::take(std::min(troops, openSlots(account)))) {
            // The strongest is placed first, and each later card chooses among the places still
            // free.
            army.formation.push_back({bestFreeSerial(card, army.formation), card.soldierID});
        }
        // Values the finished line-up again, now with the group skills that its troops bring
        // about.
        refreshArmy(army);
    }
    return armies;
}

int fullStrength(const Account& account) {
    const std::vector<Account> armies = bestArmies(account, kGridSlots);
    // Needs at least one commander, as there would be no army to pick from otherwise.
    return std::ranges::max_element(armies, {}, &Account::fightValue)->fightValue;
}

}  // namespace salient::server
