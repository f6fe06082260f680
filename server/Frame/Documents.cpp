/*
 * Keeps the state objects of one owner and moves them between the store and memory as JSON text. A
 * lookup goes through find first, and load fills in what is missing and remembers the text that
 * was read. Nothing reaches the store before save.
 */
#include "server/Frame/Documents.h"

#include <algorithm>

#include "base/Error.h"
#include "server/Frame/Store.h"

namespace salient::server {

void* Documents::find(std::string_view key, const std::type_info& type) const {
    const auto document = std::ranges::find(documents_, key, &Document::key);
    if (document == documents_.end()) return nullptr;
    // The caller casts the bare address to its own type, so a second type under the same key must
    // stop here.
    base::require(*document->type == type, "two kinds of state share the key \"{}\"", key);
    return document->value.address;
}

void Documents::load(std::string_view key, const std::type_info& type, std::shared_ptr<void> owned,
                     reflect::Value value) {
    std::optional<std::string> stored = store_.readDocument(owner_, key);
    if (stored) {
        const std::optional<base::Json> json = base::Json::tryParse(*stored);
        const Problem problem = json ? reflect::fromJson(*json, value) : "it is no JSON";
        if (problem) {
            const bool isRole = store_.zoneOf(owner_) != 0;  // A zone's documents are filed under its number.
            throw SaveError(kDamagedSave,
                            fmt::format("The \"{}\" of {} in the saved game is damaged: {}. It has "
                                        "been left as it is. Put a copy back in its place, or begin anew.",
                                        key, isRole ? fmt::format("player {}", owner_) : "all players", *problem));
        }
    }
    // Reached only when the stored text was readable, so save cannot overwrite a damaged document.
    // A growing vector moves these entries but not the states they point to.
    documents_.push_back({std::string(key), &type, std::move(owned), value, std::move(stored).value_or("")});
}

void Documents::save() {
    for (const Document& document : documents_) {
        const std::string text = reflect::toJson(document.value).dump();
        if (text != document.stored) store_.writeDocument(owner_, document.key, text);
    }
}

}  // namespace salient::server
