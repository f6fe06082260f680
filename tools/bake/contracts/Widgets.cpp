// A layout has the widgets that the code looks for in it.

#include "tools/bake/WidgetUses.h"

#include <algorithm>
#include <regex>
#include <set>

#include "tools/bake/Contract.h"
#include "tools/bake/Text.h"

namespace {

using engine::ui::WidgetPlan;
using Names = std::set<std::string>;

// What one source does with widgets: `opens` holds patterns of layouts, `finds` holds paths of
// widget names, and `names` holds patterns that are accepted even if no opened layout has them.
struct Uses {
    Names opens;
    Names finds;
    Names names;
};

// Reads lines of the form SOURCE KIND VALUE: "Shop finds panel/title" puts the path among the
// finds of Shop. A line without exactly three words is skipped, and a kind other than "opens" or
// "finds" counts as a name.
std::map<std::string, Uses> usesBySource() {
    std::map<std::string, Uses> all;
    for (const std::string& line : bake::split(bake::kWidgetUses, '\n')) {
        const std::vector<std::string> words = bake::split(line, ' ');
        if (words.size() != 3) continue;
        Uses& uses = all[words[0]];
        (words[1] == "opens" ? uses.opens : words[1] == "finds" ? uses.finds : uses.names).insert(words[2]);
    }
    return all;
}

/// A name in which "{}" or "{:02}" stands for anything.
class Pattern {
public:
    // "star_{}" becomes "star_.*", which "star_3" fits. Text without a brace gets no regex and
    // must be equal.
    explicit Pattern(std::string text) : text_(std::move(text)) {
        if (text_.find('{') != text_.npos) regex_ = std::regex_replace(text_, std::regex(R"(\{[^}]*\})"), ".*");
    }

    bool fits(const std::string& name) const { return regex_ ? std::regex_match(name, *regex_) : name == text_; }

private:
    std::string text_;
    std::optional<std::regex> regex_;
};

void collectNames(const WidgetPlan& widget, Names& names) {
    names.insert(widget.name);
    for (const WidgetPlan& child : widget.children) collectNames(child, names);
}

}  // namespace

CONTRACT(Widgets) {
    std::map<std::string, Names> widgets;
    for (const auto& [file, root] : content.layouts()) collectNames(root, widgets[file]);
    // Such a layout exists but yielded no widgets to compare with.
    const auto isError = [&](const std::string& layout) {
        return content.hasFile(layout) && content.originOf(layout).starts_with("layouts/") && !widgets.contains(layout);
    };

    for (const auto& [source, uses] : usesBySource()) {
        Names known;
        std::vector<std::string> opened;
        for (const std::string& layout : uses.opens) {
            const Pattern pattern(layout);
            for (const auto& [file, names] : widgets) {
                if (!pattern.fits(file)) continue;
                opened.push_back(file);
                known.insert(names.begin(), names.end());
            }
        }
        // With a layout missing from the known names, widgets that do exist would be reported as
        // absent, so the source is passed over.
        if (opened.empty() || std::ranges::any_of(uses.opens, isError)) continue;
        const auto isKnown = [&](const std::string& name) {
            return known.contains(name) ||
                   std::ranges::any_of(uses.names, [&](const auto& given) { return Pattern(given).fits(name); });
        };
        // Each step of a path is looked up by itself: for "panel/title" both names must be known,
        // but not that one lies inside the other.
        for (const std::string& path : uses.finds) {
            content.expect(std::ranges::all_of(bake::split(path, '/'), isKnown),
                           "layouts/{0}: there is no widget \"{1}\", which {2}.cpp looks for. Where it looks in a node "
                           "that it is given, it says so: find(/*given*/ \"{1}\")",
                           fmt::to_string(fmt::join(opened, " or layouts/")), path, source);
        }
    }
}
