/*
 * Reads a stage's win and lose columns once, in the constructor, and afterwards answers questions
 * from them without changing. The caller supplies the state of the run as a Standing and the
 * reachable tiles as a WayAhead. The win condition selects how the same demand is understood: as a
 * corner of an area, as points or not at all.
 */
#include "client/Layer/TacticalMap/StageGoal.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Error.h"
#include "client/Layer/TacticalMap/WayAhead.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr int kLoseByRounds = 1;

/// The numbers of "x,y|r,b", or of any shorter demand.
std::vector<int> numbersOf(std::string demand) {
    std::ranges::replace(demand, '|', ',');
    return Tool::splitIntegers(demand, ',');
}

}  // namespace

StageGoal::StageGoal(const Row& stage, std::span<const MapObject> objects) : winIndext_{stage.integer("winCondition")} {
    // Without both the condition and a demand the limit stays unset, and isLost() never becomes
    // true.
    if (stage.integer("loseCondition") == kLoseByRounds && !stage.text("loseDemand").empty()) {
        roundLimit_ = stage.integer("loseDemand");
    }

    const std::vector<int> demand = numbersOf(stage.text("winDemand"));
    if (!demand.empty()) demand_ = demand.front();
    if (winIndext_ == Win::ReachArea) {
        base::require(demand.size() == 4, "the end area \"{}\" is not \"x,y|r,b\"", stage.text("winDemand"));
        // Both corners are included. "3,1|5,2" becomes 3, 1, 5, 2 and gives six cells, row by row:
        // (3,1), (4,1), (5,1), (3,2), (4,2), (5,2).
        for (int y = demand[1]; y <= demand[3]; ++y) {
            for (int x = demand[0]; x <= demand[2]; ++x) endCells_.push_back({x, y});
        }
    }

    for (const MapObject& object : objects) {
        if (object.kind != MapObject::Kind::BossLine) continue;
        // Only the first boss line becomes the goal to walk to, while the column below is
        // overwritten by each and ends as that of the last in the list.
        if (winIndext_ == Win::Boss && endCells_.empty()) endCells_ = {object.cell};
        lastBossLine_ = object.cell.x;
    }
}

bool StageGoal::isWon(const Standing& standing) const {
    switch (winIndext_) {
        case Win::KillAll: return standing.isCleared;
        case Win::KillPoints: return standing.killNpcPoint >= demand_;
        case Win::SpendFuel: return standing.isOutOfFuel;
        default: return false;
    }
}

std::string_view StageGoal::whyHopeless(const Standing& standing, const WayAhead& way) const {
    if (!leadsOn(way)) {
        return winIndext_ == Win::ReachArea ? "部队只进不退，已到不了终点，请重新挑战！"
                                            : "部队只进不退，这里已无路可走，请重新挑战！";
    }
    // Enemies that were passed yield no more points. With 5 left and 2 passed, three kills are the
    // most that can still be added to killNpcPoint.
    const int inReach = standing.enemiesLeft - standing.enemiesPassed;
    const bool areTooManyPassed =
        (winIndext_ == Win::KillAll && standing.enemiesPassed > 0) ||
        (winIndext_ == Win::KillPoints && standing.killNpcPoint + inReach * MapObject::kPointsPerKill < demand_);
    return areTooManyPassed ? "有敌人留在了身后，本关已无法获胜，请重新挑战！" : "";
}

/// To the end area or, on a map without one, to anything that can be done.
bool StageGoal::leadsOn(const WayAhead& way) const {
    switch (winIndext_) {
        case Win::Boss: return true;
        case Win::ReachArea:
            return std::ranges::any_of(way.tiles(), [this](Tile tile) { return isInEndArea(toCell(tile)); });
        // Also right for spending fuel: without a step or a shot no round passes, and the fuel
        // would never run out.
        default: return way.canAct();
    }
}

std::string StageGoal::words() const {
    switch (winIndext_) {
        case Win::ReachArea: return "抵达终点";
        case Win::KillAll: return "消灭所有敌人";
        // The demand is stored in points, but the player is told a number of kills. The division
        // drops a remainder.
        case Win::KillPoints: return fmt::format("消灭{}支敌军", demand_ / MapObject::kPointsPerKill);
        case Win::SpendFuel: return "坚守到行动力耗尽";
        default: return {};
    }
}

bool StageGoal::isInEndArea(MapCell cell) const {
    // The condition is tested as well because endCells_ can hold a boss line, which is a place to
    // walk to but no end area.
    return winIndext_ == Win::ReachArea && std::ranges::count(endCells_, cell) > 0;
}

}  // namespace salient
