#pragma once

#include <fmt/format.h>

#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace salient {

/// The 64-bit identifier that the server gives a player, a card, a commander, a mail, ... It travels as decimal text.
/// `Id{}` is none, written "0". Template ids are plain `int`s.
class Id {
public:
    constexpr Id() = default;
    constexpr explicit Id(std::int64_t value) : value_(value) {}

    /// The id that a decimal text names; the empty text is none. Nothing if the text is anything else.
    static std::optional<Id> parse(std::string_view text);

    constexpr std::int64_t value() const { return value_; }
    std::string text() const { return std::to_string(value_); }

    /// False for none.
    constexpr explicit operator bool() const { return value_ != 0; }
    constexpr auto operator<=>(const Id&) const = default;

private:
    std::int64_t value_ = 0;
};

}  // namespace salient

template <>
struct std::hash<salient::Id> {
    std::size_t operator()(salient::Id id) const noexcept { return std::hash<std::int64_t>{}(id.value()); }
};

template <>
struct fmt::formatter<salient::Id> : fmt::formatter<std::int64_t> {
    template <class Context>
    auto format(salient::Id id, Context& context) const {
        return fmt::formatter<std::int64_t>::format(id.value(), context);
    }
};
