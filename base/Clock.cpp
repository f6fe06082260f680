/*
 * Tells the time and turns it into local calendar fields and back, from the system's clock and
 * zone or from a moment and offset set by hand. toLocal and dayNumber take the zone from
 * utcOffsetAt, so they need not know which mode is on. The shared state is a handful of atomics,
 * read without a lock.
 */
#include "base/Clock.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace base::Clock {
namespace {

constexpr std::int64_t kSecondsPerDay = 24 * 60 * 60;

std::atomic<bool> isVirtual = false;
std::atomic<std::int64_t> shiftMs = 0;  ///< from the epoch if virtual, else from the system's time
std::atomic<int> virtualUtcOffset = 0;

std::int64_t utcOffsetAt(std::time_t seconds) {
    if (isVirtual) return virtualUtcOffset;
    std::tm fields{};
    localtime_r(&seconds, &fields);
    return fields.tm_gmtoff;
}

}  // namespace

std::int64_t nowMs() {
    using namespace std::chrono;
    if (isVirtual) return shiftMs;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + shiftMs;
}

std::int64_t now() {
    return nowMs() / 1000;
}

LocalTime toLocal(std::int64_t seconds) {
    // gmtime_r applies no zone itself, so a moment already moved by the offset comes out as local
    // fields.
    const std::time_t shifted = seconds + utcOffsetAt(seconds);
    std::tm t{};
    gmtime_r(&shifted, &t);
    return {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec, t.tm_wday};
}

std::int64_t fromLocal(const LocalTime& time) {
    std::tm t{.tm_sec = time.second,
              .tm_min = time.minute,
              .tm_hour = time.hour,
              .tm_mday = time.day,
              .tm_mon = time.month - 1,
              .tm_year = time.year - 1900,
              .tm_isdst = -1};
    return isVirtual ? timegm(&t) - virtualUtcOffset : std::mktime(&t);
}

std::int64_t dayNumber(std::int64_t seconds) {
    // With an offset of 7200, second 82800 becomes 90000, so 23:00 UTC already counts as day 1.
    return (seconds + utcOffsetAt(seconds)) / kSecondsPerDay;
}

void setVirtual(std::int64_t ms, int utcOffsetSeconds) {
    shiftMs = ms;
    virtualUtcOffset = utcOffsetSeconds;
    // The flag goes last, so that a thread that sees the clock turn virtual finds the moment and
    // the offset in place.
    isVirtual = true;
}

void advance(std::int64_t ms) {
    shiftMs += ms;
}

void useSystem() {
    isVirtual = false;
    shiftMs = 0;
}

}  // namespace base::Clock
