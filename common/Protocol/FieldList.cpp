// The encoding of requests: one flat list of typed field records.

#include <limits>

#include "base/Error.h"
#include "common/Protocol/Codec.h"
#include "common/Protocol/Scalars.h"

namespace salient {
namespace reflect {
namespace {

using base::Json;

constexpr std::string_view kNetpack_Type = "type";
constexpr std::string_view kNetpack_Value = "value";

// Writing and reading both take the type name from here, so the two directions agree. Text and ids
// share "string", so the name alone does not tell them apart. Lists, records and optionals have no
// name and must be unfolded by the caller first.
std::string_view typeText(Kind kind) {
    switch (kind) {
        case Kind::Bool: return "bool";
        case Kind::Byte: return "byte";
        case Kind::Short: return "short";
        case Kind::Int: return "int";
        case Kind::Long: return "long";
        case Kind::Float: return "float";
        case Kind::Double: return "double";
        case Kind::Text:
        case Kind::Id: return "string";
        default: base::fail("a request holds only scalars, records and lists of them");
    }
}

// A null value leaves out the "value" member but keeps the record, so later fields stay in their
// places.
void appendScalar(Json& list, Kind kind, Json value) {
    Json& record = list.push(Json::object());
    record.set(kNetpack_Type, typeText(kind));
    if (!value.isNull()) record.set(kNetpack_Value, std::move(value));
}

void append(Json& list, Value value);

void appendAll(Json& list, const std::vector<Value>& values) {
    for (const Value value : values) append(list, value);
}

void appendOptional(Json& list, Value optional) {
    const std::vector<Value> parts = optional.parts();
    const Kind kind = optional.shape->element->kind;
    if (!parts.empty()) return append(list, parts.front());
    // An unset record is a single byte 0, in the place where a present one has a byte 1 ahead of
    // its fields.
    if (kind == Kind::Record) return appendScalar(list, Kind::Byte, 0);
    appendScalar(list, kind, {});
}

void appendArray(Json& list, Value array) {
    const std::vector<Value> elements = array.parts();
    // The count travels as a signed short, so 32767 elements are the limit.
    base::require(elements.size() <= std::numeric_limits<std::int16_t>::max(), "a list of {} is too long to send",
                  elements.size());
    // A list of the ints 7 and 9 becomes three records: short 2, int 7, int 9.
    appendScalar(list, Kind::Short, elements.size());
    appendAll(list, elements);
}

void append(Json& list, Value value) {
    switch (value.kind()) {
        case Kind::Optional: return appendOptional(list, value);
        case Kind::List: return appendArray(list, value);
        case Kind::Record: appendScalar(list, Kind::Byte, 1); return appendAll(list, value.parts());
        default: return appendScalar(list, value.kind(), writeScalar(value));
    }
}

/// Walks a typed field list from its start.
class ListReader {
public:
    explicit ListReader(const Json& list) : list_(list) {}

    std::optional<PackHeader> readHeader() {
        std::optional<PackType> type;
        std::optional<int> index;
        // An unset value reads successfully but leaves the optional empty, so both must also be
        // checked for content.
        if (!read(valueOf(type)) || !read(valueOf(index)) || !type || !index) return std::nullopt;
        return PackHeader{*type, *index};
    }

    // Fields are matched by order alone. A failure stops at once and leaves the record partly
    // filled.
    bool readFields(Value record) {
        for (const Value field : record.parts()) {
            if (!read(field)) return false;
        }
        return true;
    }

    std::size_t position() const { return position_; }

private:
    bool read(Value value) {
        const bool isOptional = value.kind() == Kind::Optional;
        const Kind kind = isOptional ? value.shape->element->kind : value.kind();
        if (kind == Kind::List) return readArray(value);
        if (kind == Kind::Record) {
            Byte isPresent = 0;
            // The marker starts at 0, so one sent without a value counts as absent, and none of
            // the record's fields are then expected.
            return read(valueOf(isPresent)) && (!isPresent || readFields(isOptional ? value.add() : value));
        }
        const Json* scalar = next(kind);
        // An unset scalar consumes its record but leaves the target untouched: an optional gets no
        // content and a plain member keeps its default.
        return scalar && (scalar->isNull() || readScalar(*scalar, isOptional ? value.add() : value));
    }

    bool readArray(Value array) {
        std::int16_t count = 0;
        // An unset count stays 0 and gives no elements. One larger than the list can supply fails
        // when the records run out.
        if (!read(valueOf(count)) || count < 0) return false;
        for (int i = 0; i < count; ++i) {
            if (!read(array.add())) return false;
        }
        return true;
    }

    /// The value of the next record, which is null when unset; nullptr unless the record is of that kind.
    const Json* next(Kind kind) {
        if (!list_.isArray() || position_ == list_.size()) return nullptr;
        // The position moves on before the type is checked, so after a mismatch it is the
        // offending record's number, counted from 1.
        const Json& record = list_.at(position_++);
        const Json* type = record.find(kNetpack_Type);
        return type && type->isText() && type->text() == typeText(kind) ? &record[kNetpack_Value] : nullptr;
    }

    // Held by reference, so the list must outlive the reader.
    const Json& list_;
    std::size_t position_ = 0;
};

}  // namespace

Json toFieldList(PackHeader header, Value request) {
    Json list = Json::array();
    append(list, valueOf(header.type));
    append(list, valueOf(header.index));
    // The request's own fields follow the header directly, without the presence byte that a nested
    // record gets.
    appendAll(list, request.parts());
    return list;
}

Problem fromFieldList(const Json& list, Value request) {
    ListReader reader(list);
    // The header must be read first to move past its two records. The last test rejects surplus
    // records. If the first field has the wrong type, the message names record 3.
    if (reader.readHeader() && reader.readFields(request) && reader.position() == list.size()) return std::nullopt;
    return fmt::format("the field list goes wrong near record {}", reader.position());
}

}  // namespace reflect

std::optional<PackHeader> readHeader(const base::Json& list) {
    return reflect::ListReader(list).readHeader();
}

}  // namespace salient
