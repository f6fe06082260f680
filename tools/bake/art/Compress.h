#pragma once

#include "engine/Render/Blocks.h"

namespace bake {

/// The blocks that look most like `picture`, whose sides must be multiples of four.
engine::Blocks compress(const engine::Bitmap& picture);

}  // namespace bake
