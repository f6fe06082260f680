/*
 * Turns the text of a message into a packet and back. Parsing reads only the header and keeps the
 * whole JSON as the body, from which readInto later fills the record that the caller chose.
 */
#include <utility>

#include "base/Error.h"
#include "common/Protocol/Codec.h"

namespace salient {
namespace {

struct Header {
    std::optional<PackType> _packtype;
    std::optional<std::int64_t> _packindex;
    std::optional<bool> refused;
    FIELDS(_packtype, _packindex, refused)
};

}  // namespace

std::optional<Packet> Packet::parse(std::string_view payload) {
    std::optional<base::Json> json = base::Json::tryParse(payload);
    Header header;
    // A set result of fromJson is a problem, not a success.
    if (!json || fromJson(*json, header) || !header._packtype || !header._packindex) return std::nullopt;
    // The index arrives as 64 bits, and one that does not fit an int rejects the packet instead of
    // being cut.
    if (!std::in_range<int>(*header._packindex)) return std::nullopt;
    return Packet{*header._packtype, static_cast<int>(*header._packindex), header.refused == true, std::move(*json)};
}

std::string Packet::dump() const {
    // The flag is written only when true; otherwise the empty optional drops out.
    base::Json json = toJson(Header{type, index, refused ? std::optional(true) : std::nullopt});
    for (const auto& [name, member] : body.members()) json.set(name, member);
    return json.dump();
}

bool Packet::readInto(reflect::Value record) const {
    const Problem problem = reflect::fromJson(body, record);
    if (problem) base::report("dropped a record of type {}: {}", toHex(type), *problem);
    return !problem;
}

std::string toHex(PackType type) {
    return fmt::format("0x{:08X}", static_cast<std::uint32_t>(type));
}

}  // namespace salient
