#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

namespace drive {

/// A number of the game's state that scripts can check with `state`, `remember` and `changed`. Defining one at
/// namespace scope registers it. A script names it "money" or, to give it an id, "item:9119".
///
///     const Probe item{"item", [](int id) { return PlayerInfo::getBagItemCountByID(id); }};
struct Probe {
    /// Gets the id, or 0 when the script gives none.
    using Reader = std::function<std::int64_t(int id)>;

    Probe(std::string_view name, Reader reader);
    Probe(const Probe&) = delete;

    /// Throws, listing the probes, if there is none of that name.
    static std::int64_t read(std::string_view nameAndId);

    Reader reader;
};

}  // namespace drive
