/*
 * Writes each layout under its own name and gathers the files under styles/ into a single
 * styles.json. Parsing also serves as a check on layouts, whose text is written just as it was
 * read.
 */
#include <map>

#include "base/Json.h"
#include "tools/bake/Bakery.h"
#include "tools/bake/Work.h"

using base::Json;

STEP(Layouts) {
    Json styles = Json::object();
    std::map<std::string, std::string> styleOrigins;
    for (const bake::Source& source : bakery.sources().list("layouts", ".json")) {
        std::string text = source.read();
        const Json layout = Json::parse(text, source.origin);
        base::require(layout.isObject(), "{}: expected an object", source.origin);
        if (!source.name.starts_with("styles/")) {
            bakery.write(source.name, std::move(text), source.origin);
            continue;
        }
        for (const auto& [name, keys] : layout.members()) {
            const auto [first, isNew] = styleOrigins.emplace(name, source.origin);
            // Style names share one namespace across files, so a repeat fails and names both
            // places instead of one style replacing the other.
            base::require(isNew, "{}: the style {} is already defined in {}", source.origin, name, first->second);
            styles.set(name, keys);
        }
    }
    bakery.write("styles.json", styles.dump(), "layouts/styles");
}
