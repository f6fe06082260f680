/*
 * Turns the parsed JSON of a layout into a tree of plans, with styles merged and repeats written
 * out. Each widget passes through `addWidget`, which checks its kind, and then `plan`, once or
 * once for each copy; `plan` checks the keys, merges them and calls `addWidget` for the children.
 * One `Planner` serves one layout: it carries the path that errors report and a count of merges
 * that bounds the whole work. Errors travel as exceptions to `planLayout`, which puts the path in
 * front.
 */
#include "engine/UI/WidgetPlan.h"

#include <algorithm>
#include <map>
#include <optional>

#include "engine/Files/Measure.h"
#include "engine/UI/LayoutKeys.h"

namespace engine::ui {

using base::Json;

namespace {

constexpr int kMaxStyleDepth = 16;
constexpr int kMaxDepth = 32;
constexpr int kMaxCopies = 1000;
/// Repeats and styles multiply, so that a few lines could otherwise stand for millions of widgets.
constexpr int kMaxMerges = 20000;

// Lists of keys, each with a space on both sides.
constexpr std::string_view kCommonKeys =
    " at size anchor tag z visible scale rotation opacity tint cascade style children ";
constexpr std::string_view kRepeatKeys = " repeat each step columns start ";
const std::map<std::string_view, std::string_view> kKindKeys{
    {"node", ""},
    {"panel", " touch src fill clip "},
    {"image", " touch src "},
    {"sprite", " src "},
    {"button", " touch src pressed disabled bright text font fontSize color outline shadow textOffset "},
    {"label", " text font fontSize color outline shadow width fit align "},
    {"bitmap", " text font "},
    {"digits", " text src cell first "},
    {"bar", " touch src percent from "},
    {"check", " touch src mark checked "},
    {"field", " touch text font fontSize color outline shadow hint hintColor maxLength password multiline align "},
    {"scroll", " touch src fill clip direction bounce inner "},
    {"list", " touch src fill clip direction bounce gap "},
    {"pages", " touch src fill clip "},
    {"skeleton", " src play "},
};

// The spaces make it match whole keys: "text" is found as " text ", but not within " textOffset ".
bool isAmong(std::string_view key, std::string_view keys) {
    return keys.find(fmt::format(" {} ", key)) != std::string_view::npos;
}

bool isKeyOf(std::string_view key, std::string_view kind) {
    return isAmong(key, kCommonKeys) || isAmong(key, kKindKeys.at(kind));
}

// Without a number the mark stays as it is. With number 3, "slot{i}" becomes "slot3"; the search
// resumes at the digits, which cannot form a new mark.
std::string numbered(std::string text, std::optional<int> number) {
    constexpr std::string_view kMark = "{i}";
    if (!number) return text;
    for (auto at = text.find(kMark); at != std::string::npos; at = text.find(kMark, at)) {
        text.replace(at, kMark.size(), std::to_string(*number));
    }
    return text;
}

class Planner {
public:
    Planner(const Json& ownStyles, const Json& sharedStyles) : ownStyles_(ownStyles), sharedStyles_(sharedStyles) {}

    /// The widget being worked on; after an error, the faulty one.
    const std::string& path() const { return path_; }

    /// Appends what `widget` stands for to `parent`'s children: one plan, or one for each copy.
    void addWidget(WidgetPlan& parent, const Json& widget, std::optional<int> number, int depth) {
        // Until the kind is known the child has no name to report, so errors up to there name the
        // parent.
        path_ = parent.path;
        base::require(depth < kMaxDepth, "widgets are nested too deep");
        base::require(!widget.members().empty(), "a child is empty");
        const auto& [kind, name] = widget.members().front();
        base::require(kKindKeys.contains(kind), "a child's first key, \"{}\", is no kind of widget", kind);
        path_ = pathBelow(parent, kind, name.text());

        // Copies do not get `number`: within a nested repeat, {i} counts the inner copies, not the
        // outer ones.
        if (widget.contains("repeat") || widget.contains("each")) return addCopies(parent, widget, depth);
        parent.children.push_back(plan(parent, widget, Json(), number, depth));
    }

private:
    /// What styles and a widget's own keys add up to.
    struct Merged {
        Json keys = Json::object();
        // Point into the layout, the styles or the copy's entry, which must stay in place until
        // `plan` has gone through them. Children from several sources add up, while a key set
        // twice keeps the last value.
        std::vector<const Json*> children;
    };

    static std::string pathBelow(const WidgetPlan& parent, std::string_view kind, std::string_view name) {
        return fmt::format("{}{}{}", parent.path, parent.path.empty() ? "" : "/", name.empty() ? kind : name);
    }

