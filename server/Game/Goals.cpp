/*
 * Works out how far an account has come towards a goal from the data tables. The text of a goal is
 * first looked up among the measures, which read an amount off the account; otherwise it is split
 * into names of deeds, which are counted as they are announced. The two forms of Goal::progress
 * serve these two kinds, and each leaves the other kind's progress alone. Both tables are searched
 * by exact name, so a new measure or deed needs its entry here before a row can use it.
 */
#include "server/Game/Goals.h"

#include <algorithm>
#include <functional>

#include "base/Error.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient::server {
namespace {

// The amount may be a member pointer or a function. A predicate works too, adding 1 for each item
// that it holds for.
template <class Items, class Amount>
int sumOf(const Items& items, Amount amount) {
    int sum = 0;
    for (const auto& item : items) sum += std::invoke(amount, item);
    return sum;
}

// Starts from 0, which is also the answer for an empty list.
template <class Items, class Amount>
int highestOf(const Items& items, Amount amount) {
    int highest = 0;
    for (const auto& item : items) highest = std::max(highest, std::invoke(amount, item));
    return highest;
}

int starsOf(const Account& account, int stageID) {
    const GuanKaSnap* stage = account.findStage(stageID);
    // A passed stage counts at least 1 even if no star is recorded, so a target of 1 means passing
    // it. A stage not passed gives 0.
    return stage && stage->isPass ? std::max(1, stage->maxPassStar) : 0;
}

// The subject is the lowest starLevel that counts, so better troops are included.
int troopsOfQuality(const Account& account, int lowestQuality) {
    return sumOf(account.soldiers, [&](const SoldierSnap& card) {
        return DataManager::getRoleProperty(card.tempID)->integer("starLevel") >= lowestQuality;
    });
}

int piecesWorn(const Account& account, int) {
    return sumOf(account.soldiers, [](const SoldierSnap& card) { return std::ssize(card.soldierEquipslotList); });
}

// Pairs the name used in a goal with the function that reads the amount. The subject is passed to
// every measure, though just some of them use it.
struct Measure {
    std::string_view name;
    int (*of)(const Account&, int subject);
};
constexpr Measure kMeasures[] = {
    {"stage", starsOf},
    {"stages", [](const Account& a, int) { return stagesPassed(a); }},
    {"stars", [](const Account& a, int) { return sumOf(a.stages, &GuanKaSnap::maxPassStar); }},
    {"level", [](const Account& a, int) { return a.record.level; }},
    {"fightValue", [](const Account& a, int) { return a.fightValue; }},
    {"coins", [](const Account& a, int) { return a.record.money; }},
    {"fielded", [](const Account& a, int) { return static_cast<int>(a.formation.size()); }},
    {"troops", troopsOfQuality},
    {"troopLevel", [](const Account& a, int) { return highestOf(a.soldiers, &SoldierSnap::level); }},
    {"troopStar", [](const Account& a, int) { return highestOf(a.soldiers, &SoldierSnap::star); }},
    {"troopAdvance", [](const Account& a, int) { return highestOf(a.soldiers, &SoldierSnap::jieDuan); }},
    {"equipment", piecesWorn},
    {"commanders", [](const Account& a, int) { return static_cast<int>(a.leaders.size()); }},
    {"rank", [](const Account& a, int) { return highestOf(a.leaders, &LeaderSnap::jieDuan); }},
};

struct NamedDeed {
    std::string_view name;
    Deed deed;
};
constexpr NamedDeed kDeeds[] = {
    {"winStage", Deed::WinStage},
    {"sweepStage", Deed::SweepStage},
    {"drawCard", Deed::DrawCard},
    {"buyGoods", Deed::BuyGoods},
    {"buyWithRenown", Deed::BuyWithRenown},
    {"buyCoins", Deed::BuyCoins},
    {"buyStamina", Deed::BuyStamina},
    {"composeItem", Deed::ComposeItem},
    {"levelEquipment", Deed::LevelEquipment},
    {"advanceEquipment", Deed::AdvanceEquipment},
    {"feedTroop", Deed::FeedTroop},
    {"advanceTroop", Deed::AdvanceTroop},
    {"raiseTroopStar", Deed::RaiseTroopStar},
    {"promoteCommander", Deed::PromoteCommander},
    {"fightArena", Deed::FightArena},
    {"winArena", Deed::WinArena},
    {"rob", Deed::Rob},
    {"winRobbery", Deed::WinRobbery},
    {"fightEndless", Deed::FightEndless},
    {"winEndlessFloor", Deed::WinEndlessFloor},
    {"race", Deed::Race},
    {"winRace", Deed::WinRace},
    {"signIn", Deed::SignIn},
    {"claimLiveness", Deed::ClaimLiveness},
    {"joinGuild", Deed::JoinGuild},
    {"donateToGuild", Deed::DonateToGuild},
    {"postMercenary", Deed::PostMercenary},
};

// Null is no error here: the goal may still be a list of deeds.
const Measure* findMeasure(std::string_view name) {
    const auto* measure = std::ranges::find(kMeasures, name, &Measure::name);
    return measure == std::end(kMeasures) ? nullptr : measure;
}

Deed deedNamed(std::string_view name) {
    const auto* named = std::ranges::find(kDeeds, name, &NamedDeed::name);
    base::require(named != std::end(kDeeds), "there is no goal \"{}\"", name);
    return named->deed;
}

/// Empty for a goal that measures the account.
std::vector<Deed> deedsOf(const Row& row) {
    const std::string& goal = row.text("goal");
    std::vector<Deed> deeds;
    // Measures come first, so a deed that shared a measure's name could not be counted by itself.
    if (findMeasure(goal)) return deeds;
    for (const std::string& name : Tool::stringSplit(goal, '|')) deeds.push_back(deedNamed(name));
    return deeds;
}

}  // namespace

std::optional<int> Goal::measure(const Account& account) const {
    const Measure* measure = findMeasure(row_.text("goal"));
    if (measure) return measure->of(account, row_.integer("subject"));
    deedsOf(row_);  // Throws for an unknown one.
    return std::nullopt;
}

int Goal::progress(int before, const Account& account) const {
    const int amount = measure(account).value_or(before);
    // With a target of 10 and 4 reached before, an amount of 7 gives 7, 15 gives 10, and 2 stays
    // at 4, as when coins have been spent. A goal of deeds has no amount and falls back on
    // `before`.
    return std::max(before, std::min(amount, target()));
}

int Goal::progress(int before, const DeedDone& done) const {
    // A goal that measures the account lists no deeds, so no deed moves it.
    const bool counts = std::ranges::count(deedsOf(row_), done.deed) > 0;
    // With a target of 10, 8 before and a ten-draw, the result is 10.
    return counts ? std::min(before + done.count, target()) : before;
}

int stagesPassed(const Account& account) {
    return sumOf(account.stages, &GuanKaSnap::isPass);
}

}  // namespace salient::server
