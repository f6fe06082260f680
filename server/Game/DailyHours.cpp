/*
 * Finds the latest listed hour that has already struck by the local clock. With the hours 9, 12
 * and 18, 12:30 gives today's 12:00 and 8:00 gives yesterday's 18:00.
 */
#include "server/Game/DailyHours.h"

#include <algorithm>

#include "base/Clock.h"

namespace salient::server {

std::int64_t lastTimeAt(std::span<const int> hours) {
    base::Clock::LocalTime time = base::Clock::toLocal(base::Clock::now());
    const auto next = std::ranges::upper_bound(hours, time.hour);
    const bool wasYesterday = next == hours.begin();
    time.day -= wasYesterday ? 1 : 0;
    // The list must not be empty: back() needs an element.
    time.hour = wasYesterday ? hours.back() : *std::prev(next);
    time.minute = time.second = 0;
    return base::Clock::fromLocal(time);
}

}  // namespace salient::server
