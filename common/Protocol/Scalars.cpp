/*
 * Turns scalars into JSON and back, choosing by the Kind in the value's shape. Writing maps each
 * kind straight to a JSON value. Reading is lenient about spelling: whole kinds, booleans and ids
 * all pass through wholeNumber, which takes integers, booleans, text and whole doubles, and the
 * result must then fit the target's range. A failed read returns false and leaves the target as it
 * was.
 */
#include "common/Protocol/Scalars.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <limits>
#include <utility>

#include "base/Error.h"
#include "common/Data/ParseNumber.h"

namespace salient::reflect {
namespace {

/// Beyond this a double no longer holds every whole number.
constexpr double kLargestExact = 1ULL << std::numeric_limits<double>::digits;

// Empty text counts as zero; other text is left to parseNumber.
template <class Number>
std::optional<Number> parse(const std::string& text) {
    return text.empty() ? Number{} : parseNumber<Number>(text);
}

std::optional<std::int64_t> wholeNumber(const base::Json& json) {
    if (json.isInteger()) return json.integer();
    if (json.isBool()) return json.boolean();
    if (json.isText()) return parse<std::int64_t>(json.text());
    if (!json.isNumber()) return std::nullopt;
    const double number = json.number();
    // 2^53 itself is refused too, because 2^53 + 1 rounds to the same double. NaN fails the second
    // test, since it differs even from itself.
    if (std::abs(number) >= kLargestExact || number != std::trunc(number)) return std::nullopt;
    return static_cast<std::int64_t>(number);
}

// Whole numbers are copied bytewise, because the object behind an int may be an enum.
template <class Whole>
Whole load(Value value) {
    Whole number;
    std::memcpy(&number, value.address, sizeof number);
    return number;
}

template <class Whole>
bool readWhole(const base::Json& json, Value value) {
    const auto number = wholeNumber(json);
    // The range is checked before anything is written, so 300 for a Byte fails instead of wrapping
    // to 44.
    if (!number || !std::in_range<Whole>(*number)) return false;
    const auto narrow = static_cast<Whole>(*number);
    std::memcpy(value.address, &narrow, sizeof narrow);
    return true;
}

bool readInt(const base::Json& json, Value value) {
    if (!readWhole<int>(json, value)) return false;
    // A most of 0 means no limit. With a most of 7, a 9 is stored as 7 and a -1 as 0, while a
    // number too big for an int has already failed above.
    if (const int most = value.shape->most) {
        const int inRange = std::clamp(load<int>(value), 0, most);
        std::memcpy(value.address, &inRange, sizeof inRange);
    }
    return true;
}

template <class Real>
bool readReal(const base::Json& json, Value value) {
    std::optional<double> number;
    if (json.isNumber()) number = json.number();
    if (json.isText()) number = parse<double>(json.text());
    // The negated <= refuses NaN along with infinity and, for a float, a number such as 1e39.
    if (!number || !(std::abs(*number) <= std::numeric_limits<Real>::max())) return false;
    value.as<Real>() = static_cast<Real>(*number);
    return true;
}

}  // namespace

base::Json writeScalar(Value value) {
    switch (value.kind()) {
        case Kind::Bool: return value.as<bool>();
        case Kind::Byte: return load<std::int8_t>(value);
        case Kind::Short: return load<std::int16_t>(value);
        case Kind::Int: return load<int>(value);
        case Kind::Long: return load<std::int64_t>(value);
        case Kind::Float: return static_cast<double>(value.as<float>());
        case Kind::Double: return value.as<double>();
        case Kind::Text: return value.as<std::string>();
        case Kind::Id: return value.as<Id>().text();
        default: base::fail("not a scalar");
    }
}

bool readScalar(const base::Json& json, Value value) {
    switch (value.kind()) {
        case Kind::Byte: return readWhole<std::int8_t>(json, value);
        case Kind::Short: return readWhole<std::int16_t>(json, value);
        case Kind::Int: return readInt(json, value);
        case Kind::Long: return readWhole<std::int64_t>(json, value);
        case Kind::Float: return readReal<float>(json, value);
        case Kind::Double: return readReal<double>(json, value);
        case Kind::Bool: {
            const auto number = wholeNumber(json);
            // Only 1 is true; a 2 reads as false and still succeeds.
            if (number) value.as<bool>() = *number == 1;
            return number.has_value();
        }
        case Kind::Id: {
            const auto number = wholeNumber(json);
            if (number) value.as<Id>() = Id{*number};
            return number.has_value();
        }
        case Kind::Text:
            if (!json.isText() && !json.isNumber()) return false;
            value.as<std::string>() = json.isText() ? json.text() : json.dump();
            return true;
        default: base::fail("not a scalar");
    }
}

}  // namespace salient::reflect
