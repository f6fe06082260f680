/*
 * Reads the campaign's rewards and prices from the template tables. The reward functions each pick
 * a row and a column, then leave the text to `Tool::splitActivityAward`; the sweep price is
 * computed from a configured cost per minute.
 */
#include "common/Data/Campaign.h"

#include <fmt/format.h>

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient::Campaign {
namespace {

struct Chest {
    int stars;
    const char* column;
};

// Maps a star count to its column in `StarsAwardTemp`. The match is exact, so 13 stars find no
// chest.
constexpr Chest kChests[] = {
    {6, "smallItem1"}, {12, "awardItem1"}, {18, "smallItem2"}, {24, "awardItem2"}, {36, "awardItem3"}};

}  // namespace

std::vector<Award> chestAwards(int chapterID, int stars) {
    const Row* chests = DataManager::getDataItem("StarsAwardTemp", "chapterID", chapterID);
    const auto chest = std::ranges::find(kChests, stars, &Chest::stars);
    if (!chests || chest == std::end(kChests)) return {};
    return Tool::splitActivityAward(chests->text(chest->column));
}

std::vector<Award> encounterAwards(int level) {
    const Rows& brackets = DataManager::getTempData("FuckVsTemp");
    const auto bracket = std::ranges::find_if(brackets, [=](const Row* row) {
        // The lower bound belongs to the bracket and the upper doesn't: "10-20" covers 10 to 19.
        // `at` throws if the text has fewer than two numbers.
        const std::vector<int> bounds = row->integers("levelBet", '-');
        return bounds.at(0) <= level && level < bounds.at(1);
    });
    // A level outside all brackets gets the awards of the first row.
    return Tool::splitActivityAward((bracket == brackets.end() ? brackets.at(0) : *bracket)->text("winAwards"));
}

std::vector<Award> fieldBattleAwards(int stars) {
    constexpr std::array kColumns{"oneStarAward", "twoStarAward", "threeStarAward"};
    // `at` throws for stars outside 1 to 3.
    return Tool::splitActivityAward(DataManager::getTempData("WarGameTemp").at(0)->text(kColumns.at(stars - 1)));
}

int sweepCoolDownPrice(std::int64_t leftMs) {
    constexpr std::int64_t kMinuteMs = 60'000;
    // Rounds up, so a begun minute costs a full one: 60,000 ms is 1 minute, 60,001 ms is 2, and 0
    // costs nothing.
    const auto begunMinutes = static_cast<int>((leftMs + kMinuteMs - 1) / kMinuteMs);
    return begunMinutes * DataManager::getTempData("OtherConfigure").at(0)->integer("sweepCost");
}

}  // namespace salient::Campaign
