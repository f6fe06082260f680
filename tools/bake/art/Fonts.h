#pragma once

#include "tools/bake/Bakery.h"
#include "tools/bake/art/Manifest.h"

namespace bake {

/// Plans the manifest's bitmap fonts, each with the characters that its `glyphs` lines ask for.
void planBitmapFonts(Bakery& bakery, const Manifest& manifest, const Drawings& drawings);

}  // namespace bake
