// The probes' registry, and the script commands that check them.

#include "tools/drive/Probe.h"

#include <map>

#include "base/Error.h"
#include "common/Data/Tool.h"
#include "tools/drive/Driver.h"

namespace drive {
namespace {

// Built at its first use, because probes in other files may be constructed before this file's
// globals.
std::map<std::string, const Probe*, std::less<>>& probes() {
    static std::map<std::string, const Probe*, std::less<>> all;
    return all;
}

// The key is the whole word of the script, id included, so "item:1" and "item:2" are remembered
// separately. Remembering one again overwrites its value.
std::map<std::string, std::int64_t> remembered;

/// `wanted` is a number, or one after "<" or ">".
bool meets(std::int64_t value, std::string_view wanted) {
    const bool isBelow = wanted.starts_with('<');
    const bool isAbove = wanted.starts_with('>');
    // Skips the sign, if there is one: "<5" gives the bound 5, which 4 meets and 5 does not, while
    // a plain "5" asks for equality.
    const int bound = Args::split(wanted.substr(isBelow || isAbove ? 1 : 0)).integer(0);
    if (isBelow) return value < bound;
    return isAbove ? value > bound : value == bound;
}

/// Waits until a probe, less `origin`, is as wanted.
void await(Driver& driver, const std::string& name, std::int64_t origin, std::string_view wanted) {
    const auto isMet = [&] { return meets(Probe::read(name) - origin, wanted); };
    // The probe is read before the first step, so a value that already fits costs no frame.
    // Patience is counted in frames stepped, not by a clock.
    for (double waited = 0; !isMet(); waited += engine::Director::kFrameSeconds) {
        base::require(waited < Driver::kPatience, "{}{} is {}, not {}", origin ? "the change of " : "", name,
                      Probe::read(name) - origin, wanted);
        driver.step();
    }
}

const Command state{"state", "PROBE [<>]N",
                    [](Driver& driver, const Args& args) { await(driver, args.text(0), 0, args.text(1)); }};

const Command remember{"remember", "PROBE...", [](Driver&, const Args& args) {
                           for (std::size_t word = 0; word < args.size(); ++word)
                               remembered[args.text(word)] = Probe::read(args.text(word));
                       }};

// Compares the difference from the remembered value: with 10 remembered and 12 now, "2" and ">0"
// are both met. The remembered value stays, so later checks measure from the same origin.
const Command changed{"changed", "PROBE [<>]N", [](Driver& driver, const Args& args) {
                          const auto before = remembered.find(args.text(0));
                          base::require(before != remembered.end(), "{} has not been remembered", args.text(0));
                          await(driver, before->first, before->second, args.text(1));
                      }};

}  // namespace

Probe::Probe(std::string_view name, Reader reader) : reader(std::move(reader)) {
    // The registry keeps the address of the probe, which must therefore stay where it was
    // constructed.
    base::require(probes().emplace(name, this).second, "there are two probes named {}", name);
}

std::int64_t Probe::read(std::string_view nameAndId) {
    // "item:9119" splits into the probe "item" and the id 9119.
    const auto words = salient::Tool::stringSplit(nameAndId, ':');
    if (const auto found = probes().find(words[0]); found != probes().end()) {
        return found->second->reader(words.size() > 1 ? salient::Tool::toInt(words[1]) : 0);
    }
    std::string names;
    for (const auto& [name, probe] : probes()) names += " " + name;
    base::fail("there is no probe {}; there are:{}", words[0], names);
}

}  // namespace drive
