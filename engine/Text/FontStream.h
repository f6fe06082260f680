#pragma once

#include <filesystem>

struct SDL_RWops;

namespace engine {

/// Opens a font file for the font library, which reads a few bytes here and a few there for every character. The
/// stream remembers the pages read last, so that most of that costs no call to the system. Closing it frees it.
SDL_RWops* openFontStream(const std::filesystem::path& file);

}  // namespace engine
