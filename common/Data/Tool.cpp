/*
 * Reads numbers and lists out of texts, and writes numbers and durations as display text. Reading
 * is layered: splitIntegers cuts with stringSplit and reads each entry with toInt, which clamps
 * what ston yields, and ston turns whatever it cannot read into 0. Both duration texts are written
 * from the division in timeToDataT.
 */
#include "common/Data/Tool.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>

#include "base/Random.h"
#include "common/Data/ParseNumber.h"

namespace salient::Tool {
namespace {

constexpr int kMinute = 60;
constexpr int kHour = 60 * kMinute;
constexpr int kDay = 24 * kHour;

std::string_view trimmed(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r\n";
    const auto first = text.find_first_not_of(kBlanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

}  // namespace

std::vector<std::string> stringSplit(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    for (auto end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    // The rest is added even when empty, so "1|" gives "1" and "", and an empty text gives one
    // empty piece.
    pieces.emplace_back(text);
    return pieces;
}

std::vector<std::string> stringSplitNew(std::string_view text, std::string_view separator) {
    // An empty separator would be found at position 0 forever without shortening the text.
    if (separator.empty()) return {std::string(text)};
    std::vector<std::string> pieces;
    for (auto end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        if (end > 0) pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::vector<int> splitIntegers(std::string_view text, char separator) {
    std::vector<int> numbers;
    for (const std::string& entry : stringSplit(text, separator)) {
        if (!entry.empty()) numbers.push_back(toInt(entry));
    }
    return numbers;
}

std::string StringReomve(std::string_view text, char character) {
    std::string rest(text);
    std::erase(rest, character);
    return rest;
}

double ston(std::string_view text) {
    text = trimmed(text);
    // std::from_chars, behind parseNumber, accepts neither blanks nor a leading plus, so both are
    // removed first.
    if (text.starts_with('+')) text.remove_prefix(1);
    const double number = parseNumber<double>(text).value_or(0);
    // The parser also accepts "inf" and "nan", which must not reach calculations.
    return std::isfinite(number) ? number : 0;
}

int toInt(std::string_view text) {
    using Limits = std::numeric_limits<int>;
    // Clamping comes before the cast, because casting a double beyond the range of int is
    // undefined. The cast then drops the fraction: "2.9" gives 2.
    return static_cast<int>(std::clamp<double>(ston(text), Limits::min(), Limits::max()));
}

int mathFTFH(double number) {
    double whole = 0;
    const double fraction = std::modf(number, &whole);
    // The fraction carries the sign of the number: 2.5 leaves 0.5 and becomes 3, while -2.5 leaves
    // -0.5 and becomes -2.
    return static_cast<int>(whole) + (fraction >= 0.5 ? 1 : 0);
}

std::string numberFormat(std::int64_t number) {
    constexpr int kWan = 10'000;
    if (number < kWan) return std::to_string(number);
    // For 123456 the quotient is 12 and the remainder 3456, whose thousands digit 3 is the
    // decimal. 10050 gives "1.0w".
    return fmt::format("{}.{}w", number / kWan, number % kWan / (kWan / 10));
}

std::string attributeText(double value) {
    // Beyond six digits {:g} begins to write exponents.
    constexpr double kWhole = 100'000;
    return std::abs(value) < kWhole ? fmt::format("{:g}", value) : fmt::format("{:.0f}", value);
}

// Each unit is taken from the remainder of the larger one: 93784 seconds are 1 day and 7384
// seconds, which make 2 hours, 3 minutes and 4 seconds.
Duration timeToDataT(std::int64_t seconds) {
    const auto ofDay = static_cast<int>(seconds % kDay);
    return {static_cast<int>(seconds / kDay), ofDay / kHour, ofDay % kHour / kMinute, ofDay % kMinute};
}

std::string timeToData(std::int64_t seconds) {
    const auto [day, h, m, s] = timeToDataT(seconds);
    return fmt::format("{}:{}:{}:{}", day, h, m, s);
}

// Only leading units are dropped, and minutes always stay: 3605 gives "1:0:5" and 45 gives "0:45".
std::string timeToData1(std::int64_t seconds) {
    const auto [day, h, m, s] = timeToDataT(seconds);
    if (day > 0) return timeToData(seconds);
    return h > 0 ? fmt::format("{}:{}:{}", h, m, s) : fmt::format("{}:{}", m, s);
}

base::Clock::LocalTime getCurrentDate(std::int64_t seconds) {
    return base::Clock::toLocal(seconds);
}

int getRnd100() {
    return base::Random::rules().between(0, 100);
}

}  // namespace salient::Tool
