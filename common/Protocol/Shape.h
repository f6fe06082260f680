#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "common/Data/Id.h"

/// Describes a type at run time, so that the codecs are compiled once instead of once per pack.
namespace salient::reflect {

enum class Kind { Bool, Byte, Short, Int, Long, Float, Double, Text, Id, Optional, List, Map, Record };

struct Shape;

/// An object of any described type.
struct Value {
    void* address;
    const Shape* shape;

    Kind kind() const;
    template <class T>
    T& as() const {
        return *static_cast<T*>(address);
    }
    /// A record's fields; an optional's or a list's elements; a map's keys, each followed by its element.
    std::vector<Value> parts() const;
    /// Empties an optional, a list or a map.
    void clear() const;
    /// Adds a default element to an optional, a list or, under `key`, a map, and returns it.
    Value add(const void* key = nullptr) const;
};

struct Shape {
    Kind kind;
    const Shape* element = nullptr;
    const Shape* key = nullptr;
    const char* fieldNames = nullptr;  ///< Joined by ", ".
    void (*listParts)(void* self, std::vector<Value>& parts) = nullptr;
    void (*clear)(void* self) = nullptr;
    void* (*add)(void* self, const void* key) = nullptr;
    int most = 0;  ///< The greatest value of an int that is an `UpTo`.
};

/// Takes the first name off a record's `fieldNames`.
std::string_view takeName(std::string_view& fieldNames);

/// Whether two values of one type hold the same in every described part.
bool equal(Value a, Value b);

template <class T>
constexpr Shape describe();

template <class T>
inline constexpr Shape kShape = describe<T>();

/// Encoders never write through a value, so a constant object may be described too.
template <class T>
Value valueOf(const T& object) {
    return {const_cast<T*>(&object), &kShape<T>};
}

namespace detail {

struct FieldLister {
    std::vector<Value>& parts;

    template <class... Fields>
    void operator()(Fields&... fields) {
        parts = {Value{&fields, &kShape<Fields>}...};
    }
};

template <class T>
void listParts(void* self, std::vector<Value>& parts) {
    T& object = *static_cast<T*>(self);
    if constexpr (requires { T::kFieldNames; }) {
        FieldLister lister{parts};
        object.visitFields(lister);
    } else if constexpr (requires { object.has_value(); }) {
        if (object) parts.push_back(valueOf(*object));
    } else if constexpr (requires { typename T::mapped_type; }) {
        for (auto& [key, element] : object) parts.insert(parts.end(), {valueOf(key), valueOf(element)});
    } else {
        for (auto& element : object) parts.push_back(valueOf(element));
    }
}

template <class T>
void clear(void* self) {
    *static_cast<T*>(self) = T{};
}

template <class T>
void* add(void* self, [[maybe_unused]] const void* key) {
    T& object = *static_cast<T*>(self);
    if constexpr (requires { object.has_value(); }) {
        return &object.emplace();
    } else if constexpr (requires { typename T::mapped_type; }) {
        return &object[*static_cast<const typename T::key_type*>(key)];
    } else {
        return &object.emplace_back();
    }
}

}  // namespace detail

template <class T>
constexpr Shape describe() {
    using namespace detail;
    if constexpr (std::is_same_v<T, bool>) {
        return {Kind::Bool};
    } else if constexpr (std::is_same_v<T, std::int8_t>) {
        return {Kind::Byte};
    } else if constexpr (std::is_same_v<T, std::int16_t>) {
        return {Kind::Short};
    } else if constexpr (std::is_same_v<T, int> || std::is_enum_v<T>) {
        static_assert(sizeof(T) == sizeof(int), "an enum travels as an int");
        return {Kind::Int};
    } else if constexpr (requires { T::kMost; }) {
        static_assert(sizeof(T) == sizeof(int), "a number with a range travels as an int");
        return {.kind = Kind::Int, .most = T::kMost};
    } else if constexpr (std::is_same_v<T, std::int64_t>) {
        return {Kind::Long};
    } else if constexpr (std::is_same_v<T, float>) {
        return {Kind::Float};
    } else if constexpr (std::is_same_v<T, double>) {
        return {Kind::Double};
    } else if constexpr (std::is_same_v<T, std::string>) {
        return {Kind::Text};
    } else if constexpr (std::is_same_v<T, Id>) {
        return {Kind::Id};
    } else if constexpr (requires { T::kFieldNames; }) {
        return {Kind::Record, nullptr, nullptr, T::kFieldNames, listParts<T>};
    } else if constexpr (requires { typename T::mapped_type; }) {
        using Key = typename T::key_type;
        return {Kind::Map, &kShape<typename T::mapped_type>, &kShape<Key>, nullptr, listParts<T>, clear<T>, add<T>};
    } else {
        constexpr Kind kind = requires(T object) {
            object.has_value();
        }
        ? Kind::Optional : Kind::List;
        return {kind, &kShape<typename T::value_type>, nullptr, nullptr, listParts<T>, clear<T>, add<T>};
    }
}

}  // namespace salient::reflect
