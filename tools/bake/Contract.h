#pragma once

#include <fmt/format.h>

#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "engine/UI/WidgetPlan.h"
#include "tools/bake/Bakery.h"
#include "tools/bake/skeleton/Check.h"

namespace bake {

class Content;

/// Texts taken from the content, to be reshaped and then checked. Each remembers where it came from.
class Values {
public:
    struct Value {
        std::string text;
        std::string origin;  ///< The "Table.column" that holds it, or who names it.
        std::string cell;    ///< The whole text there.
    };

    Values(Content& content, std::vector<Value> values);

    /// Each value's entries; empty ones are dropped.
    Values split(char separator) const;
    /// One field, counted from 0, of each value. A value with too few is a fault.
    Values field(char separator, std::size_t index) const;
    /// Only the values that begin with `prefix`, such as the award entries of one type.
    Values startingWith(std::string_view prefix) const;
    /// Without the values that mean "none".
    Values except(std::string_view none) const;
    /// Each value put in place of the "{}" of `pattern`.
    Values as(std::string_view pattern) const;

    /// Complains of each value that does not fit the regular expression, and leaves it out.
    Values shapedLike(const std::string& pattern, std::string_view complaint) const;

    /// Each value occurs in the column "Table.column", or in one of several.
    const Values& areIn(std::string_view column) const;
    const Values& areIn(std::initializer_list<std::string_view> columns) const;
    const Values& areUnique() const;
    /// Each value names an image, or a baked file of any kind. A leading "res/" is ignored.
    const Values& areImages() const;
    const Values& areFiles() const;

    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    Content* content_;
    std::vector<Value> values_;
};

/// All the content, as a contract sees it. Checks do not stop at a fault, so that one run lists them all.
class Content {
public:
    using Contract = void (*)(Content&);

    explicit Content(const Bakery& bakery) : bakery_(bakery) {}

    /// The cells of "Table.column" that are not empty.
    Values column(std::string_view name);
    /// The cells of a query's first column that are not empty.
    Values select(std::string_view query);
    /// Names that the code itself asks for.
    Values names(std::initializer_list<std::string_view> names);
    /// Every row that the query finds is a fault, described by its cells and `complaint`.
    void never(std::string_view query, std::string_view complaint);

    template <class... Args>
    void expect(bool condition, fmt::format_string<const Args&...> format, const Args&... args) {
        if (!condition) faults_.push_back(fmt::format(format, args...));
    }
    /// Adds a fault with the file and line that the value is from.
    void blame(const Values::Value& value, std::string_view complaint);
    /// The same for an error that came of a layout.
    void blameLayout(const std::string& name, std::string_view error);

    /// These take a name as the client asks for it: a leading "res/" is ignored.
    bool hasImage(std::string_view name) const;
    bool hasFile(std::string_view name) const;
    std::string read(std::string_view name) const;
    /// The source file that a baked file was made from, below the content folder.
    const std::string& originOf(std::string_view name) const;

    /// Begins checks on a skeleton's animations and events.
    SkeletonCheck skeleton(std::string_view file) { return {*this, file}; }
    /// The widgets of every layout that is no error, by the name of its baked file.
    const std::map<std::string, engine::ui::WidgetPlan, std::less<>>& layouts() const { return layouts_; }
    /// The outline of every skeleton, by the name of its baked file.
    const std::map<std::string, base::Json, std::less<>>& skeletons();

    const Sources& sources() const { return bakery_.sources(); }
    const Database& templates() const { return bakery_.templates(); }

    /// Runs every contract.
    void checkContracts();
    const std::vector<std::string>& faults() const { return faults_; }

    /// Used by `CONTRACT`.
    static bool addContract(std::string_view name, Contract contract);

private:
    void planLayouts();

    const Bakery& bakery_;
    std::vector<std::string> faults_;
    std::map<std::string, engine::ui::WidgetPlan, std::less<>> layouts_;
    std::map<std::string, base::Json, std::less<>> skeletons_;
};

}  // namespace bake

/// Defines a contract; its body sees `bake::Content& content`.
#define CONTRACT(name)                                                                             \
    static void contract##name(bake::Content& content);                                            \
    static const bool kContract##name##Added = bake::Content::addContract(#name, &contract##name); \
    static void contract##name(bake::Content& content)
