#pragma once

#include <string>
#include <string_view>

#include "tools/bake/Script.h"
#include "tools/bake/art/Paint.h"

namespace bake {

/// The names that the expressions of a drawing or a manifest can see. Every value is a text.
class Scope {
public:
    explicit Scope(const Palette& palette) : palette_(&palette) {}

    /// A scope that sees this one's names and must not outlive it.
    Scope inner() const;
    void set(const std::string& name, std::string value);
    void set(const std::string& name, double value);

    /// The value of an expression, as docs/content.md describes them. Throws if it is malformed.
    std::string evaluate(std::string_view expression) const;
    /// Whether an expression is neither empty nor 0.
    bool holds(std::string_view expression) const;
    /// `text` with each {expression} replaced by its value.
    std::string fill(std::string_view text) const;

private:
    class Parser;

    std::string lookUp(std::string_view name) const;

    const Palette* palette_;
    const Scope* outer_ = nullptr;
    Options values_;
};

}  // namespace bake
