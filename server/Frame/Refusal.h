#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "common/Protocol/Notice.h"

// Refusing ends a request at once: all that it changed is rolled back, and the client gets a warning and a reply
// marked as refused.
namespace salient::server {

/// What `refuse` throws.
struct Refusal {
    std::string tip;
    Warning type = Warning::Plain;
};

inline constexpr std::string_view kBadRequest = "请求参数错误";

[[noreturn]] inline void refuse(std::string_view tip = kBadRequest, Warning type = Warning::Plain) {
    throw Refusal{std::string(tip), type};
}

template <class Condition>
void refuseUnless(const Condition& condition, std::string_view tip = kBadRequest) {
    if (!condition) refuse(tip);
}

/// The value of a request's field; refuses when the sender left it unset.
template <class T>
const T& given(const std::optional<T>& field) {
    refuseUnless(field);
    return *field;
}

/// What a lookup found; refuses when it found nothing.
template <class T>
T& found(T* thing, std::string_view tip = kBadRequest) {
    refuseUnless(thing, tip);
    return *thing;
}

}  // namespace salient::server
