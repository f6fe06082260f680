/*
 * Reads server ids from decimal text, keeping the empty text apart from malformed text.
 */
#include "common/Data/Id.h"

#include "common/Data/ParseNumber.h"

namespace salient {

std::optional<Id> Id::parse(std::string_view text) {
    if (text.empty()) return Id{};
    const auto value = parseNumber<std::int64_t>(text);
    return value ? std::optional(Id{*value}) : std::nullopt;
}

}  // namespace salient
