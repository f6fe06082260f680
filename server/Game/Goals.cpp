#include "server/Game/Goals.h"

#include <algorithm>
#include <functional>

#include "base/Error.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient::server {
namespace {

template <class Items, class Amount>
int sumOf(const Items& items, Amount amount) {
    int sum = 0;
    for (const auto& item : items) sum += std::invoke(amount, item);
    return sum;
}

template <class Items, class Amount>
int highestOf(const Items& items, Amount amount) {
    int highest = 0;
    for (const auto& item : items) highest = std::max(highest, std::invoke(amount, item));
    return highest;
}

int starsOf(const Account& account, int stageID) {
    const GuanKaSnap* stage = account.findStage(stageID);
    return stage && stage->isPass ? std::max(1, stage->maxPassStar) : 0;
}

int troopsOfQuality(const Account& account, int lowestQuality) {
    return sumOf(account.soldiers, [&](const SoldierSnap& card) {
        return DataManager::getRoleProperty(card.tempID)->integer("starLevel") >= lowestQuality;
    });
}

int piecesWorn(const Account& account, int) {
    return sumOf(account.soldiers, [](const SoldierSnap& card) { return std::ssize(card.soldierEquipslotList); });
}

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

}  // namespace

std::optional<int> Goal::measure(const Account& account) const {
    const std::string& goal = row_.text("goal");
    if (goal.ends_with("Request")) return std::nullopt;
    const auto measure = std::ranges::find(kMeasures, goal, &Measure::name);
    base::require(measure != std::end(kMeasures), "there is no goal \"{}\"", goal);
    return measure->of(account, row_.integer("subject"));
}

int Goal::progress(int before, const Account& account, std::string_view servedRequest) const {
    if (const auto amount = measure(account)) return std::max(before, std::min(*amount, target()));
    return before + static_cast<int>(std::ranges::count(Tool::stringSplit(row_.text("goal"), '|'), servedRequest));
}

int stagesPassed(const Account& account) {
    return sumOf(account.stages, &GuanKaSnap::isPass);
}

}  // namespace salient::server
