#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/art/Paint.h"

namespace bake {

std::string numberText(double number);

/// Calls one of the functions that expressions offer. Throws if there is none of that name or the arguments are wrong.
std::string callFunction(std::string_view name, const std::vector<std::string>& arguments, const Palette& palette);

}  // namespace bake
