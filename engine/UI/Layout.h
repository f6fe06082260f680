#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "engine/Scene/Node.h"

// Trees of widgets from layout files; docs/layouts.md describes the format.
namespace engine::ui {

/// Builds a layout and returns its root, which `rootSize` resizes before anything is placed in it.
/// A file is read only once. Throws an error that names the file, and the widget if one is at fault.
std::unique_ptr<Node> loadLayout(std::string_view file, std::optional<Size> rootSize = {});

/// Forgets the files and styles read so far, for when the resources have changed.
void forgetLayouts();

}  // namespace engine::ui
