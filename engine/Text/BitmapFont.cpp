/*
 * Builds fonts from two sources: a BMFont text file, or a picture cut into equal cells. Both fill
 * one table, keyed by character code, with the area in the texture, the box to draw and the
 * advance, and `glyph` looks characters up there. Fonts from files are shared by path until the
 * cache is cleared, while `cut` builds a new one at each call.
 */
#include "engine/Text/BitmapFont.h"

#include <charconv>
#include <map>
#include <set>
#include <sstream>

#include "base/Utf8.h"
#include "base/Within.h"
#include "engine/Files/Files.h"
#include "engine/Render/FrameCache.h"
#include "engine/Render/TextureCache.h"

namespace engine {
namespace {

constexpr float kMostStripCells = 4096;

std::map<std::filesystem::path, std::shared_ptr<const BitmapFont>> fonts;

/// One line of a BMFont file: a word, and then key=value pairs.
struct Line {
    // Only a view, so a line must not outlive the string it was made from.
    std::string_view text;

    // Compares the whole first word, so `chars` is not taken for `char`.
    bool is(std::string_view word) const { return text.substr(0, text.find(' ')) == word; }

    std::optional<std::string_view> find(std::string_view key) const {
        // The blank and the equals sign pin down the whole key: a search for `x` passes over
        // `xoffset=2` and `max=3`.
        const std::string mark = fmt::format(" {}=", key);
        const std::size_t at = text.find(mark);
        if (at == text.npos) return std::nullopt;
        std::string_view value = text.substr(at + mark.size());
        // A quoted value runs to the closing quote and may hold blanks: `file="my font.png"` gives
        // `my font.png`.
        const bool quoted = value.starts_with('"');
        if (quoted) value.remove_prefix(1);
        return value.substr(0, value.find(quoted ? '"' : ' '));
    }

    // A missing key becomes an empty text, which fails to parse and throws. Parsing stops at the
    // first character that does not fit, so `12.5` gives 12.
    int number(std::string_view key) const {
        const std::string_view value = find(key).value_or("");
        int number = 0;
        const bool parsed = std::from_chars(value.data(), value.data() + value.size(), number).ec == std::errc{};
        base::require(parsed, "no number for {} in \"{}\"", key, text);
        return number;
    }
};

}  // namespace

std::shared_ptr<const BitmapFont> BitmapFont::load(std::string_view file) {
    const auto path = files::find(file);
    base::require(path, "{}: no such font", file);
    if (const auto known = fonts.find(*path); known != fonts.end()) return known->second;

    const auto font = std::make_shared<BitmapFont>();
    font->name_ = file;
    base::within(file, [&] { font->read(files::read(file)); });
    // Stored only after reading has succeeded, so a file that throws leaves no half-read font
    // behind.
    return fonts[*path] = font;
}

void BitmapFont::clearCache() {
    fonts.clear();
}

void BitmapFont::read(std::string_view text) {
    float scale = 1;
    std::istringstream lines{std::string(text)};
    for (std::string content; std::getline(lines, content);) {
        const Line line{content};
        // Measures in the file are divided by the scale: 64 at a scale of 2 gives 32. The scale is
        // captured by reference, so it already applies to the line height on its own line.
        const auto points = [&](std::string_view key) { return line.number(key) / scale; };
        if (line.is("common")) {
            if (line.find("scale")) scale = line.number("scale");
            base::require(scale > 0, "the scale must be positive");
            lineHeight_ = points("lineHeight");
        } else if (line.is("page")) {
            base::require(!texture_, "more than one page");
            texture_ = TextureCache::get(files::sibling(name_, line.find("file").value_or("")));
        } else if (line.is("char")) {
            base::require(texture_, "characters come before their page");
            const Size size{points("width"), points("height")};
            // The file measures down from the top of the line, while the box has its y upwards: an
            // offset of 4 and a height of 10 put its lower edge at -14.
            glyphs_[line.number("id")] = {Frame::whole(texture_, scale).part({{points("x"), points("y")}, size}).area,
                                          {{points("xoffset"), -points("yoffset") - size.height}, size},
                                          points("xadvance")};
        }
    }
    base::require(texture_ && lineHeight_ > 0, "not a bitmap font");
    blankWidth_ = lineHeight_ / 3;
}

std::shared_ptr<const BitmapFont> BitmapFont::cut(const DigitStrip& strip) {
    const Size cell = strip.cell;
    base::require(cell.width >= 1 && cell.height >= 1, "{}: a digit strip needs a cell size", strip.image);
    const Frame picture = FrameCache::get(strip.image);
    const auto font = std::make_shared<BitmapFont>();
    font->name_ = strip.image;
    font->texture_ = picture.texture;
    font->lineHeight_ = cell.height;
    font->blankWidth_ = cell.width;
    font->isStandIn_ = picture.name == FrameCache::kPlaceholder;

    // Neighbours share their outlines.
    const Insets outline = picture.insets.value_or(Insets{});
    // With cells 20 wide and outlines of 2 on both sides the advance is 16, so neighbouring cells
    // overlap by 4.
    const float advance = cell.width - outline.left - outline.right;

    // A remainder at the edge is dropped: a picture 205 wide holds ten cells of 20.
    const int columns = static_cast<int>(picture.size.width / cell.width);
    const int rows = static_cast<int>(picture.size.height / cell.height);
    // Multiplied as floats, since the product of two large integers could overflow before it is
    // compared.
    base::require(static_cast<float>(columns) * rows <= kMostStripCells, "{}: a digit strip has too many cells",
                  strip.image);
    for (int index = 0; index < columns * rows; ++index) {
        // Cells are numbered row by row: with ten columns, index 12 is column 2 of row 1. If
        // `first` is the digit 0, index 3 becomes the digit 3.
        const Vec2 corner{index % columns * cell.width, index / columns * cell.height};
        font->glyphs_[strip.first + index] = {
            picture.part({corner, cell}).area, {{-outline.left, -cell.height}, cell}, advance};
    }
    return font;
}

BitmapFont::Glyph BitmapFont::glyph(char32_t character) const {
    if (const auto found = glyphs_.find(character); found != glyphs_.end()) return found->second;
    // Reached only if the font has no glyph of its own for the character. A space gets the blank
    // width, while line breaks and other control characters take no room and are not reported.
    if (character <= U' ') return {.advance = character == U' ' ? blankWidth_ : 0};

    // Remembers font name and character together, so a text drawn in every frame reports a gap
    // once.
    static std::set<std::pair<std::string, char32_t>> reported;
    if (!isStandIn_ && reported.emplace(name_, character).second) {
        base::report("{}: the font lacks \"{}\"", name_, base::Utf8::encode({&character, 1}));
    }
    return {};
}

}  // namespace engine
