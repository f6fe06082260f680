/*
 * Converts a widget's JSON values into the types that the makers use. Present values go through
 * `read`, directly or by way of `text` and `point`, so that errors name the key. Lengths are
 * resolved on each call against the parent size held here, which is why `within` can measure the
 * same keys against another size. The keys are held by reference, so their `Json` must outlive
 * this object and its copies.
 */
#include "engine/UI/LayoutKeys.h"

#include <charconv>

#include "base/Within.h"
#include "engine/Files/Measure.h"

namespace engine::ui {

using base::Json;

namespace {

/// Takes a number, which may carry a sign, from the front of `text`.
float takeNumber(std::string_view& text) {
    // `std::from_chars` accepts a minus but not a plus.
    if (text.starts_with('+')) text.remove_prefix(1);
    float value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    base::require(error == std::errc(), "expected a length such as 20, \"50%\" or \"100%-20\"");
    // Parsing stops at the first character that cannot belong to the number, such as the %, and
    // leaves the rest to the caller.
    text.remove_prefix(end - text.data());
    return files::measure(value);
}

// A plain number stands for itself; text is a share of `whole` with an optional offset. For a
// whole of 200, "100%-20" gives 200 * 100 / 100 - 20 = 180.
float lengthOf(const Json& value, float whole) {
    if (value.isNumber()) return files::measure(value.number());
    std::string_view text = value.text();
    const float percent = takeNumber(text);
    base::require(text.starts_with('%'), "a length in quotes needs a %");
    text.remove_prefix(1);
    const float offset = text.empty() ? 0 : takeNumber(text);
    base::require(text.empty(), "a length ends in \"{}\"", text);
    return files::measure(whole * percent / 100 + offset);
}

}  // namespace

int wholeNumberOf(const Json& value) {
    // The check comes before the cast, which would silently turn a value such as 3000000000 into
    // another number where `int` has 32 bits.
    base::require(std::in_range<int>(value.integer()), "the number {} is out of range", value.integer());
    return static_cast<int>(value.integer());
}

// `convert` sees only values that are present, and its result sets the return type. The body is in
// this file, so the header's template `choice` goes through `text` instead.
template <class Convert>
auto LayoutKeys::read(std::string_view key, Convert convert) const -> std::optional<decltype(convert(Json()))> {
    const Json& value = keys_[key];
    if (value.isNull()) return {};
    return base::within(fmt::format("\"{}\"", key), [&] { return convert(value); });
}

std::optional<bool> LayoutKeys::flag(std::string_view key) const {
    return read(key, [](const Json& value) { return value.boolean(); });
}

std::optional<int> LayoutKeys::integer(std::string_view key) const {
    return read(key, wholeNumberOf);
}

std::optional<float> LayoutKeys::number(std::string_view key) const {
    return read(key, [](const Json& value) { return files::measure(value.number()); });
}

std::string LayoutKeys::text(std::string_view key) const {
    return read(key, [](const Json& value) { return value.text(); }).value_or("");
}

std::optional<Color> LayoutKeys::color(std::string_view key) const {
    return read(key, [](const Json& value) { return Color::parse(value.text()); });
}

std::optional<Vec2> LayoutKeys::point(std::string_view key) const {
    return read(key, [this](const Json& value) {
        // One value is measured against each side in turn: "50%" in a parent of 200 by 100 gives
        // {100, 50}.
        if (!value.isArray()) return Vec2{lengthOf(value, parent_.width), lengthOf(value, parent_.height)};
        base::require(value.items().size() == 2, "expected two values");
        return Vec2{lengthOf(value.at(0), parent_.width), lengthOf(value.at(1), parent_.height)};
    });
}

std::optional<Size> LayoutKeys::size(std::string_view key) const {
    const auto corner = point(key);
    return corner ? std::optional(Size{corner->x, corner->y}) : std::nullopt;
}

std::optional<Vec2> LayoutKeys::anchor(std::string_view key) const {
    // Anchors are fractions, so a pair is measured against 1 by 1: [0.5, "100%"] gives {0.5, 1}.
    // An absent key also takes this path and comes back as nothing, while any text must be one of
    // the words below.
    if (!keys_[key].isText()) return within({1, 1}).point(key);
    return choice<Vec2>(key, {{"top-left", Anchor::TopLeft},
                              {"top", Anchor::Top},
                              {"top-right", Anchor::TopRight},
                              {"left", Anchor::Left},
                              {"center", Anchor::Center},
                              {"right", Anchor::Right},
                              {"bottom-left", Anchor::BottomLeft},
                              {"bottom", Anchor::Bottom},
                              {"bottom-right", Anchor::BottomRight}});
}

std::optional<std::pair<Color, Vec2>> LayoutKeys::effect(std::string_view key) const {
    return read(key, [](const Json& value) {
        // With one number y is 0, which suffices for an outline.
        const Vec2 numbers{files::measure(value.at(1).number()),
                           value.size() > 2 ? files::measure(value.at(2).number()) : 0};
        return std::pair(Color::parse(value.at(0).text()), numbers);
    });
}

}  // namespace engine::ui
