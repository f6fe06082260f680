// What the game writes to its log, for screens that show their findings nowhere else.

#include <algorithm>
#include <optional>

#include "base/Error.h"
#include "base/LogRecord.h"
#include "tools/drive/Command.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

// Empty until the first `listen`; `logged` and `unlogged` fail while it is.
std::optional<base::LogRecord> record;
/// The lines up to the last one that `logged` has found.
std::ptrdiff_t passed = 0;

std::vector<std::string> recordedLines() {
    base::require(record, "say `listen` first");
    return record->lines();
}

// A new record makes the old position meaningless, so `passed` goes back to 0 with it; otherwise
// `passLine` could start its search beyond the end of the new lines.
const Command listen{"listen", "", [](Driver&, const Args&) {
                         record.reset();
                         record.emplace();
                         passed = 0;
                     }};

// Searches from `passed` on, and moves it just behind a match: a hit at index 4 sets it to 5. Two
// `logged` with the same pattern therefore need two such lines. A miss leaves it alone, so
// `logged` can call this repeatedly while it waits.
bool passLine(const std::string& pattern) {
    const std::vector<std::string> lines = recordedLines();
    const auto fits = [&](const std::string& line) { return matches(pattern, line); };
    const auto found = std::find_if(lines.begin() + passed, lines.end(), fits);
    if (found == lines.end()) return false;
    passed = found - lines.begin() + 1;
    return true;
}

const Command logged{"logged", "LINE-PATTERN [SECONDS]", [](Driver& driver, const Args& args) {
                         driver.waitUntil([&] { return passLine(args.text(0)); },
                                          fmt::format("the log line \"{}\"", args.text(0)),
                                          args.numberOr(1, Driver::kPatience));
                     }};

// Looks once, without waiting, at all lines since `listen`, including those that `logged` has
// passed.
const Command unlogged{"unlogged", "LINE-PATTERN", [](Driver&, const Args& args) {
                           for (const std::string& line : recordedLines()) {
                               base::require(!matches(args.text(0), line), "the log says \"{}\"", line);
                           }
                       }};

}  // namespace
}  // namespace drive
