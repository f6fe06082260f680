#include "server/Game/Moments.h"

#include <algorithm>

namespace salient::server {

std::int64_t waitLeft(std::int64_t& end, std::int64_t now, std::int64_t length) {
    end = std::min(end, now + length);
    return std::max<std::int64_t>(0, end - now);
}

std::optional<std::int64_t> Occasions::begin(std::int64_t occasion) {
    constexpr std::size_t kRemembered = 100;
    if (past.empty()) {
        past.push_back(occasion);
        return 0;
    }
    const auto next = std::ranges::lower_bound(past, occasion);
    if (next == past.begin() || (next != past.end() && *next == occasion)) return std::nullopt;
    const std::int64_t previous = *std::prev(next);
    past.insert(next, occasion);
    if (past.size() > kRemembered) past.erase(past.begin());
    return previous;
}

}  // namespace salient::server
