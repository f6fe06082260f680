#pragma once

#include "tools/bake/Bakery.h"
#include "tools/bake/art/Manifest.h"

namespace bake {

/// Plans every image of the manifest: the sheets with their plists, the plain files, and the index frames.json.
void planImages(Bakery& bakery, const Manifest& manifest, const Drawings& drawings);

}  // namespace bake
