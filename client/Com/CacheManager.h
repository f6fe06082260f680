#pragma once

#include <string_view>
#include <vector>

/// Keeps the books on the sprite sheets that screens load, so that a scene change can unload them together.
/// A frame that is asked for later loads its sheet again, and sprites on screen keep their textures.
namespace salient::CacheManager {

/// Loads a sheet, given its plist's path, unless it has been loaded through here already.
void addSpriteFrames(std::string_view sheet);
/// Unloads a sheet, if it was loaded through here.
void removeSpriteFramesFromFile(std::string_view sheet);

/// Unloads the features' sheets, but for those named in `keep` ("zhanshu_1"), and empties the animation and texture
/// caches. The common sheets stay.
void unloadAllFrameCacheExcept(const std::vector<std::string_view>& keep = {});

/// Forgets the books and empties every cache of pictures: for a new run, or when the resources have changed.
void reset();

}  // namespace salient::CacheManager
