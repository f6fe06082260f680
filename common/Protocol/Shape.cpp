/*
 * Forwards the operations of a Value to the function pointers in its Shape, and builds a recursive
 * comparison on them. A record's shape can list parts but has no clear or add.
 */
#include "common/Protocol/Shape.h"

#include <algorithm>
#include <cstring>

#include "common/Protocol/Scalars.h"

namespace salient::reflect {

Kind Value::kind() const {
    return shape->kind;
}

std::vector<Value> Value::parts() const {
    std::vector<Value> parts;
    shape->listParts(address, parts);
    return parts;
}

void Value::clear() const {
    shape->clear(address);
}

Value Value::add(const void* key) const {
    return {shape->add(address, key), shape->element};
}

bool equal(Value a, Value b) {
    switch (a.kind()) {
        case Kind::Int: return std::memcmp(a.address, b.address, sizeof(int)) == 0;
        case Kind::Id: return a.as<Id>() == b.as<Id>();
        case Kind::Text: return a.as<std::string>() == b.as<std::string>();
        default: break;
    }
    // Parts are compared in order and number, so an empty optional differs from a filled one.
    return a.shape->listParts ? std::ranges::equal(a.parts(), b.parts(), equal) : writeScalar(a) == writeScalar(b);
}

std::string_view takeName(std::string_view& fieldNames) {
    const std::string_view name = fieldNames.substr(0, fieldNames.find(','));
    // After the last name the search gives npos, which min cuts to the full length, leaving an
    // empty view.
    fieldNames.remove_prefix(std::min(fieldNames.find_first_not_of(", ", name.size()), fieldNames.size()));
    return name;
}

}  // namespace salient::reflect
