#pragma once

#include <string>
#include <vector>

#include "base/Json.h"

namespace engine::ui {

/// One widget of a layout file, with its styles merged in and its repeats written out (docs/layouts.md).
struct WidgetPlan {
    std::string kind;
    std::string name;
    /// How errors name the widget: "root/bg/title".
    std::string path;
    base::Json keys;
    /// How far a repeated widget lies from the first of its row.
    float shiftX = 0;
    float shiftY = 0;
    std::vector<WidgetPlan> children;
};

/// The plan of a parsed layout file. Throws an `Error` that names the faulty widget.
WidgetPlan planLayout(const base::Json& layout, const base::Json& sharedStyles);

}  // namespace engine::ui
