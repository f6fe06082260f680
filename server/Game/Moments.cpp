/*
 * Keeps waits, beginnings and recurring occasions consistent while the clock may jump either way.
 */
#include "server/Game/Moments.h"

#include <algorithm>

namespace salient::server {

std::int64_t waitLeft(std::int64_t& end, std::int64_t now, std::int64_t length) {
    // At 100 with a length of 50, an end of 500 becomes 150 and leaves 50; an end of 80 stays and
    // leaves 0.
    end = std::min(end, now + length);
    return std::max<std::int64_t>(0, end - now);
}

void keepBegun(std::int64_t& beginning, std::vector<std::int64_t>& later, std::int64_t now) {
    while (!later.empty() && later.back() <= now) {
        beginning = later.back();
        later.pop_back();
    }
    if (beginning <= now) return;
    constexpr std::int64_t kDayMs = 24 * 3'600'000;
    if (beginning > now + kDayMs) later.push_back(beginning);
    beginning = now;
}

bool Occasions::begin(std::int64_t occasion) {
    constexpr std::size_t kRemembered = 100;
    if (std::ranges::count(past, occasion) > 0) return false;
    past.push_back(occasion);
    if (past.size() > kRemembered) past.erase(past.begin());
    return true;
}

std::int64_t Occasions::before(std::int64_t occasion) const {
    std::int64_t latest = occasion;
    for (const std::int64_t each : past) {
        // While `latest` equals `occasion`, nothing earlier has been found yet.
        if (each < occasion && (latest == occasion || each > latest)) latest = each;
    }
    return latest;
}

}  // namespace salient::server
