/*
 * Checks that the font can draw each character beyond ASCII that the project uses. The characters
 * are gathered from the source folders and from the rows of the template database, each with the
 * first place where it was met, and then looked up in the font one by one.
 */
#include <gtest/gtest.h>

#include <map>

#include "base/Utf8.h"
#include "engine/Text/Font.h"
#include "tools/bake/Database.h"
#include "tools/bake/Sources.h"

namespace bake {
namespace {

/// Every character beyond ASCII in the code, the content and the template rows, with one place where it occurs.
std::map<char32_t, std::string> charactersInUse() {
    std::map<char32_t, std::string> characters;
    const auto add = [&](std::string_view text, const std::string& origin) {
        for (const char32_t character : base::Utf8::decode(text)) {
            // '~' is the last printable ASCII character. try_emplace keeps the first origin and
            // ignores later ones.
            if (character > U'~') characters.try_emplace(character, origin);
        }
    };
    const Sources project(SOURCE_FOLDER);
    for (const char* folder : {"client", "common", "content", "server"}) {
        for (const Source& source : project.list(folder)) add(source.read(), source.origin);
    }
    // Queries can compute characters that no source spells out.
    const Database templates(Sources(SOURCE_FOLDER "/content"));
    // sqlite_master does not list temporary tables, so their rows are not read.
    for (const Database::Row& table : templates.select("SELECT name FROM sqlite_master WHERE type = 'table'")) {
        for (const Database::Row& row : templates.select("SELECT * FROM " + table[0])) {
            for (const std::string& cell : row) add(cell, table[0]);
        }
    }
    return characters;
}

// Having a glyph is not enough: it must also have a texture, unless it is one of the two spaces,
// which have no ink.
bool shows(char32_t character) {
    constexpr std::u32string_view kBlanks = U"\u00a0\u3000";
    constexpr int kPixels = 16;
    engine::Font& font = engine::Font::get({});
    return font.has(character) && (font.glyph(character, kPixels).texture || kBlanks.find(character) != kBlanks.npos);
}

TEST(Glyphs, TheFontShowsEveryCharacterInUse) {
    // Shows that the check can fail, both for a glyph without ink and for a character that the
    // font lacks.
    ASSERT_FALSE(shows(U'\u2164')) << "the font has this numeral, but without any ink";
    ASSERT_FALSE(shows(U'\U0001f600'));

    const auto characters = charactersInUse();
    // Guards against a search that finds nothing, with which the loop below would pass without
    // testing a thing.
    EXPECT_TRUE(characters.contains(U'战'));
    for (const auto& [character, origin] : characters) {
        EXPECT_TRUE(shows(character)) << base::Utf8::encode({&character, 1}) << " in " << origin;
    }
}

}  // namespace
}  // namespace bake
