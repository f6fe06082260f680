// The ready-made accounts that every feature can rely on.

#include "common/Data/DataManager.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Roles.h"
#include "server/Game/Training.h"

namespace salient::server {
namespace {

constexpr int kVeteranLevel = 60;
constexpr int kVeteranVip = 9;
constexpr int kVeteranLineUp[] = {433, 403, 463, 333, 301, 262, 232, 402, 162};
constexpr int kVeteranReserves[] = {132, 102, 220, 307, 331, 362, 261};
constexpr int kReserveLevel = 30;
constexpr int kVeteranStack = 50;
constexpr int kSpareEquipmentQuality = 2;
constexpr std::string_view kVeteranRiches =
    "2,2,2000000|3,1,20000|6,3,20000|12,115,1|12,101,1|13,433,90|13,403,30|13,133,200|13,263,12|13,461,40";

constexpr int kComradeLevel = 30;
constexpr int kComradeLineUp[] = {132, 102, 162, 232, 301, 362};
constexpr std::string_view kComradeRiches = "2,2,200000|3,1,2000|1,9111,20|1,8001,20";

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

void furnishVeteran(Player& player) {
    setLevel(player, kVeteranLevel);
    player.record.headIcon = "5";
    player.record.vipLevel = kVeteranVip;
    player.record.sumCharge = DataManager::requireItem("VipTemp", "vip", kVeteranVip).integer("payGold");
    promote(player, player.leaders.front());
    grant(player, kVeteranRiches);
    stockBag(player);

    const std::size_t firstCards = player.soldiers.size();
    for (const int tempID : kVeteranLineUp) {
        equip(player, addTrainedSoldier(player, tempID, kVeteranLevel), Constant::kTroopEquipSlots);
    }
    fieldCards(player, std::span(player.soldiers).subspan(firstCards));
    for (const int tempID : kVeteranReserves) addTrainedSoldier(player, tempID, kReserveLevel);
    skipTutorial(player);
}

/// With a small army that fits the level.
void furnishComrade(Player& player) {
    setLevel(player, kComradeLevel);
    player.record.headIcon = "3";
    promote(player, player.leaders.front());
    grant(player, kComradeRiches);
    const std::size_t firstCards = player.soldiers.size();
    for (const int tempID : kComradeLineUp) {
        equip(player, addTrainedSoldier(player, tempID, kComradeLevel), Constant::kTroopEquipSlots);
    }
    fieldCards(player, std::span(player.soldiers).subspan(firstCards));
    skipTutorial(player);
}

void furnishRookie(Player& player) {
    fieldCards(player, player.soldiers);
    skipTutorial(player);
}

/// Just created: the tutorial lies ahead.
const ReadyMade kNew{"new", "新兵", [](Player&) {}};
/// As poor as a new one, but past the tutorial and with all three cards in the line-up.
const ReadyMade kRookie{"rookie", "列兵", furnishRookie};
/// Of high level and rich, with every feature open.
const ReadyMade kVeteran{"veteran", "百战老兵", furnishVeteran};
/// Of middling level and means: the second player of the tests that need two.
const ReadyMade kComrade{"comrade", "新锐连长", furnishComrade};

}  // namespace
}  // namespace salient::server
