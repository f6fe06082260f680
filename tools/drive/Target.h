#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/Com/Engine.h"

/// Finding things on the screen by what a script calls them. docs/driving.md describes targets.
namespace drive {

/// The nodes on the screen that `target` means, the foremost first.
std::vector<engine::Node*> findTarget(std::string_view target);

/// The middle of what the screen shows of a node.
engine::Vec2 tapPoint(const engine::Node& node);

/// Every node that shows, in drawing order.
std::vector<engine::Node*> shownNodes();

/// The texts on the screen, in one line.
std::string visibleTexts();

/// The shown part of the running scene, a node a line.
std::string describeTree();

/// Whether `text` fits `pattern`, in which `*` stands for anything.
bool matches(std::string_view pattern, std::string_view text);

}  // namespace drive
