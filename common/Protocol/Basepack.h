#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "common/Data/Id.h"

/// Lists the members of a struct that are encoded, in wire order. Members left out never travel. A member may be a
/// bool, a number, an enum, a text, an `Id`, another struct with FIELDS, or an optional, a vector or a map of these.
/// It costs two declarations; code is generated only where Codec.h is asked for the type.
#define FIELDS(...)                                          \
    static constexpr const char* kFieldNames = #__VA_ARGS__; \
    template <class Visitor>                                 \
    void visitFields(Visitor& visitor) {                     \
        visitor(__VA_ARGS__);                                \
    }

namespace salient {

/// The number of a message. Its hexadecimal digits read PP GGG III: 0A for a request or 0C for a push, the pack
/// group, and the serial within the group.
enum class PackType : std::uint32_t {};

/// A field that travels as "byte". It is signed.
using Byte = std::int8_t;

/// A number that is never negative and has a greatest value, so that what is worked out with it stays an int. It
/// travels as one, and is brought into its range when it is read.
template <int most>
class UpTo {
public:
    static constexpr int kMost = most;

    constexpr UpTo(int number = 0) : number_(number) {}
    constexpr operator int() const { return number_; }

private:
    int number_;
};

/// How many there are of something that is added up.
using Count = UpTo<1'000'000'000>;

/// The base of every reply. A success field (`result`, `isSuccess`, ...) is 1 on success.
struct ReplyRecord {
    /// The server turned the request down and changed nothing; it has told the player why.
    bool refused = false;
    FIELDS()
};

/// The base of every message that the server sends unasked. Each has a `kType`.
struct PushRecord {
    FIELDS()
};

/// The base of every request. Each has a `kType`; its FIELDS and its `Reply` are empty unless it declares its own.
/// A scalar field that is left unset travels without a value.
struct Basepack {
    using Reply = ReplyRecord;
    FIELDS()
};

/// The base of every request that pays or claims something, so that a second one costs the player again. The client
/// takes no touch until it is answered.
struct Deal : Basepack {};

}  // namespace salient
