/*
 * Collects the files that the steps plan and makes those that are missing or whose recipe has
 * changed. Steps register themselves before a Bakery exists; its constructor runs them, and they
 * fill the outputs and the origins through write, make and addFrame. Nothing is written until
 * update compares the digest of each output with the ledger in the target folder. The ledger is
 * saved before the work and again after it, so that an interrupted run is noticed.
 */
#include "tools/bake/Bakery.h"

#include <algorithm>

#include "base/File.h"
#include "tools/bake/Text.h"
#include "tools/bake/Work.h"

namespace bake {
namespace {

namespace fs = std::filesystem;

/// Raise this when the same recipe starts to give a different file, so that everything is made again.
constexpr int kMakerVersion = 1;

/// The digest of each file that the last run left, by name. Stored as a line for each: digest, tab, name.
using Ledger = std::map<std::string, std::string, std::less<>>;
constexpr std::string_view kLedgerName = ".ledger";

// A missing ledger reads as an empty one, so everything is made. Lines without a tab, such as the
// empty one after the last line break, are skipped.
Ledger readLedger(const fs::path& folder) {
    Ledger ledger;
    for (const std::string& line : split(base::readFile(folder / kLedgerName).value_or(""), '\n')) {
        if (const auto tab = line.find('\t'); tab != line.npos) ledger[line.substr(tab + 1)] = line.substr(0, tab);
    }
    return ledger;
}

void writeLedger(const fs::path& folder, const Ledger& ledger) {
    std::string text;
    for (const auto& [name, digest] : ledger) text += fmt::format("{}\t{}\n", digest, name);
    base::writeFile(folder / kLedgerName, text);
}

// The list lives inside a function because addStep runs while static variables of other files are
// initialised, in an order that is not fixed. This way it exists at the first call.
std::vector<Bakery::Step>& steps() {
    static std::vector<Bakery::Step> all;
    return all;
}

}  // namespace

Bakery::Bakery(const fs::path& contentFolder) : sources_(contentFolder), templates_(sources_) {
    for (const Step step : steps()) step(*this);
}

bool Bakery::addStep(Step step) {
    steps().push_back(step);
    return true;
}

// Files and images share one set of names, so an image cannot take the name of a file either. Any
// ".." is refused, even within a name such as a..b.
void Bakery::claim(const std::string& name, const std::string& origin) {
    base::require(!name.empty() && !name.starts_with('/') && !name.starts_with("res/") && name.find("..") == name.npos,
                  "{}: \"{}\" is not a plain path below res/", origin, name);
    const auto [first, isNew] = origins_.emplace(name, origin);
    base::require(isNew, "{}: {} is already defined in {}", origin, name, first->second);
}

void Bakery::write(const std::string& name, std::string content, const std::string& origin) {
    // The maker must be copyable to fit std::function. Sharing the text spares a copy of it with
    // each copy of the maker.
    const auto shared = std::make_shared<const std::string>(std::move(content));
    make(name, *shared, origin, [shared] { return *shared; });
}

void Bakery::make(const std::string& name, std::string_view recipe, const std::string& origin, Maker maker) {
    claim(name, origin);
    // The version is part of the digest, so raising it makes each recorded digest differ.
    outputs_[name] = {fmt::format("{}-{}", kMakerVersion, digest(recipe)), std::move(maker)};
}

void Bakery::addFrame(const std::string& name, const std::string& origin) {
    claim(name, origin);
}

bool Bakery::hasFile(std::string_view name) const {
    return outputs_.contains(name);
}

bool Bakery::hasFrame(std::string_view name) const {
    // origins_ holds both kinds of names, so an image is a name with an origin but no output.
    return origins_.contains(name) && !hasFile(name);
}

std::string Bakery::read(std::string_view name) const {
    const auto found = outputs_.find(name);
    base::require(found != outputs_.end(), "there is no file {}", name);
    // Runs the maker on each call; nothing is kept, so reading a slow file twice costs twice.
    return found->second.maker();
}

const std::string& Bakery::originOf(std::string_view name) const {
    const auto found = origins_.find(name);
    base::require(found != origins_.end(), "there is no {}", name);
    return found->second;
}

int Bakery::update(const fs::path& folder) const {
    Ledger ledger = readLedger(folder);
    std::erase_if(ledger, [&](const auto& entry) {
        if (hasFile(entry.first)) return false;
        // Removing a file that is already gone is not an error.
        fs::remove(folder / entry.first);
        return true;
    });

    std::vector<std::string> due;
    for (const auto& [name, output] : outputs_) {
        // A new name gets an empty digest here, which never equals a planned one, so the file is
        // due.
        std::string& recorded = ledger[name];
        if (recorded == output.digest && fs::exists(folder / name)) continue;
        recorded.clear();
        due.push_back(name);
    }
    // Should this run be killed or fail, the next one trusts none of the files that it set out to make.
    writeLedger(folder, ledger);

    inParallel(due.size(), [&](std::size_t index) {
        base::writeFile(folder / due[index], within(due[index], [&] { return read(due[index]); }));
    });
    // Digests are recorded only after all the work is done. If any file fails, all that were due
    // stay blank and are made again next time.
    for (const std::string& name : due) ledger[name] = outputs_.at(name).digest;
    writeLedger(folder, ledger);
    return static_cast<int>(due.size());
}

// An empty ledger counts as not intact, as in a folder that was never baked. Only the presence of
// the files is checked, not their content.
bool Bakery::isIntact(const fs::path& folder) {
    const Ledger ledger = readLedger(folder);
    return !ledger.empty() &&
           std::ranges::all_of(ledger, [&](const auto& entry) { return fs::exists(folder / entry.first); });
}

}  // namespace bake
