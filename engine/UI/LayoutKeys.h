#pragma once

#include <initializer_list>
#include <optional>
#include <utility>

#include "base/Error.h"
#include "base/Json.h"
#include "engine/Math/Color.h"
#include "engine/Math/Geometry.h"

namespace engine::ui {

/// Throws unless the value is a whole number that fits.
int wholeNumberOf(const base::Json& value);

/// A widget's keys as typed values. Each is nothing if the key is absent, and throws if its value has the wrong shape.
class LayoutKeys {
public:
    /// Shares in lengths are shares of `parent`.
    LayoutKeys(const base::Json& keys, Size parent) : keys_(keys), parent_(parent) {}

    std::optional<bool> flag(std::string_view key) const;
    std::optional<int> integer(std::string_view key) const;
    std::optional<float> number(std::string_view key) const;
    /// Empty if the key is absent.
    std::string text(std::string_view key) const;
    std::optional<Color> color(std::string_view key) const;
    /// Two lengths, or one for both.
    std::optional<Vec2> point(std::string_view key) const;
    std::optional<Size> size(std::string_view key) const;
    std::optional<Vec2> anchor(std::string_view key) const;
    /// A colour followed by one or two numbers.
    std::optional<std::pair<Color, Vec2>> effect(std::string_view key) const;

    /// The value that the key's word stands for.
    template <class T>
    std::optional<T> choice(std::string_view key, std::initializer_list<std::pair<std::string_view, T>> words) const {
        if (keys_[key].isNull()) return {};
        const std::string given = text(key);
        for (const auto& [word, value] : words) {
            if (word == given) return value;
        }
        base::fail("\"{}\" cannot be \"{}\"", key, given);
    }

    Size parentSize() const { return parent_; }
    /// The same keys with shares taken of another size.
    LayoutKeys within(Size parent) const { return {keys_, parent}; }

private:
    template <class Convert>
    auto read(std::string_view key, Convert convert) const -> std::optional<decltype(convert(base::Json()))>;

    const base::Json& keys_;
    Size parent_;
};

}  // namespace engine::ui
