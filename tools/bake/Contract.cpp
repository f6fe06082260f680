#include "tools/bake/Contract.h"

#include <map>
#include <set>

#include "base/Error.h"
#include "tools/bake/Text.h"
#include "tools/bake/skeleton/Compiler.h"

namespace bake {
namespace {

std::map<std::string_view, Content::Contract>& contracts() {
    static std::map<std::string_view, Content::Contract> all;
    return all;
}

std::string_view belowRes(std::string_view name) {
    constexpr std::string_view kPrefix = "res/";
    return name.starts_with(kPrefix) ? name.substr(kPrefix.size()) : name;
}

}  // namespace

Values::Values(Content& content, std::vector<Value> values) : content_(&content), values_(std::move(values)) {}

Values Values::split(char separator) const {
    std::vector<Value> entries;
    for (const auto& [text, origin] : values_) {
        for (std::string& entry : bake::split(text, separator)) {
            if (!entry.empty()) entries.push_back({std::move(entry), origin});
        }
    }
    return {*content_, std::move(entries)};
}

Values Values::field(char separator, std::size_t index) const {
    std::vector<Value> picked;
    for (const auto& [text, origin] : values_) {
        const auto fields = bake::split(text, separator);
        content_->expect(index < fields.size(), "{}: \"{}\" has too few fields", origin, text);
        if (index < fields.size()) picked.push_back({fields[index], origin});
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

Values Values::as(std::string_view pattern) const {
    Values shaped = *this;
    for (Value& value : shaped.values_) value.text = replaceAll(pattern, "{}", value.text);
    return shaped;
}

const Values& Values::areIn(std::string_view column) const {
    return areIn({column});
}

const Values& Values::areIn(std::initializer_list<std::string_view> columns) const {
    std::set<std::string> known;
    for (const std::string_view column : columns) {
        for (const Value& value : content_->column(column)) known.insert(value.text);
    }
    const std::string where = fmt::format("{}", fmt::join(columns, " or "));
    for (const auto& [text, origin] : values_) {
        content_->expect(known.contains(text), "{}: \"{}\" is not in {}", origin, text, where);
    }
    return *this;
}

const Values& Values::areUnique() const {
    std::set<std::string_view> seen;
    for (const auto& [text, origin] : values_) {
        content_->expect(seen.insert(text).second, "{}: \"{}\" occurs more than once", origin, text);
    }
    return *this;
}

const Values& Values::areImages() const {
    for (const auto& [text, origin] : values_) {
        content_->expect(content_->hasImage(text), "{}: there is no image {}", origin, text);
    }
    return *this;
}

const Values& Values::areFiles() const {
    for (const auto& [text, origin] : values_) {
        content_->expect(content_->hasFile(text), "{}: there is no file {}", origin, text);
    }
    return *this;
}

Values Content::firstCells(std::string_view query, std::string_view origin) {
    std::vector<Values::Value> values;
    for (Database::Row& row : templates().select(query)) {
        if (!row.at(0).empty()) values.push_back({std::move(row[0]), std::string(origin)});
    }
    return {*this, std::move(values)};
}

Values Content::column(std::string_view name) {
    return firstCells(fmt::format("SELECT {} FROM {}", name, name.substr(0, name.find('.'))), name);
}

Values Content::select(std::string_view query) {
    return firstCells(query, query);
}

Values Content::names(std::initializer_list<std::string_view> names) {
    std::vector<Values::Value> values;
    for (const std::string_view name : names) values.push_back({std::string(name), "the client"});
    return {*this, std::move(values)};
}

void Content::never(std::string_view query, std::string_view complaint) {
    for (const Database::Row& row : templates().select(query)) {
        faults_.push_back(fmt::format("({}) {}", fmt::join(row, ", "), complaint));
    }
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

const std::map<std::string, base::Json, std::less<>>& Content::skeletons() {
    if (!skeletons_.empty()) return skeletons_;
    for (const SkeletonSource& source : SkeletonSources::of(sources()).expand()) {
        skeletons_[source.name + ".json"] = outlineSkeleton(source);
    }
    return skeletons_;
}

void Content::checkContracts() {
    for (const auto& [name, contract] : contracts()) {
        const std::size_t first = faults_.size();
        try {
            contract(*this);
        } catch (const base::Error& error) {
            faults_.emplace_back(error.what());
        }
        for (std::size_t index = first; index < faults_.size(); ++index) {
            faults_[index] = fmt::format("contract {}: {}", name, faults_[index]);
        }
    }
    faults_.erase(std::unique(faults_.begin(), faults_.end()), faults_.end());
}

bool Content::addContract(std::string_view name, Contract contract) {
    base::require(contracts().emplace(name, contract).second, "there are two contracts named {}", name);
    return true;
}

}  // namespace bake
