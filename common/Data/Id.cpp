#include "common/Data/Id.h"

#include <charconv>

namespace salient {

std::optional<Id> Id::parse(std::string_view text) {
    if (text.empty()) return Id{};
    std::int64_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    return Id{value};
}

}  // namespace salient
