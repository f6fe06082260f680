#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace salient {

/// The number that the whole of `text` spells. Nothing for an empty text, one with anything around the number, or a
/// number beyond the type's range. `Tool::ston` is the lenient reading, for template cells.
template <class Number>
std::optional<Number> parseNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace salient
