/*
 * Sets up new roles and checks the choices made for them: commander, avatar and name. furnishRole
 * gives the starting values from the first PlayerTemp row, has chooseStartingLeader set commander,
 * camp, cards and line-up, and then announces the role. skipTutorial only fills in the saved guide
 * steps.
 */
#include "server/Game/Roles.h"

#include <algorithm>
#include <numeric>

#include "base/Utf8.h"
#include "common/Data/DataManager.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Training.h"

namespace salient::server {
namespace {

constexpr int kStartingLeaders[] = {120, 115, 101, 105};
constexpr int kLastGuideStep = 101;

Occupation armOf(const SoldierSnap& card) {
    return Occupation{DataManager::getRoleProperty(card.tempID)->integer("occupation")};
}

}  // namespace

bool isStartingLeader(int tempID) {
    return std::ranges::count(kStartingLeaders, tempID) > 0;
}

bool isAvatar(std::string_view headIcon) {
    return DataManager::getDataItemByTwoKey("IconTemp", "tempID", headIcon, "iconType", 0) != nullptr;
}

bool isLegalName(std::string_view name) {
    // The empty name needs its own check, as all_of accepts an empty range. Decoding first lets
    // the ranges compare whole characters instead of UTF-8 bytes. The underscore is allowed too.
    return !name.empty() && std::ranges::all_of(base::Utf8::decode(name), [](char32_t c) {
        const auto within = [c](char32_t first, char32_t last) { return first <= c && c <= last; };
        return within('0', '9') || within('A', 'Z') || within('a', 'z') || c == '_' || within(U'\u4e00', U'\u9fff');
    });
}

void furnishRole(Player& player, int leaderTempID) {
    const Row& start = DataManager::requireItem("PlayerTemp", "tempID", 1);
    setLevel(player, 1);
    player.record.tiLi = start.integer("maxRecoveryTiLi");
    player.record.money = start.integer("money");
    player.record.gold = start.integer("gold");
    player.record.bagSize = start.integer("bagSize");
    grant(player, start.text("initGoods"));
    chooseStartingLeader(player, leaderTempID);
    // Announced last, because listeners rely on the finished role: the one that opens the first
    // stages checks the level set above.
    player.announce(RoleCreated{});
}

void chooseStartingLeader(Account& account, int leaderTempID) {
    account.record.credit = leaderTempID;
    account.record.camp = DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", leaderTempID).integer("camp");
    // Earlier commanders and cards are thrown away, so a second choice replaces the first instead
    // of adding to it.
    account.leaders.clear();
    addLeader(account, leaderTempID).isUse = 1;

    account.soldiers.clear();
    for (const int tempID :
         DataManager::requireItem("ChooseZhiHuiGuan", "tempID", leaderTempID).integers("initSoldiers")) {
        addSoldier(account, tempID);
    }
    // The tutorial teaches the line-up by having the player field the tank, whose place is kept free, and
    // later the artillery.
    std::vector<SoldierSnap> fielded = account.soldiers;
    // Works on a copy: the artillery stays among the player's cards and is only not fielded.
    std::erase_if(fielded, [](const SoldierSnap& card) { return armOf(card) == Occupation::Artillery; });
    fieldCards(account, fielded);
    // The tank is removed after fieldCards has given out the places. Leaving it out beforehand
    // could let another card take its place.
    std::erase_if(account.formation, [&](const FormationGridSnap& slot) {
        return armOf(*account.findSoldier(slot.soldierID)) == Occupation::Tank;
    });
}

void skipTutorial(Player& player) {
    std::vector<int>& steps = player.state<GuideProgress>().steps;
    // Whatever was stored before, the list becomes exactly 1 to 101.
    steps.resize(kLastGuideStep);
    std::iota(steps.begin(), steps.end(), 1);
}

}  // namespace salient::server
