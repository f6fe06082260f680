/*
 * Makes an MP3 for every name of every sound block, so a block with several names yields several
 * files with the same sound.
 */
#include <fmt/format.h>

#include "tools/bake/Bakery.h"
#include "tools/bake/sound/Synthesiser.h"

namespace {

// Writes a line and all lines nested in it as plain text, depth first, with tabs between words.
std::string textOf(const bake::Line& line) {
    std::string text = fmt::format("{}\n", fmt::join(line.words, "\t"));
    for (const bake::Line& inner : line.body) text += textOf(inner);
    return text;
}

}  // namespace

STEP(Sounds) {
    for (const bake::Source& source : bakery.sources().list("sounds", ".sounds")) {
        for (const bake::Line& block : bake::readScript(source)) {
            const bake::Recipe recipe(block);
            for (const std::string& name : recipe.names) {
                bakery.make(fmt::format("sound/{}.mp3", name), textOf(block), block.origin,
                            [recipe] { return bake::encodeMp3(bake::synthesise(recipe)); });
            }
        }
    }
}
