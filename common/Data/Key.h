#pragma once

#include <array>
#include <charconv>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>

namespace salient {

/// A value to look template rows up by. Values compare as text, so 5 and "5" are one key. Like a `string_view` it is
/// meant for parameters: it does not keep a text alive.
class Key {
public:
    Key(std::string_view text) : text_(text) {}
    Key(const std::string& text) : text_(text) {}
    Key(const char* text) : text_(text) {}

    template <std::integral Integer>
    Key(Integer number) {
        const char* end = std::to_chars(digits_.data(), digits_.data() + digits_.size(), number).ptr;
        digitCount_ = static_cast<std::size_t>(end - digits_.data());
    }

    template <class Enum>
    requires std::is_enum_v<Enum> Key(Enum code) : Key(static_cast<int>(code)) {}

    std::string_view text() const { return digitCount_ > 0 ? std::string_view(digits_.data(), digitCount_) : text_; }

private:
    static constexpr std::size_t kMaxDigits = 20;

    std::string_view text_;
    std::array<char, kMaxDigits> digits_{};
    std::size_t digitCount_ = 0;
};

/// Asks that a column hold a value.
struct Condition {
    std::string_view column;
    Key value;
};

}  // namespace salient
