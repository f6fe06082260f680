/*
 * Creates a role for one of a few named accounts and furnishes it to match. A table pairs each
 * account name with a role name and a furnishing function; makeReadyRole finds the entry, gives
 * the role what a new one starts with, and then lets the function add to it. The functions build
 * on the starting commander and cards, so they have to run second.
 */
#include "server/Game/ReadyMade.h"

#include <algorithm>
#include <span>
#include <vector>

#include "base/StartError.h"
#include "common/Data/DataManager.h"
#include "common/Rules/FightStarCheck.h"
#include "server/Frame/World.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Roles.h"
#include "server/Game/Stages.h"
#include "server/Game/Training.h"

namespace salient::server {
namespace {

constexpr int kReadyMadeLeader = 120;

constexpr int kVeteranLevel = 60;
constexpr int kVeteranVip = 9;
constexpr int kVeteranLineUp[] = {433, 403, 463, 333, 301, 262, 232, 402, 162};
constexpr int kVeteranReserves[] = {132, 102, 220, 307, 331, 362, 261};
constexpr int kReserveLevel = 30;
constexpr int kVeteranStack = 50;
constexpr int kVeteranLastStage = 41;
constexpr int kSpareEquipmentQuality = 2;
constexpr std::string_view kVeteranRiches =
    "2,2,2000000|3,1,20000|6,3,20000|12,115,1|12,101,1|13,433,90|13,403,30|13,133,200|13,263,12|13,461,40";

constexpr int kComradeLevel = 30;
constexpr int kComradeLineUp[] = {132, 102, 162, 232, 301, 362};
constexpr std::string_view kComradeRiches = "2,2,200000|3,1,2000|1,9111,20|1,8001,20";

// Puts 50 of each material and special item in the bag, except currencies (childType 0) and
// fragments that compose into equipment, and one of each equipment piece of the spare quality.
void stockBag(Player& player) {
    for (const char* table : {"MaterialTemp", "SpecialTemp"}) {
        for (const Row* item : DataManager::getTempData(table)) {
            const bool isCurrency = item->integer("childType") == 0;
            const bool isFragment = item->has("composeEquip") && item->integer("composeEquip") != 0;
            if (!isCurrency && !isFragment) grant(player, goods(item->integer("tempID"), kVeteranStack));
        }
    }
    for (const Row* piece : DataManager::getDataInsertTable("EquipTemp", "goodsQuality", kSpareEquipmentQuality)) {
        grant(player, goods(piece->integer("tempID"), 1));
    }
}

/// Those of the troops that the content has.
std::vector<int> knownTroops(std::span<const int> troops) {
    std::vector<int> known(troops.begin(), troops.end());
    // An id without a role property is dropped here, so a line-up may come out shorter than its
    // list.
    std::erase_if(known, [](int tempID) { return !DataManager::getRoleProperty(tempID); });
    return known;
}

/// The line-up is these troops alone, all fully equipped.
void fieldNewCards(Player& player, std::span<const int> troops, int level) {
    // The index marks where the new cards begin, which relies on new cards being added at the end.
    // With three cards held before, it is 3, and only those from the fourth on are fielded.
    const std::size_t firstCard = player.soldiers.size();
    for (const int tempID : knownTroops(troops)) {
        equip(player, addTrainedSoldier(player, tempID, level), Constant::kTroopEquipSlots);
    }
    fieldCards(player, std::span(player.soldiers).subspan(firstCard));
}

/// Every star of the first big chapter, and some of the second, with room for more.
void passStages(Player& player) {
    for (int id = 1; id <= kVeteranLastStage; ++id) {
        const Row* stage = DataManager::getMapTemp(id);
        // Gaps in the stage ids are skipped.
        if (!stage) continue;
        const bool isFirst = stage->integer("bigChapterID") == 1;
        // Outside the first big chapter the id decides the stars: the remainder runs from 0 to
        // kMaxStars - 1, so each stage gets between one star and the maximum.
        passStage(player, id, isFirst ? FightStarCheck::kMaxStars : 1 + id % FightStarCheck::kMaxStars);
    }
}

/// Of high level and rich, with every feature open.
void furnishVeteran(Player& player) {
    // The level has to come before passStages, because passing a stage opens the following ones
    // only as far as the player's level allows.
    setLevel(player, kVeteranLevel);
    player.record.headIcon = "5";
    // The level and the sum charged are set together, so that they agree; without the row neither
    // changes.
    if (const Row* vip = DataManager::getDataItem("VipTemp", "vip", kVeteranVip)) {
        player.record.vipLevel = kVeteranVip;
        player.record.sumCharge = vip->integer("payGold");
    }
    promote(player, player.leaders.front());
    grant(player, knownAwards(kVeteranRiches));
    stockBag(player);

    fieldNewCards(player, kVeteranLineUp, kVeteranLevel);
    for (const int tempID : knownTroops(kVeteranReserves)) addTrainedSoldier(player, tempID, kReserveLevel);
    skipTutorial(player);
    passStages(player);
    // Listeners of the announcement see hit points and fight values that include the new cards and
    // equipment, instead of having them worked out only after the handler.
    player.settle();
    player.announce(VeteranPrepared{});
}

/// Of middling level and means, with a small army: the second player of the tests that need two.
void furnishComrade(Player& player) {
    setLevel(player, kComradeLevel);
    player.record.headIcon = "3";
    promote(player, player.leaders.front());
    grant(player, knownAwards(kComradeRiches));
    fieldNewCards(player, kComradeLineUp, kComradeLevel);
    skipTutorial(player);
}

/// As poor as a new one, but past the tutorial and with all three cards in the line-up.
void furnishRookie(Player& player) {
    // Replaces the line-up that chooseStartingLeader left without its tank and artillery for the
    // tutorial.
    fieldCards(player, player.soldiers);
    skipTutorial(player);
}

struct ReadyMade {
    std::string_view account;
    std::string_view roleName;
    void (*furnish)(Player&);
};

constexpr ReadyMade kReadyMade[] = {
    // The tutorial lies ahead.
    {"new", "新兵", [](Player&) {}},
    {"rookie", "列兵", furnishRookie},
    {"comrade", "新锐连长", furnishComrade},
    {"veteran", "百战老兵", furnishVeteran},
};

/// With a number if a player has taken it.
std::string freeName(const Visit& visit, std::string_view name) {
    std::string candidate(name);
    // Numbers start at 2, so a taken "列兵" becomes "列兵2", then "列兵3", until one is free in the
    // zone.
    for (int number = 2; visit.world.store.isNameTaken(candidate, visit.session.zoneID); ++number) {
        candidate = fmt::format("{}{}", name, number);
    }
    return candidate;
}

}  // namespace

void makeReadyRole(Visit& visit, std::string_view account) {
    const auto* recipe = std::ranges::find(kReadyMade, account, &ReadyMade::account);
    // Checked before visit.create, so an unknown account name creates no role.
    if (recipe == std::end(kReadyMade)) {
        std::vector<std::string_view> names;
        for (const ReadyMade& each : kReadyMade) names.push_back(each.account);
        throw base::StartError("There is no ready-made account \"{}\". Choose one of {}.", account,
                               fmt::to_string(fmt::join(names, ", ")));
    }
    Player& player = visit.create(freeName(visit, recipe->roleName));
    // A default that a recipe may replace, as the comrade's and the veteran's do.
    player.record.headIcon = "1";
    furnishRole(player, kReadyMadeLeader);
    recipe->furnish(player);
}

}  // namespace salient::server
