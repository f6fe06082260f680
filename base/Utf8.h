#pragma once

#include <string>
#include <string_view>

/// UTF-8 text by code point. Malformed bytes are never fatal: each counts as one U+FFFD.
namespace base::Utf8 {

bool isValid(std::string_view text);
std::size_t length(std::string_view text);
/// The first `count` code points.
std::string_view prefix(std::string_view text, std::size_t count);

std::u32string decode(std::string_view text);
std::string encode(std::u32string_view codePoints);

}  // namespace base::Utf8
