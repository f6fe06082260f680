#pragma once

#include <cstdint>

/// The wall clock and the local time zone: the system's, unless a test or the driver sets its own. Safe on any thread.
namespace base::Clock {

/// A moment on the local calendar.
struct LocalTime {
    int year = 1970;
    int month = 1;  ///< 1 to 12
    int day = 1;    ///< 1 to 31
    int hour = 0;
    int minute = 0;
    int second = 0;
    int weekday = 0;  ///< 0 is Sunday
};

/// Milliseconds and seconds since the epoch.
std::int64_t nowMs();
std::int64_t now();

LocalTime toLocal(std::int64_t seconds);
/// The inverse of `toLocal`; the weekday is ignored, and fields out of range carry over.
std::int64_t fromLocal(const LocalTime& time);
/// Local days since the epoch: equal for two moments of the same day.
std::int64_t dayNumber(std::int64_t seconds);

/// Stops the clock at `ms`, in a zone `utcOffsetSeconds` east of Greenwich. From now on only `advance` moves it.
void setVirtual(std::int64_t ms, int utcOffsetSeconds = 0);
/// Moves the clock, whether it is virtual or the system's.
void advance(std::int64_t ms);
/// Back to the system's clock and zone.
void useSystem();

}  // namespace base::Clock
