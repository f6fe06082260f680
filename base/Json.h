#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace base {

/// A JSON value. Objects keep the order of their members, and whole numbers stay exact up to 64 bits.
/// Asking a value for what it is not throws an `Error`; the `...Or` forms give their fallback for null alone.
class Json {
public:
    enum class Kind : std::uint8_t { Null, Bool, Integer, Real, Text, Array, Object };
    struct Member;

    /// Deeper nesting is refused, so that no text can overflow the stack.
    static constexpr int kMaxDepth = 64;

    Json();
    Json(bool value);
    template <std::integral Integer>
    Json(Integer value) : Json() {
        kind_ = Kind::Integer;
        integer_ = static_cast<std::int64_t>(value);
    }
    Json(double value);
    Json(std::string value);
    Json(std::string_view value);
    Json(const char* value);
    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();

    static Json array(std::vector<Json> items = {});
    static Json object();
    static Json object(std::vector<Member> members);

    /// Strict JSON from outside: nothing if it is malformed, not UTF-8 or nested too deep.
    static std::optional<Json> tryParse(std::string_view text);
    /// One of our own files, in which comments are allowed. Throws an `Error` that names `source` and the line.
    static Json parse(std::string_view text, std::string_view source);
    /// Compact text. Bytes that are not UTF-8 are written as U+FFFD.
    std::string dump() const;

    Kind kind() const { return kind_; }
    bool isNull() const { return kind_ == Kind::Null; }
    bool isBool() const { return kind_ == Kind::Bool; }
    bool isInteger() const { return kind_ == Kind::Integer; }
    bool isNumber() const { return kind_ == Kind::Integer || kind_ == Kind::Real; }
    bool isText() const { return kind_ == Kind::Text; }
    bool isArray() const { return kind_ == Kind::Array; }
    bool isObject() const { return kind_ == Kind::Object; }

    bool boolean() const;
    std::int64_t integer() const;
    double number() const;
    const std::string& text() const;

    bool booleanOr(bool fallback) const { return isNull() ? fallback : boolean(); }
    std::int64_t integerOr(std::int64_t fallback) const { return isNull() ? fallback : integer(); }
    double numberOr(double fallback) const { return isNull() ? fallback : number(); }
    std::string textOr(std::string_view fallback) const { return isNull() ? std::string(fallback) : text(); }

    /// The items of an array and the members of an object. Null has none of either.
    const std::vector<Json>& items() const;
    const std::vector<Member>& members() const;
    std::size_t size() const;

    /// An object's member, or null if there is none (or this is null).
    const Json& operator[](std::string_view key) const;
    /// An array's item, which must exist.
    const Json& at(std::size_t index) const;
    /// An object's member; nullptr if there is none or this is not an object.
    const Json* find(std::string_view key) const;
    bool contains(std::string_view key) const { return find(key) != nullptr; }

    /// Adds or replaces a member and returns it. Null becomes an object.
    Json& set(std::string_view key, Json value);
    void erase(std::string_view key);
    /// Appends an item and returns it. Null becomes an array.
    Json& push(Json value);

    bool operator==(const Json& other) const;

private:
    class Builder;

    void expect(Kind kind) const;

    Kind kind_ = Kind::Null;
    std::int64_t integer_ = 0;
    double real_ = 0;
    std::string text_;
    std::vector<Json> items_;
    std::vector<Member> members_;
};

struct Json::Member {
    std::string key;
    Json value;
    bool operator==(const Member&) const = default;
};

}  // namespace base
