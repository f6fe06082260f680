#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace bake {

/// The pieces between separators, empty ones included.
std::vector<std::string> split(std::string_view text, char separator);
/// The words between spaces. Double quotes, which are dropped, and braces, which are kept, hold a word together.
std::vector<std::string> splitWords(std::string_view text);
std::string replaceAll(std::string_view text, std::string_view from, std::string_view to);
std::string escapeXml(std::string_view text);

std::optional<double> tryNumber(std::string_view text);
/// Throws unless the whole text is a number.
double toNumber(std::string_view text);

/// The line, counted from 1, that holds `offset`.
std::size_t lineAt(std::string_view text, std::size_t offset);
/// A short hash in hexadecimal.
std::string digest(std::string_view bytes);

}  // namespace bake
