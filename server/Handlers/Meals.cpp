// Three times a day the canteen is open: the player taps as fast as he can, and each tap is a point of stamina.

#include <algorithm>
#include <optional>

#include "base/Clock.h"
#include "common/Protocol/Operat.h"
#include "common/Rules/Terms.h"
#include "server/Game/Events.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Stamina.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

// The most taps that one meal may report; a higher count is refused, not cut down.
constexpr int kMostTaps = 150;
// The count to beat while the zone has no record.
constexpr int kFirstRecord = 70;
/// A game that the end of the meal cuts short still has to send its count.
constexpr int kGraceSeconds = 15;

using Terms::kMeals;
using Terms::Meal;

// `today` is emptied when a day begins, but `lastCount` stays until the next meal is eaten.
struct MealsTaken {
    static constexpr std::string_view kKey = "meals";
    std::vector<int> today;  ///< Positions in `kMeals`.
    int lastCount = 0;
    FIELDS(today, lastCount)
};

/// Shared by the zone.
struct MealRecord {
    static constexpr std::string_view kKey = "mealRecord";
    std::string holder;
    int count = 0;
    FIELDS(holder, count)
};

// The starting hour belongs to the meal and the ending hour does not: one from 12 to 14 covers
// 12:00:00 to 13:59:59. Between meals the result is empty.
std::optional<int> mealAt(std::int64_t seconds) {
    const int hour = base::Clock::toLocal(seconds).hour;
    const auto meal = std::ranges::find_if(kMeals, [&](const Meal& m) { return m.from <= hour && hour < m.to; });
    return meal == kMeals.end() ? std::nullopt : std::optional(static_cast<int>(meal - kMeals.begin()));
}

bool isTaken(Player& player, int meal) {
    return std::ranges::count(player.state<MealsTaken>().today, meal) > 0;
}

// A count of 0 means that no record exists yet. It is then filled in under another player's name
// and stored for the zone, so later calls find the same holder. This needs `otherPlayers()` not to
// be empty.
MealRecord& recordOfMeals(Player& player) {
    MealRecord& record = player.shared<MealRecord>();
    if (record.count == 0) record = {otherPlayers().front().record.name, kFirstRecord};
    return record;
}

/// Until a meal begins or ends.
std::int64_t msToNextChange() {
    const base::Clock::LocalTime local = base::Clock::toLocal(base::Clock::now());
    // Starts with an hour of the next day, which any change still to come today undercuts. At
    // 13:30, with a meal that ends at 14, the result is 14.
    int change = 24 + kMeals[2].from;
    for (const Meal& meal : kMeals) {
        for (const int hour : {meal.from, meal.to}) {
            if (hour > local.hour) change = std::min(change, hour);
        }
    }
    // Once today's changes are over the hour is 24 or more, and `fromLocal` has to carry it into
    // the next day.
    const base::Clock::LocalTime then{.year = local.year, .month = local.month, .day = local.day, .hour = change};
    return base::Clock::fromLocal(then) * 1000 - base::Clock::nowMs();
}

ViewEatPowerRequest::Reply describeMeals(Player& player, const ViewEatPowerRequest&) {
    const std::optional<int> meal = mealAt(base::Clock::now());
    const MealRecord& best = recordOfMeals(player);
    // `isOpen` turns false once this meal has been eaten, while `isEatTime` goes by the clock
    // alone.
    return {.isOpen = meal && !isTaken(player, *meal),
            .isEatTime = meal.has_value(),
            .leftTime = msToNextChange(),
            .systemTime = base::Clock::nowMs(),
            .first = isTaken(player, 0),
            .seconde = isTaken(player, 1),
            .three = isTaken(player, 2),
            .historyName = best.holder,
            .historyTims = best.count,
            .lastTime = player.state<MealsTaken>().lastCount};
}

EatPowerRequest::Reply eat(Player& player, const EatPowerRequest& request) {
    const int taps = given(request.eatTimes);
    refuseUnless(taps >= 1 && taps <= kMostTaps);
    std::optional<int> meal = mealAt(base::Clock::now());
    // Looks 15 seconds back: for a meal that ends at 14, a count sent at 14:00:10 is judged as
    // 13:59:55 and accepted, while one at 14:00:15 is too late.
    if (!meal) meal = mealAt(base::Clock::now() - kGraceSeconds);
    refuseUnless(meal, "现在不是用餐时间");
    refuseUnless(!isTaken(player, *meal), "这一餐已经吃过了");

    MealsTaken& taken = player.state<MealsTaken>();
    // The position of the meal is noted, not the time, so a count sent in the grace period still
    // uses up the meal it belongs to.
    taken.today.push_back(*meal);
    taken.lastCount = taps;
    gainStamina(player, taps);
    // Equalling the record does not take it: against the first record, 70 taps leave the holder
    // and 71 replace him.
    if (MealRecord& best = recordOfMeals(player); taps > best.count) best = {player.record.name, taps};
    return {.isSuccess = 1};
}

void clearMeals(Player& player, const DayBegan&) {
    player.state<MealsTaken>().today.clear();
}

// No grace here: the mark goes as soon as the meal's hours are over.
void markMeal(Player& player, const RewardsCounted& counted) {
    const std::optional<int> meal = mealAt(base::Clock::now());
    if (meal && !isTaken(player, *meal)) counted.due.push_back(CommonRedPoint::Type::EatChicken);
}

const Registration mealHandlers{describeMeals, eat, clearMeals, markMeal};

}  // namespace
}  // namespace salient::server
