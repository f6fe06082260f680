#pragma once

#include <functional>
#include <string_view>

#include "engine/Render/Texture.h"
#include "engine/Scene/Ref.h"

/// The textures of image files, by resource name. A file has one texture, which weighs next to nothing without
/// its pixels and lets a screen that comes back find its pictures still on the graphics card.
namespace engine::TextureCache {

/// Throws an error that names the file if it is missing or no picture.
TexturePtr get(std::string_view file);

/// Reads the file on another thread and calls back in a later frame; also if it failed, which is reported.
void loadAsync(Owner owner, std::string_view file, std::function<void()> loaded);
/// Waits for every such load, so that their callbacks all come with the next frame.
void finishLoads();

/// Frees the pixels of the textures that nobody uses.
void releaseUnused();
/// Forgets every texture, so that the files are read anew. Those in use live on until their last user is gone.
void reset();

}  // namespace engine::TextureCache