    void addCopies(WidgetPlan& parent, const Json& widget, int depth) {
        const std::vector<Json>& entries = widget["each"].items();
        // An explicit "repeat" beats the number of entries. With 5 and three entries, the last two
        // copies get a null entry; with 2, the third entry goes unused.
        const auto count = widget["repeat"].integerOr(std::ssize(entries));
        const auto columns = widget["columns"].integerOr(0);
        const std::int64_t start = wholeNumberOf(widget["start"].integerOr(1));
        const Json& step = widget["step"];
        base::require(count >= 0 && count <= kMaxCopies && columns >= 0, "\"repeat\" or \"columns\" is out of range");

        for (int index = 0; index < count; ++index) {
            Json entry = index < std::ssize(entries) ? entries[index] : Json();
            if (entry.isText()) entry = Json::object({{"text", entry}});
            WidgetPlan copy = plan(parent, widget, entry, static_cast<int>(start + index), depth);
            // The copies would share one tag, so it is counted up: 10 gives 10, 11, 12. The index
            // is added, not the number, so "start" has no influence.
            if (copy.keys.contains("tag") && !entry.contains("tag")) {
                copy.keys.set("tag", std::int64_t{wholeNumberOf(copy.keys["tag"])} + index);
            }
            if (!step.isNull() && !entry.contains("at")) {
                // With 3 columns, index 4 lies one step across and one along. Without columns both
                // factors are the index, so the copies follow one line.
                const auto across = columns > 0 ? index % columns : index;
                const auto along = columns > 0 ? index / columns : index;
                copy.shiftX = files::measure(step.at(0).number()) * static_cast<float>(across);
                copy.shiftY = files::measure(step.at(1).number()) * static_cast<float>(along);
            }
            parent.children.push_back(std::move(copy));
        }
    }

    WidgetPlan plan(const WidgetPlan& parent, const Json& widget, const Json& entry, std::optional<int> number,
                    int depth) {
        WidgetPlan result;
        result.kind = widget.members().front().key;
        result.name = numbered(entry["name"].textOr(widget[result.kind].text()), number);
        // Set again, since only now {i} is replaced and an error can tell which copy is at fault.
        result.path = path_ = pathBelow(parent, result.kind, result.name);

        for (const auto& [key, value] : widget.members()) {
            const bool known = key == result.kind || isAmong(key, kRepeatKeys) || (key == "styles" && depth == 0);
            base::require(known || isKeyOf(key, result.kind), "a {} has no key \"{}\"", result.kind, key);
        }
        for (const auto& [key, value] : entry.members()) {
            base::require(key == "name" || isKeyOf(key, result.kind), "a {} has no key \"{}\"", result.kind, key);
        }

        Merged merged;
        // Later merges win: the style named like the kind, if there is one, then the styles the
        // widget names, its own keys, the entry's styles, and last the entry's keys.
        if (findStyle(result.kind)) mergeStyle(merged, result.kind, 0);
        merge(merged, widget, 0);
        merge(merged, entry, 0);

        result.keys = Json::object();
        // Only a text directly under its key is numbered here, not one inside a list. Children
        // receive the number through `addWidget`.
        for (const auto& [key, value] : merged.keys.members()) {
            result.keys.set(key, value.isText() ? Json(numbered(value.text(), number)) : value);
        }
        for (const Json* child : merged.children) addWidget(result, *child, number, depth + 1);
        return result;
    }

    const Json* findStyle(std::string_view name) const {
        const Json* own = ownStyles_.find(name);
        return own ? own : sharedStyles_.find(name);
    }

    void mergeStyle(Merged& merged, std::string_view name, int depth) {
        const Json* style = findStyle(name);
        base::require(style, "there is no style \"{}\"", name);
        // Styles may name styles. One that comes back to itself runs into this limit instead of
        // recursing without end.
        base::require(depth < kMaxStyleDepth, "style \"{}\" includes itself", name);
        // A style serves several kinds, so it may hold keys that this one does not use.
        for (const Json::Member& member : style->members()) {
            const auto hasKey = [&](const auto& kind) { return isKeyOf(member.key, kind.first); };
            base::require(std::ranges::any_of(kKindKeys, hasKey), "style \"{}\" has the unknown key \"{}\"", name,
                          member.key);
        }
        merge(merged, *style, depth + 1);
    }

    void merge(Merged& merged, const Json& keys, int depth) {
        // Counts over the whole layout. A widget costs at least two merges, for its own keys and
        // its entry, even a null one, so 20000 allow no more than 10000 widgets.
        base::require(++merges_ <= kMaxMerges, "there are too many widgets or styles");
        const std::string names = keys["style"].textOr("");
        // Styles go first so that the keys beside them win, and a later name beats an earlier one.
        // Two spaces in a row yield an empty name, which is skipped.
        for (std::size_t from = 0; from < names.size();) {
            const std::size_t to = std::min(names.find(' ', from), names.size());
            if (to > from) mergeStyle(merged, std::string_view(names).substr(from, to - from), depth);
            from = to + 1;
        }
        for (const auto& [key, value] : keys.members()) {
            if (key == "children") {
                for (const Json& child : value.items()) merged.children.push_back(&child);
            } else if (key != "style" && key != "styles" && key != "each") {
                merged.keys.set(key, value);
            }
        }
    }

    const Json& ownStyles_;
    const Json& sharedStyles_;
    std::string path_;
    int merges_ = 0;
};

}  // namespace

WidgetPlan planLayout(const Json& layout, const Json& sharedStyles) {
    Planner planner(layout["styles"], sharedStyles);
    // A nameless parent, so that the root is handled like any child.
    WidgetPlan file;
    try {
        planner.addWidget(file, layout, std::nullopt, 0);
        base::require(file.children.size() == 1, "the root cannot be repeated");
    } catch (const base::Error& error) {
        base::fail("widget \"{}\": {}", planner.path(), error.what());
    }
    return std::move(file.children.front());
}

}  // namespace engine::ui
