#pragma once

#include <functional>
#include <string_view>

#include "engine/Render/Texture.h"
#include "engine/Scene/Ref.h"

/// The textures of image files, by resource name. A file has one texture for as long as anybody uses it.
namespace engine::TextureCache {

/// Throws an error that names the file if it is missing or no picture.
TexturePtr get(std::string_view file);

/// Decodes the file on another thread and calls back in a later frame; also if it failed, which is reported.
void loadAsync(Owner owner, std::string_view file, std::function<void()> loaded);
/// Waits for every such load, so that their callbacks all come with the next frame.
void finishLoads();

/// Lets go of every texture. Those in use live on until their last user is gone.
void clear();
/// Also forgets those in use, so that their files are read anew.
void reset();

}  // namespace engine::TextureCache
