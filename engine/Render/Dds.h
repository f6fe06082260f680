#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "engine/Render/Blocks.h"

/// Files of `Blocks`, which need no decoding for a card that knows them.
namespace engine::dds {

/// From the file's header; nothing if it is no DDS. Throws an error that names the file if it is one of another kind,
/// or cut short.
std::optional<PixelSize> readSize(const std::filesystem::path& file);
/// Throws an error that names the file unless it is one that `readSize` takes.
Blocks load(const std::filesystem::path& file);
/// The content of such a file.
std::string encode(const Blocks& blocks);

}  // namespace engine::dds
