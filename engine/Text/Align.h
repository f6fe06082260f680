/*
 * Separate scoped enums keep horizontal and vertical choices from being mixed up.
 */
#pragma once

namespace engine {

enum class Align { Left, Center, Right };
enum class VerticalAlign { Top, Center, Bottom };

}  // namespace engine
