/*
 * Checks the baked content against rules, called contracts, and collects each breach as a line of
 * text. A contract asks Content for values from the template database, narrows or reshapes them
 * through Values, and ends with a check such as areIn or areImages. Each value carries its origin
 * and its original cell along, so that blame can still find the source line after the text has
 * been cut up. checkContracts plans the layouts first, then runs the contracts by name, and leaves
 * out repeated faults.
 */
#include "tools/bake/Contract.h"

#include <map>
#include <regex>
#include <set>

#include "base/Error.h"
#include "tools/bake/Text.h"
#include "tools/bake/skeleton/Compiler.h"

namespace bake {
namespace {

// The keys are views, so the name given to a contract must live as long as the program, as a
// literal does.
std::map<std::string_view, Content::Contract>& contracts() {
    static std::map<std::string_view, Content::Contract> all;
    return all;
}

// Content refers to "res/icon/x.png" where the bakery knows "icon/x.png". Names without the prefix
// pass unchanged.
std::string_view belowRes(std::string_view name) {
    constexpr std::string_view kPrefix = "res/";
    return name.starts_with(kPrefix) ? name.substr(kPrefix.size()) : name;
}

std::string intro(const std::string& line) {
    return line.empty() ? "" : line + ": ";
}

/// The line that an error about a layout speaks of. It quotes the names of the widgets on the way, and then the key.
std::size_t quotedLine(std::string_view layout, std::string_view error) {
    // For the error widget "p/q": a label has no key "fontsize", this finds "p", then "q" after
    // it, then "fontsize" after that. Searching onwards from the last find keeps a name that also
    // occurs in an earlier widget from being taken. Pieces that are not in the layout, such as the
    // words between the quotes, leave the place as it was.
    std::size_t place = 0;
    for (const std::string& quoted : split(error, '"')) {
        for (const std::string& name : split(quoted, '/')) {
            const std::size_t found = layout.find('"' + name + '"', place);
            if (found != layout.npos) place = found;
        }
    }
    return lineAt(layout, place);
}

}  // namespace

Values::Values(Content& content, std::vector<Value> values) : content_(&content), values_(std::move(values)) {}

// Turns one value into several, each with the origin and cell of the whole. Empty entries are
// dropped, so "a||b" gives two values and an empty text none.
Values Values::split(char separator) const {
    std::vector<Value> entries;
    for (const Value& value : values_) {
        for (std::string& entry : bake::split(value.text, separator)) {
            if (!entry.empty()) entries.push_back({std::move(entry), value.origin, value.cell});
        }
    }
    return {*content_, std::move(entries)};
}

// Counts from zero: field(',', 0) of "7,1" is "7". A value with too few fields is blamed and left
// out, so later checks do not complain about it again.
Values Values::field(char separator, std::size_t index) const {
    std::vector<Value> picked;
    for (const Value& value : values_) {
        const auto fields = bake::split(value.text, separator);
        if (index < fields.size()) {
            picked.push_back({fields[index], value.origin, value.cell});
        } else {
            content_->blame(value, "has too few fields");
        }
    }
    return {*content_, std::move(picked)};
}

Values Values::startingWith(std::string_view prefix) const {
    Values kept = *this;
    std::erase_if(kept.values_, [&](const Value& value) { return !value.text.starts_with(prefix); });
    return kept;
}

Values Values::except(std::string_view none) const {
    Values kept = *this;
    std::erase_if(kept.values_, [&](const Value& value) { return value.text == none; });
    return kept;
}

// Puts each text in place of {} in the pattern, so x becomes res/icon/x.png with
// "res/icon/{}.png". The cell stays as it was, because the source line is found by it.
Values Values::as(std::string_view pattern) const {
    Values shaped = *this;
    for (Value& value : shaped.values_) value.text = replaceAll(pattern, "{}", value.text);
    return shaped;
}

// The whole text must match, not just a part. Values that do not fit are blamed here and dropped,
// so what follows can rely on the shape.
Values Values::shapedLike(const std::string& pattern, std::string_view complaint) const {
    const std::regex shape(pattern);
    Values kept = *this;
    std::erase_if(kept.values_, [&](const Value& value) {
        const bool fits = std::regex_match(value.text, shape);
        if (!fits) content_->blame(value, complaint);
        return !fits;
    });
    return kept;
}

const Values& Values::areIn(std::string_view column) const {
    return areIn({column});
}

// A value passes if it occurs in at least one of the columns.
const Values& Values::areIn(std::initializer_list<std::string_view> columns) const {
    std::set<std::string> known;
    for (const std::string_view column : columns) {
        for (const Value& value : content_->column(column)) known.insert(value.text);
    }
    const std::string complaint = fmt::format("is not in {}", fmt::join(columns, " or "));
    for (const Value& value : values_) {
        if (!known.contains(value.text)) content_->blame(value, complaint);
    }
    return *this;
}

const Values& Values::areUnique() const {
    std::set<std::string_view> seen;
    // The first occurrence passes and each later one is blamed. The views stay valid because
    // values_ does not change during the loop.
    for (const Value& value : values_) {
        if (!seen.insert(value.text).second) content_->blame(value, "occurs more than once");
    }
    return *this;
}

const Values& Values::areImages() const {
    for (const Value& value : values_) {
        if (!content_->hasImage(value.text)) content_->blame(value, "is not among the images");
    }
    return *this;
}

const Values& Values::areFiles() const {
    for (const Value& value : values_) {
        if (!content_->hasFile(value.text)) content_->blame(value, "is not among the files");
    }
    return *this;
}

Values Content::column(std::string_view name) {
    // The table is the part before the dot: "Gift.awards" becomes SELECT Gift.awards FROM Gift.
    return select(fmt::format("SELECT {} FROM {}", name, name.substr(0, name.find('.'))));
}

Values Content::select(std::string_view query) {
    std::vector<Values::Value> values;
    const Database::Rows rows = templates().select(query);
    for (const Database::Row& row : rows) {
        // Empty cells count as no value, so no check complains about them.
        if (row.at(0).empty()) continue;
        // Where the rows name no source, the query itself serves as the origin, and the empty cell
        // tells blame not to look for a line.
        const bool isCell = !rows.source.empty();
        values.push_back({row[0], isCell ? rows.source : std::string(query), isCell ? row[0] : ""});
    }
    return {*this, std::move(values)};
}

Values Content::names(std::initializer_list<std::string_view> names) {
    std::vector<Values::Value> values;
    // These names come from no table, so they have no cell, and their faults carry no line.
    for (const std::string_view name : names) values.push_back({std::string(name), "the client", ""});
    return {*this, std::move(values)};
}

// Each row that the query returns is a fault. If the source of the rows is known, the first column
// is used to look up the line, so a query should begin with the column that identifies the row.
void Content::never(std::string_view query, std::string_view complaint) {
    const Database::Rows rows = templates().select(query);
    for (const Database::Row& row : rows) {
        const std::string line = rows.source.empty() ? "" : templates().originOf(rows.source, row[0], row[0]);
        faults_.push_back(fmt::format("{}({}) {}", intro(line), fmt::join(row, ", "), complaint));
    }
}

void Content::blame(const Values::Value& value, std::string_view complaint) {
    // Both the cell and the text are passed on, since the text may be only a piece of the cell, as
    // "7" is of "7,1".
    const std::string line = value.cell.empty() ? "" : templates().originOf(value.origin, value.cell, value.text);
    faults_.push_back(fmt::format("{}{}: \"{}\" {}", intro(line), value.origin, value.text, complaint));
}

void Content::blameLayout(const std::string& name, std::string_view error) {
    const std::string origin = "layouts/" + name;
    faults_.push_back(fmt::format("{}:{}: {}", origin, quotedLine(sources().read(origin), error), error));
}

bool Content::hasImage(std::string_view name) const {
    return bakery_.hasFrame(belowRes(name));
}

bool Content::hasFile(std::string_view name) const {
    return bakery_.hasFile(belowRes(name));
}

std::string Content::read(std::string_view name) const {
    return bakery_.read(belowRes(name));
}

const std::string& Content::originOf(std::string_view name) const {
    return bakery_.originOf(belowRes(name));
}

// Expanded at the first call and kept. The keys end in .json, unlike the names of the sources.
const std::map<std::string, base::Json, std::less<>>& Content::skeletons() {
    if (!skeletons_.empty()) return skeletons_;
    for (const SkeletonSource& source : SkeletonSources::of(sources()).expand()) {
        skeletons_[source.name + ".json"] = outlineSkeleton(source);
    }
    return skeletons_;
}

// Needs styles.json among the planned files; without it, read throws and no layout is planned. A
// faulty layout is only blamed, and the others are still planned.
void Content::planLayouts() {
    const base::Json styles = base::Json::parse(read("styles.json"), "layouts/styles");
    for (const Source& source : sources().list("layouts", ".json")) {
        if (source.name.starts_with("styles/")) continue;
        try {
            layouts_[source.name] = engine::ui::planLayout(base::Json::parse(source.read(), source.origin), styles);
        } catch (const base::Error& error) {
            blameLayout(source.name, error.what());
        }
    }
}

void Content::checkContracts() {
    // Comes before the contracts, so that they find the layouts already planned.
    planLayouts();
    for (const auto& [name, contract] : contracts()) {
        // Marks where the faults of this contract begin, so that only those get its name below.
        const std::size_t first = faults_.size();
        try {
            contract(*this);
        } catch (const base::Error& error) {
            // An error ends this contract only. It is listed as a fault and the next contract
            // still runs.
            faults_.emplace_back(error.what());
        }
        for (std::size_t index = first; index < faults_.size(); ++index) {
            faults_[index] = fmt::format("{} (contract {})", faults_[index], name);
        }
    }
    std::set<std::string> known;
    // Keeps the first of equal faults and their order. The contract's name is already part of the
    // text, so the same breach found by two contracts stays listed twice.
    std::erase_if(faults_, [&](const std::string& fault) { return !known.insert(fault).second; });
}

bool Content::addContract(std::string_view name, Contract contract) {
    // A second contract of the same name is an error, because emplace would otherwise drop it
    // without a word.
    base::require(contracts().emplace(name, contract).second, "there are two contracts named {}", name);
    return true;
}

}  // namespace bake
