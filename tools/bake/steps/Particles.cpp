/*
 * Converts particle effects from JSON to XML property lists, one file for each named effect. A
 * source file may hold several effects, and each must be an object whose members become the
 * entries of the list's dictionary.
 */
#include <pugixml.hpp>
#include <sstream>

#include "base/Error.h"
#include "base/Json.h"
#include "tools/bake/Bakery.h"

namespace {

// Writes one value as the next child of its parent, calling itself for the items of an array. In a
// property list a boolean is an empty element named true or false, and every number is written as
// a real, so 3 becomes <real>3</real>.
void appendValue(pugi::xml_node parent, const base::Json& value) {
    if (value.isArray()) {
        const auto array = parent.append_child("array");
        for (const base::Json& item : value.items()) appendValue(array, item);
    } else if (value.isBool()) {
        parent.append_child(value.boolean() ? "true" : "false");
    } else if (value.isNumber()) {
        parent.append_child("real").text() = value.dump().c_str();
    } else {
        parent.append_child("string").text() = value.text().c_str();
    }
}

std::string propertyList(const base::Json& settings) {
    pugi::xml_document document;
    auto list = document.append_child("plist");
    list.append_attribute("version") = "1.0";
    auto dictionary = list.append_child("dict");
    for (const auto& [key, value] : settings.members()) {
        // A dictionary pairs each key with the element that follows it, so the two must be
        // appended together and in this order.
        dictionary.append_child("key").text() = key.c_str();
        appendValue(dictionary, value);
    }
    std::ostringstream text;
    document.save(text);
    return text.str();
}

}  // namespace

STEP(Particles) {
    for (const bake::Source& file : bakery.sources().list("particles", ".json")) {
        const base::Json effects = base::Json::parse(file.read(), file.origin);
        for (const auto& [name, settings] : effects.members()) {
            base::require(settings.isObject(), "{}: {} is not an object of settings", file.origin, name);
            bakery.write("particle/" + name + ".plist", propertyList(settings), file.origin);
        }
    }
}
