/*
 * Turns skeleton definitions written in JSON into complete bodies with their parameters filled in.
 * Definitions from the files are gathered into one map before expansion starts, because a base may
 * sit in a file that is read later. Expansion merges a skeleton over its bases, makes one
 * parameter set for each member of its family, and substitutes that set into both the name and the
 * body.
 */
#include "tools/bake/skeleton/Sources.h"

#include <set>

#include "base/Error.h"

namespace bake {
namespace {

using base::Json;

// The skeleton being expanded is depth 0, so a chain of 16 passes and a seventeenth link fails. A
// circle of bases thus ends in an error instead of endless recursion.
constexpr int kDeepestInheritance = 16;

// A null removes the key, two objects merge member by member, and anything else, arrays included,
// replaces the old value whole. Laying {"a":null,"b":{"d":3}} over {"a":1,"b":{"c":2}} leaves
// {"b":{"c":2,"d":3}}.
void merge(Json& target, const Json& overlay) {
    for (const auto& [key, value] : overlay.members()) {
        if (value.isNull()) {
            target.erase(key);
        } else if (value.isObject() && target[key].isObject()) {
            Json merged = target[key];
            merge(merged, value);
            target.set(key, std::move(merged));
        } else {
            target.set(key, value);
        }
    }
}

const Json& parameter(const Json& parameters, std::string_view name) {
    const Json* value = parameters.find(name);
    base::require(value, "no value for ${{{}}}", name);
    return *value;
}

std::string substitute(std::string_view text, const Json& parameters) {
    std::string result;
    // Each round drops the text up to the closing brace, so inserted values are not searched for
    // further parameters.
    for (std::size_t open; (open = text.find("${")) != text.npos;) {
        const std::size_t close = text.find('}', open);
        base::require(close != text.npos, "unclosed parameter in \"{}\"", text);
        const Json& value = parameter(parameters, text.substr(open + 2, close - open - 2));
        result.append(text.substr(0, open)).append(value.isText() ? value.text() : value.dump());
        text.remove_prefix(close + 1);
    }
    return result.append(text);
}

Json substituteAll(const Json& value, const Json& parameters) {
    if (value.isText()) {
        const std::string_view text = value.text();
        // Text that is nothing but one parameter takes the value itself, so a number or an array
        // keeps its type. "${a}${b}" fails the test, as its first brace closes before the end, and
        // is joined as text.
        const bool isOneParameter = text.starts_with("${") && text.find('}') == text.size() - 1;
        return isOneParameter ? parameter(parameters, text.substr(2, text.size() - 3)) : substitute(text, parameters);
    }
    if (value.isArray()) {
        Json result = Json::array();
        for (const Json& item : value.items()) result.push(substituteAll(item, parameters));
        return result;
    }
    if (!value.isObject()) return value;
    Json result = Json::object();
    for (const auto& [key, member] : value.members()) {
        result.set(substitute(key, parameters), substituteAll(member, parameters));
    }
    return result;
}

/// The parameters of each member of a family; a skeleton without "each" is a family of one.
std::vector<Json> familyOf(const Json& each) {
    if (each.isArray()) return each.items();
    std::vector<Json> family{Json::object()};
    // Each name multiplies the family by its values: a of [1,2] and b of [3,4] make four members.
    // An empty list leaves no members, so nothing is baked.
    for (const auto& [name, values] : each.members()) {
        std::vector<Json> grown;
        for (const Json& member : family) {
            for (const Json& value : values.items()) grown.emplace_back(member).set(name, value);
        }
        family = std::move(grown);
    }
    return family;
}

}  // namespace

SkeletonSources SkeletonSources::of(const Sources& content) {
    SkeletonSources sources;
    for (const Source& file : content.list("skeletons", ".json")) {
        sources.add(file.origin, Json::parse(file.read(), file.origin));
    }
    return sources;
}

void SkeletonSources::add(const std::string& file, const Json& definitions) {
    base::require(definitions.isObject(), "{}: expected an object of skeletons", file);
    for (const auto& [name, body] : definitions.members()) {
        // An existing entry is left in place, which lets the error name the file that defined it
        // first.
        const auto [entry, isNew] = definitions_.try_emplace(name, SkeletonSource{name, file, body});
        base::require(isNew, "{}: skeleton {} is already defined in {}", file, name, entry->second.file);
    }
}

Json SkeletonSources::inherited(const std::string& name, int depth) const {
    const auto found = definitions_.find(name);
    base::require(found != definitions_.end(), "there is no skeleton {} to extend", name);
    base::require(depth < kDeepestInheritance, "{} extends itself", name);

    Json own = found->second.body;
    const Json bases = own["extends"].isText() ? Json::array({own["extends"]}) : own["extends"];
    // Neither key passes to heirs: bases are resolved here, and a family belongs only to the
    // skeleton that declares it. "params" does pass on, so a base can supply defaults.
    own.erase("extends");
    own.erase("each");
    Json result = Json::object();
    // Later bases override earlier ones, and the skeleton's own members, merged last, override
    // them all.
    for (const Json& baseName : bases.items()) merge(result, inherited(baseName.text(), depth + 1));
    merge(result, own);
    return result;
}

std::vector<SkeletonSource> SkeletonSources::expand() const {
    std::vector<SkeletonSource> skeletons;
    std::set<std::string> names;
    for (const auto& [name, definition] : definitions_) {
        // These can be extended but are not baked themselves.
        if (name.starts_with('@')) continue;
        try {
            Json body = inherited(name, 0);
            const Json shared = body["params"];
            body.erase("params");
            for (const Json& member : familyOf(definition.body["each"])) {
                Json parameters = shared;
                merge(parameters, member);
                // A parameter may itself be written in terms of the others.
                parameters = substituteAll(parameters, parameters);
                // Parameters were resolved in a single pass: label "x${n}" with n "2" is "x2" by
                // now, but a reference brought in by another parameter is still unresolved.
                skeletons.push_back({substitute(name, parameters), definition.file, substituteAll(body, parameters)});
                // A family whose name lacks a distinguishing parameter is caught here.
                base::require(names.insert(skeletons.back().name).second, "{} is made twice", skeletons.back().name);
            }
        } catch (const base::Error& error) {
            base::fail("{}: skeleton {}: {}", definition.file, name, error.what());
        }
    }
    return skeletons;
}

}  // namespace bake
