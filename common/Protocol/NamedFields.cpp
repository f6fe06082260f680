// The encoding of replies, pushes and saves: objects with named members.

#include "base/Error.h"
#include "common/Protocol/Codec.h"
#include "common/Protocol/Scalars.h"

namespace salient::reflect {
namespace {

using base::Json;

// Names and parts are walked in step: takeName cuts the next name off the front of the view, so it
// has to run for a field that is then left out too. A field that turns into null, such as an empty
// optional, gets no member, and readRecord leaves a field without a member as it was.
Json writeRecord(Value record) {
    const std::vector<Value> fields = record.parts();
    std::vector<Json::Member> members;
    members.reserve(fields.size());
    std::string_view names = record.shape->fieldNames;
    for (const Value field : fields) {
        const std::string_view name = takeName(names);
        if (Json json = toJson(field); !json.isNull()) members.push_back({std::string(name), std::move(json)});
    }
    return Json::object(std::move(members));
}

Json writeList(Value list) {
    Json json = Json::array();
    for (const Value element : list.parts()) json.push(toJson(element));
    return json;
}

Json writeMap(Value map) {
    const std::vector<Value> parts = map.parts();
    std::vector<Json::Member> members;
    // The parts alternate between key and value, hence the step of two. Member names in JSON are
    // texts, so a key that is written as a number goes in as its dump: 7 becomes "7".
    for (std::size_t i = 0; i < parts.size(); i += 2) {
        const Json key = writeScalar(parts[i]);
        members.push_back({key.isText() ? key.text() : key.dump(), toJson(parts[i + 1])});
    }
    return Json::object(std::move(members));
}

/// The ways in which peers spell something that is not there.
bool isEmpty(const Json& json) {
    if (json.isText()) return json.text().empty();
    // Numbers and booleans never count as empty, so 0 stays a value.
    return (json.isNull() || json.isArray() || json.isObject()) && json.size() == 0;
}

/// Reads a value and, on the way back from a failure, collects the path to it.
class Reader {
public:
    bool read(const Json& json, Value value) {
        switch (value.kind()) {
            case Kind::Optional: return readOptional(json, value);
            case Kind::List: return readList(json, value);
            case Kind::Map: return readMap(json, value);
            case Kind::Record: return readRecord(json, value);
            // Null leaves a scalar at the value it had before, usually its default.
            default: return json.isNull() || readScalar(json, value);
        }
    }

    const std::string& path() const { return path_; }

private:
    bool readOptional(const Json& json, Value optional) {
        optional.clear();
        // A text or a list may be there and have nothing in it.
        const Kind kind = optional.shape->element->kind;
        // An empty text thus gives an optional text that is present and empty, but an optional
        // number that is absent. Likewise [] gives a present, empty list, while null gives none.
        const bool isThere = (kind == Kind::Text && json.isText()) || (kind == Kind::List && json.isArray());
        return (isEmpty(json) && !isThere) || read(json, optional.add());
    }

    bool readList(const Json& json, Value list) {
        list.clear();
        // Null, "" and {} pass as a list without elements; anything else that is no array is a
        // failure.
        if (!json.isArray()) return isEmpty(json);
        for (std::size_t i = 0; i < json.size(); ++i) {
            if (!read(json.items()[i], list.add())) return failAt(std::to_string(i));
        }
        return true;
    }

    bool readMap(const Json& json, Value map) {
        map.clear();
        if (!json.isObject()) return isEmpty(json);
        for (const auto& [key, element] : json.members()) {
            if (!readEntry(key, element, map)) return failAt(key);
        }
        return true;
    }

    bool readEntry(const std::string& name, const Json& element, Value map) {
        // The key is parsed from the member name first, so a name that does not fit its type adds
        // no entry. Only then is the element read straight into the place that add makes for it.
        const auto readUnder = [&](auto key) { return readScalar(name, valueOf(key)) && read(element, map.add(&key)); };
        switch (map.shape->key->kind) {
            case Kind::Int: return readUnder(0);
            case Kind::Id: return readUnder(Id{});
            case Kind::Text: return readUnder(std::string());
            default: base::fail("the key of a map is an int, an id or a text");
        }
    }

    bool readRecord(const Json& json, Value record) {
        // Unlike a list or a map, a record is not cleared: empty input keeps its fields as they
        // are.
        if (!json.isObject()) return isEmpty(json);
        std::string_view names = record.shape->fieldNames;
        for (const Value field : record.parts()) {
            const std::string_view name = takeName(names);
            const Json* member = json.find(name);
            // Members that the record does not name are never looked at, so a peer may send more
            // than is known here.
            if (member && !read(*member, field)) return failAt(name);
        }
        return true;
    }

    bool failAt(std::string_view step) {
        // Steps are put in front because the innermost failure reports first: "/title" grows to
        // "/3/title" and then to "/mails/3/title".
        path_ = fmt::format("/{}{}", step, path_);
        return false;
    }

    std::string path_;
};

}  // namespace

Json toJson(Value value) {
    switch (value.kind()) {
        case Kind::Bool: return value.as<bool>() ? 1 : 0;
        // Goes out as text, because a peer that keeps JSON numbers as doubles is exact only up to
        // 2^53.
        case Kind::Long: return std::to_string(value.as<std::int64_t>());
        case Kind::Optional: {
            const std::vector<Value> parts = value.parts();
            return parts.empty() ? Json() : toJson(parts.front());
        }
        case Kind::List: return writeList(value);
        case Kind::Map: return writeMap(value);
        case Kind::Record: return writeRecord(value);
        default: return writeScalar(value);
    }
}

Problem fromJson(const Json& json, Value value) {
    Reader reader;
    if (reader.read(json, value)) return std::nullopt;
    // What was read before the failure stays in the value, so the caller should not use it.
    return fmt::format("wrong shape at \"{}\"", reader.path());
}

}  // namespace salient::reflect
