#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/Json.h"
#include "common/Protocol/Basepack.h"
#include "common/Protocol/Shape.h"

// Requests travel as typed field lists; replies and pushes as objects with named members.
namespace salient {

/// What was wrong with the input, and where; nothing when it was read.
using Problem = std::optional<std::string>;

/// The header of a request.
struct PackHeader {
    PackType type{};
    int index = 0;  ///< The handler index, which the reply repeats.
};

namespace reflect {
base::Json toJson(Value value);
Problem fromJson(const base::Json& json, Value value);
base::Json toFieldList(PackHeader header, Value request);
Problem fromFieldList(const base::Json& list, Value request);
}  // namespace reflect

/// A record with named members. Bools become 1 and 0, ids and 64-bit numbers text; absent members are left out.
template <class T>
base::Json toJson(const T& record) {
    return reflect::toJson(reflect::valueOf(record));
}

/// Reads named members into `record`; those that are missing keep their value and unknown ones are ignored. Numbers
/// may come as text, texts as numbers, bools as numbers, and "", {} or [] for something absent, unless
/// it is a text or a list that may be empty.
template <class T>
[[nodiscard]] Problem fromJson(const base::Json& json, T& record) {
    return reflect::fromJson(json, reflect::valueOf(record));
}

/// The typed field list of a request: the header, then each field as {"type": ..., "value": ...}.
template <class Request>
base::Json getPack(const Request& request, int index) {
    return reflect::toFieldList({Request::kType, index}, reflect::valueOf(request));
}

/// The header of a typed field list; nothing if it has none.
std::optional<PackHeader> readHeader(const base::Json& list);

/// Reads a typed field list, which must hold exactly the fields of `Request`.
template <class Request>
[[nodiscard]] Problem readPack(const base::Json& list, Request& request) {
    return reflect::fromFieldList(list, reflect::valueOf(request));
}

/// A reply or a push between the socket and whoever knows its type.
struct Packet {
    PackType type{};
    int index = 0;  ///< That of the request it answers; 0 for a push.
    bool refused = false;
    base::Json body;  ///< The named members.

    /// Nothing if the payload of the frame is not an object with a header.
    static std::optional<Packet> parse(std::string_view payload);
    /// The payload of a frame.
    std::string dump() const;

    template <class Push>
    static Packet push(const Push& record) {
        return {Push::kType, 0, false, toJson(record)};
    }
    template <class Reply>
    static Packet reply(PackHeader request, const Reply& record) {
        return {request.type, request.index, record.refused, toJson(record)};
    }

    bool isPush() const { return index == 0; }

    /// The packet as a reply or push of a known type. One of the wrong shape is reported, and nothing is returned.
    template <class Record>
    std::optional<Record> as() const {
        Record record;
        if (!readInto(reflect::valueOf(record))) return std::nullopt;
        if constexpr (std::is_base_of_v<ReplyRecord, Record>) record.refused = refused;
        return record;
    }

private:
    bool readInto(reflect::Value record) const;
};

/// A pack type as it travels, and as the name of a push's event spells it: signed.
constexpr int toNumber(PackType type) {
    return static_cast<int>(type);
}

/// "0x0A112001".
std::string toHex(PackType type);

}  // namespace salient
