#pragma once

#include <string>
#include <vector>

#include "tools/bake/sound/Recipe.h"

namespace bake {

constexpr int kSampleRate = 32000;

/// Mono samples from -1 to 1.
std::vector<float> synthesise(const Recipe& recipe);

std::string encodeMp3(const std::vector<float>& samples);

}  // namespace bake
