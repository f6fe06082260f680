/*
 * Small text helpers for the rest of the tool: splitting, replacing, numbers, line counting and
 * hashing. They keep no state between calls except that libsodium is started once.
 */
#include "tools/bake/Text.h"

#include <sodium.h>

#include <algorithm>
#include <array>

#include "base/Error.h"
#include "common/Data/ParseNumber.h"
#include "common/Data/Tool.h"

namespace bake {

std::vector<std::string> split(std::string_view text, char separator) {
    return salient::Tool::stringSplit(text, separator);
}

// Quotes may open in the middle of a word, so title="My mail" becomes the one word title=My mail,
// and "" alone gives an empty word. Braces do not nest: the first closing one ends the group.
std::vector<std::string> splitWords(std::string_view text) {
    std::vector<std::string> words;
    bool inWord = false;
    bool inQuotes = false;
    bool inBraces = false;
    for (const char c : text) {
        if ((c == ' ' || c == '\t' || c == '\r') && !inQuotes && !inBraces) {
            inWord = false;
            continue;
        }
        if (!std::exchange(inWord, true)) words.emplace_back();
        if (c == '{' || c == '}') inBraces = c == '{';
        if (c == '"') {
            inQuotes = !inQuotes;
        } else {
            words.back() += c;
        }
    }
    base::require(!inQuotes && !inBraces, "a quote or a brace is left open");
    return words;
}

// `from` must not be empty, or the text would never get shorter. Replacements are not searched
// again, so a quote can be replaced by two.
std::string replaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    for (auto found = text.find(from); found != text.npos; found = text.find(from)) {
        result.append(text.substr(0, found)).append(to);
        text.remove_prefix(found + from.size());
    }
    return result.append(text);
}

std::string escapeXml(std::string_view text) {
    if (text.find_first_of("&<\"") == text.npos) return std::string(text);
    // The ampersand goes first, or the "&lt;" made from "<" would turn into "&amp;lt;".
    return replaceAll(replaceAll(replaceAll(text, "&", "&amp;"), "<", "&lt;"), "\"", "&quot;");
}

std::optional<double> tryNumber(std::string_view text) {
    return salient::parseNumber<double>(text);
}

double toNumber(std::string_view text) {
    const auto number = tryNumber(text);
    base::require(number, "\"{}\" is not a number", text);
    return *number;
}

std::size_t lineAt(std::string_view text, std::size_t offset) {
    return 1 + std::ranges::count(text.substr(0, offset), '\n');
}

std::string digest(std::string_view bytes) {
    static const bool ready = sodium_init() >= 0;
    base::require(ready, "libsodium does not start");
    std::array<unsigned char, crypto_generichash_BYTES_MIN> hash{};
    crypto_generichash(hash.data(), hash.size(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
                       nullptr, 0);
    return fmt::format("{:02x}", fmt::join(hash, ""));
}

}  // namespace bake
