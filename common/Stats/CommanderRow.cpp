/*
 * Joins three table rows into one commander at one rank, and prices his unlocking in medals.
 * `find` is the way in: it looks up the rows and the price once. The object then keeps pointers to
 * the rows, so it must not outlive the loaded tables. Later reads pick their row through
 * `rowWith`, including those that `bonus` makes before it adds the worn equipment.
 */
#include "common/Stats/CommanderRow.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Stats/CommanderEquipment.h"

namespace salient {
namespace {

// An offer column holds a commander and a number of medals, and the first that names him sets the
// price: for commander 7, an offer of 7 and 30 gives 30. Shorter columns are passed over.
int medalsToUnlock(int leaderTempID, int credit) {
    if (credit == 0) return CommanderRow::kUnobtainable;
    const Row& offers = DataManager::requireItem("ChooseZhiHuiGuan", "tempID", credit);
    for (const char* column : {"medalCountOne", "medalCountTwo", "medalCountThree", "medalCountFour"}) {
        const std::vector<int> offer = offers.integers(column);
        if (offer.size() >= 2 && offer[0] == leaderTempID) return offer[1];
    }
    return CommanderRow::kUnobtainable;
}

}  // namespace

CommanderRow::CommanderRow(const Row& commander, const Row& rank, const Row& property, int needsCount)
    : commander_(&commander), rank_(&rank), property_(&property), needsCount_(needsCount) {}

std::optional<CommanderRow> CommanderRow::find(int leaderTempID, int pingJie, int credit) {
    using namespace DataManager;
    const Row* commander = getDataItem("ZhiHuiGuanTemp", "leaderTempID", leaderTempID);
    const Row* rank = getDataItemByTwoKey("ZhiHuiGuanJinJieTemp", "leaderTempID", leaderTempID, "pingJie", pingJie);
    // Must come before `requireItem`, which returns a reference and so cannot report that nothing
    // was found.
    if (!commander || !rank) return std::nullopt;
    const Row& property = requireItem("ZhiHuiGuanPinJieProperty", "leaderTempID", leaderTempID, "pingJie", pingJie);
    return CommanderRow(*commander, *rank, property, medalsToUnlock(leaderTempID, credit));
}

int CommanderRow::topRank() {
    // Covers the ranks of all commanders together, so a given one may have fewer.
    int top = 1;
    for (const Row* rank : DataManager::getTempData("ZhiHuiGuanJinJieTemp"))
        top = std::max(top, rank->integer("pingJie"));
    return top;
}

MainStats CommanderRow::bonus(std::span<const BagGoodsSnap> worn) const {
    const MainStats own{number("hpMaxPer"), number("physicAttackPer"), number("physicDefensePer"),
                        number("attackSpeedPer")};
    return own + CommanderEquipment::bonusOf(worn, integer("leaderTempID"));
}

const Row& CommanderRow::rowWith(std::string_view column) const {
    // The rank's rows hide the commander's. A column that none of them has is asked of the
    // commander row.
    if (property_->has(column)) return *property_;
    return rank_->has(column) ? *rank_ : *commander_;
}

}  // namespace salient
