/*
 * Holds a JSON value as a kind plus one field for each sort of content, and writes it out as
 * compact text. The readers check the kind through expect, which throws on a mismatch, while null
 * passes as an empty list or object. set and push turn a null into the container they need, so
 * nested values can be built up from nothing. Members sit in a plain list that is searched from
 * the front, which keeps their order.
 */
#include "base/Json.h"

#include <algorithm>
#include <cmath>

#include "base/Error.h"
#include "base/Utf8.h"

namespace base {
namespace {

// The names stand in the order of Kind, whose value is the index; a new kind needs its name at the
// same place.
std::string_view describe(Json::Kind kind) {
    constexpr std::string_view kNames[] = {"nothing", "true or false", "a whole number", "a number",
                                           "a text",  "a list",        "an object"};
    return kNames[static_cast<int>(kind)];
}

void writeText(std::string& out, const std::string& text) {
    // Broken text is decoded and encoded again, then written by the same function, so that the
    // output stays valid UTF-8.
    if (!Utf8::isValid(text)) return writeText(out, Utf8::encode(Utf8::decode(text)));
    out += '"';
    for (const char c : text) {
        if (c == '"' || c == '\\') out += '\\';
        if (static_cast<unsigned char>(c) < ' ') {
            out += fmt::format("\\u{:04x}", static_cast<int>(c));
        } else {
            out += c;
        }
    }
    out += '"';
}

void write(std::string& out, const Json& value) {
    const char* separator = "";
    switch (value.kind()) {
        case Json::Kind::Null: out += "null"; break;
        case Json::Kind::Bool: out += value.boolean() ? "true" : "false"; break;
        case Json::Kind::Integer: out += std::to_string(value.integer()); break;
        // JSON has no form for infinity or NaN, so they become null and do not read back as
        // numbers.
        case Json::Kind::Real: out += std::isfinite(value.number()) ? fmt::to_string(value.number()) : "null"; break;
        case Json::Kind::Text: writeText(out, value.text()); break;
        case Json::Kind::Array:
            out += '[';
            for (const Json& item : value.items()) {
                // Yields the empty string for the first item and a comma from then on.
                out += std::exchange(separator, ",");
                write(out, item);
            }
            out += ']';
            break;
        case Json::Kind::Object:
            out += '{';
            for (const auto& [key, member] : value.members()) {
                out += std::exchange(separator, ",");
                writeText(out, key);
                out += ':';
                write(out, member);
            }
            out += '}';
            break;
    }
}

}  // namespace

Json::Json() = default;
// A truth value shares the field of whole numbers, as 0 or 1.
Json::Json(bool value) : kind_(Kind::Bool), integer_(value) {}
Json::Json(double value) : kind_(Kind::Real), real_(value) {}
Json::Json(std::string value) : kind_(Kind::Text), text_(std::move(value)) {}
Json::Json(std::string_view value) : Json(std::string(value)) {}
Json::Json(const char* value) : Json(std::string(value)) {}
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json&) = default;
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;

Json Json::array(std::vector<Json> items) {
    Json value;
    value.kind_ = Kind::Array;
    value.items_ = std::move(items);
    return value;
}

Json Json::object() {
    return object({});
}

Json Json::object(std::vector<Member> members) {
    Json value;
    value.kind_ = Kind::Object;
    value.members_ = std::move(members);
    return value;
}

std::string Json::dump() const {
    std::string out;
    write(out, *this);
    return out;
}

void Json::expect(Kind kind) const {
    if (kind_ != kind) fail("expected {}, found {}", describe(kind), describe(kind_));
}

bool Json::boolean() const {
    expect(Kind::Bool);
    return integer_ != 0;
}

std::int64_t Json::integer() const {
    expect(Kind::Integer);
    return integer_;
}

double Json::number() const {
    // A whole number passes as a number too, but beyond 2^53 it may be rounded. The reverse does
    // not hold: integer() refuses a real, even 2.0.
    if (isInteger()) return static_cast<double>(integer_);
    expect(Kind::Real);
    return real_;
}

const std::string& Json::text() const {
    expect(Kind::Text);
    return text_;
}

const std::vector<Json>& Json::items() const {
    if (!isNull()) expect(Kind::Array);
    return items_;
}

const std::vector<Json::Member>& Json::members() const {
    if (!isNull()) expect(Kind::Object);
    return members_;
}

std::size_t Json::size() const {
    // Null counts 0 by way of items(); a text or a number throws there.
    return isObject() ? members_.size() : items().size();
}

const Json& Json::operator[](std::string_view key) const {
    // Static, because the caller gets a reference that must outlive this call. Lookups can
    // therefore be chained through members that do not exist.
    static const Json kNull;
    if (!isNull()) expect(Kind::Object);
    const Json* member = find(key);
    return member ? *member : kNull;
}

const Json& Json::at(std::size_t index) const {
    // at(2) on a list of two fails with "at least 3 items, found 2". A value that is not a list
    // already throws in items().
    require(index < items().size(), "expected a list of at least {} items, found {}", index + 1, items_.size());
    return items_[index];
}

const Json* Json::find(std::string_view key) const {
    // Gives the first match if a key occurs twice, which the parser does not prevent.
    const auto member = std::ranges::find(members_, key, &Member::key);
    return member == members_.end() ? nullptr : &member->value;
}

Json& Json::set(std::string_view key, Json value) {
    if (isNull()) kind_ = Kind::Object;
    expect(Kind::Object);
    const auto member = std::ranges::find(members_, key, &Member::key);
    // A replaced member keeps its place in the order. The returned reference holds only until
    // another member is added or erased, as that may move the list.
    if (member != members_.end()) return member->value = std::move(value);
    return members_.emplace_back(std::string(key), std::move(value)).value;
}

void Json::erase(std::string_view key) {
    // Removes every member with this key. On a value that is not an object the list is empty, so
    // nothing happens.
    std::erase_if(members_, [&](const Member& member) { return member.key == key; });
}

Json& Json::push(Json value) {
    if (isNull()) kind_ = Kind::Array;
    expect(Kind::Array);
    return items_.emplace_back(std::move(value));
}

bool Json::operator==(const Json& other) const {
    // Across kinds only numbers can be equal, so 1 equals 1.0 but not true.
    if (kind_ != other.kind_) return isNumber() && other.isNumber() && number() == other.number();
    // Fields that a kind does not use keep their defaults, so comparing them all is enough. Order
    // counts: objects with the same members in another order differ.
    return integer_ == other.integer_ && real_ == other.real_ && text_ == other.text_ && items_ == other.items_ &&
           members_ == other.members_;
}

}  // namespace base
