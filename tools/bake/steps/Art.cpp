/*
 * Plans the images and bitmap fonts. Every art file is read into one manifest first, since both
 * plans work from the whole of it.
 */
#include "tools/bake/art/Fonts.h"
#include "tools/bake/art/Sheets.h"

STEP(Art) {
    const bake::Palette palette(bakery.sources());
    const bake::Drawings drawings(bakery.sources(), palette);
    bake::Manifest manifest;
    for (const bake::Source& source : bakery.sources().list("art", ".art")) {
        manifest.read(source, palette, bakery.templates());
    }
    bake::planImages(bakery, manifest, drawings);
    bake::planBitmapFonts(bakery, manifest, drawings);
}
