#pragma once

#include <filesystem>
#include <string>

namespace bake {

struct PreviewOptions {
    std::string only;  ///< Only images with a name that contains this.
    double zoom = 1;   ///< Pixels per point.
};

/// A contact sheet of a manifest's images with their names, as PNG. The manifest lies somewhere below content/art.
std::string drawPreview(const std::filesystem::path& manifestFile, const PreviewOptions& options);

}  // namespace bake
