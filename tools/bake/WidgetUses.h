#pragma once

#include <string_view>

namespace bake {

/// What the client's sources say of layouts, written by widget-uses.sh whenever one of them has changed. A line is the
/// source without its ending, "opens", "finds" or "names", and a layout or a widget; "{}" stands for anything.
extern const std::string_view kWidgetUses;

}  // namespace bake
