/*
 * Bakes one installed font under three asset names. It asks fontconfig for a file of the wanted
 * family, then makes each asset from that same file, with a recipe text built from its path and
 * size.
 */
#include <fontconfig/fontconfig.h>

#include <memory>

#include "base/Error.h"
#include "tools/bake/Bakery.h"

namespace {

constexpr const char* kFamily = "WenQuanYi Micro Hei";

std::string findFontFile() {
    using Pattern = std::unique_ptr<FcPattern, void (*)(FcPattern*)>;
    const Pattern wanted(FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, kFamily, nullptr), FcPatternDestroy);
    const std::unique_ptr<FcObjectSet, void (*)(FcObjectSet*)> fields(FcObjectSetBuild(FC_FILE, nullptr),
                                                                      FcObjectSetDestroy);
    const std::unique_ptr<FcFontSet, void (*)(FcFontSet*)> found(FcFontList(nullptr, wanted.get(), fields.get()),
                                                                 FcFontSetDestroy);
    // Stays null when nothing matched, which the check below turns into an error. The string
    // belongs to the pattern in `found`, so it is copied into the result before that set is
    // destroyed.
    FcChar8* file = nullptr;
    if (found && found->nfont > 0) FcPatternGetString(found->fonts[0], FC_FILE, 0, &file);
    base::require(file, "the font {} is not installed (package fonts-wqy-microhei)", kFamily);
    return reinterpret_cast<const char*>(file);
}

}  // namespace

STEP(SystemFont) {
    const bake::Source font{.origin = kFamily, .path = findFontFile()};
    const std::string recipe = fmt::format("{} {}", font.path.string(), std::filesystem::file_size(font.path));
    for (const char* name : {"fonts/fzzy.ttf", "fonts/cdm.ttf", "fonts/qnumber.ttf"}) {
        bakery.make(name, recipe, "the system's font", [font] { return font.read(); });
    }
}
