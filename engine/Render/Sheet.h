#pragma once

#include <string_view>
#include <vector>

#include "engine/Render/Frame.h"

namespace engine {

/// The frames of a sprite sheet, a plist as docs/content.md describes it. Throws an error that names the file.
std::vector<Frame> loadSheet(std::string_view plist);
/// The resource name of the picture that they lie on. Throws likewise.
std::string pictureOfSheet(std::string_view plist);

}  // namespace engine
