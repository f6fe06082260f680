#pragma once

#include <memory>
#include <string_view>

#include "client/Com/Engine.h"

/// Opens layout files (docs/layouts.md). One that is missing or malformed throws an error that names it.
namespace salient::csh {

inline constexpr int kRootTag = 100;

/// A layer over the visible rectangle. Its one child, tagged `kRootTag`, is the layout's root, sized to match.
std::unique_ptr<Layer> create(std::string_view path);
/// A plain node that holds the root as the file has it.
std::unique_ptr<Node> createWidget(std::string_view path);
/// The root itself.
std::unique_ptr<Node> createNormal(std::string_view path);

}  // namespace salient::csh
