#pragma once

#include "base/File.h"
#include "engine/Files/Files.h"
#include "engine/Render/FrameCache.h"

namespace engine {

/// While it lives, resources are those that the test writes, and nothing is cached from before.
class Resources {
public:
    Resources() {
        files::setSearchPaths({folder()});
        FrameCache::reset();
    }
    ~Resources() {
        files::setSearchPaths(saved_);
        FrameCache::reset();
    }

    const std::filesystem::path& folder() const { return folder_.path(); }
    void write(std::string_view name, std::string_view content) const { base::writeFile(pathOf(name), content); }
    void write(std::string_view name, const Bitmap& picture) const { picture.savePng(pathOf(name)); }

private:
    std::filesystem::path pathOf(std::string_view name) const { return folder() / "res" / name; }

    std::vector<std::filesystem::path> saved_ = files::searchPaths();
    base::TemporaryFolder folder_;
};

}  // namespace engine
