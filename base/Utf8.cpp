/*
 * Converts between UTF-8 and code points, and counts and cuts text by them. All the reading
 * functions walk a string view with one helper, which shortens the view by at least one byte per
 * call, so their loops end on malformed input too.
 */
#include "base/Utf8.h"

#include <optional>

namespace base::Utf8 {
namespace {

constexpr char32_t kReplacement = 0xFFFD;
/// The smallest code point that needs 1, 2 and 3 continuation bytes.
constexpr char32_t kSmallest[] = {0, 0x80, 0x800, 0x10000};

/// Takes one code point off the front of `text`, or one byte if what stands there is malformed.
std::optional<char32_t> take(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (lead < 0x80) return lead;

    // The lead byte tells how many continuation bytes follow: 0xE2 announces 2.
    const std::size_t more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
    if (lead < 0xC0 || lead >= 0xF8 || text.size() < more) return std::nullopt;
    char32_t point = lead & (0x3F >> more);
    for (const char byte : text.substr(0, more)) {
        // Only the lead is gone from the text by now, so the next call looks at this byte afresh
        // as a possible lead.
        if ((byte & 0xC0) != 0x80) return std::nullopt;
        point = point << 6 | (byte & 0x3F);
    }
    const bool surrogate = point >= 0xD800 && point <= 0xDFFF;
    // Refuses overlong forms: C0 80 would give 0, below the 0x80 that two bytes are for.
    if (point < kSmallest[more] || point > 0x10FFFF || surrogate) return std::nullopt;
    text.remove_prefix(more);
    return point;
}

}  // namespace

bool isValid(std::string_view text) {
    while (!text.empty()) {
        if (!take(text)) return false;
    }
    return true;
}

std::size_t length(std::string_view text) {
    std::size_t count = 0;
    for (; !text.empty(); ++count) take(text);
    return count;
}

std::string_view prefix(std::string_view text, std::size_t count) {
    std::string_view rest = text;
    for (; count > 0 && !rest.empty(); --count) take(rest);
    return text.substr(0, text.size() - rest.size());
}

std::u32string decode(std::string_view text) {
    std::u32string points;
    while (!text.empty()) points += take(text).value_or(kReplacement);
    return points;
}

std::string encode(std::u32string_view codePoints) {
    constexpr unsigned char kLeadMark[] = {0, 0xC0, 0xE0, 0xF0};
    std::string text;
    for (const char32_t point : codePoints) {
        // 0x20AC passes the first two limits, so more is 2 and the bytes are E2 82 AC.
        int more = (point >= kSmallest[1]) + (point >= kSmallest[2]) + (point >= kSmallest[3]);
        text += static_cast<char>(kLeadMark[more] | point >> (6 * more));
        while (more-- > 0) text += static_cast<char>(0x80 | (point >> (6 * more) & 0x3F));
    }
    return text;
}

}  // namespace base::Utf8
