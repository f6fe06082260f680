#include "engine/Text/Font.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <map>

#include "base/Error.h"
#include "engine/Files/Files.h"
#include "engine/Render/Frame.h"
#include "engine/Text/FontStream.h"

namespace engine {
namespace {

constexpr std::string_view kSystemFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
/// The library measures in whole pixels; at this size that is as good as exact.
constexpr int kMeasuringPixels = 1024;
/// In ems. A damaged header must not blow each character up to a huge picture.
constexpr int kTallestLine = 4;

int fontCount = 0;

bool isControl(char32_t character) {
    return character < U' ';
}

/// A character's picture, and where its top left corner lies from the pen.
struct Drawing {
    Ink ink;
    Vec2 topLeft;
};

/// The coverage of an ARGB surface as white ink, cut down to the ink and one clear pixel all round.
Drawing trimmed(const SDL_Surface& surface) {
    const auto coverage = [&](int x, int y) {
        const auto* row = static_cast<const std::uint32_t*>(surface.pixels) + y * surface.pitch / sizeof(std::uint32_t);
        return static_cast<std::uint8_t>(row[x] >> surface.format->Ashift);
    };
    int left = surface.w, right = 0, top = surface.h, bottom = 0;
    for (int y = 0; y < surface.h; ++y) {
        for (int x = 0; x < surface.w; ++x) {
            if (coverage(x, y) == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    }
    if (left >= right) return {};

    Drawing drawing{Ink({right - left + 2, bottom - top + 2}), {left - 1, 1 - top}};
    for (int y = top; y < bottom; ++y) {
        for (int x = left; x < right; ++x) drawing.ink.at(x - left + 1, y - top + 1) = coverage(x, y);
    }
    return drawing;
}

}  // namespace

class Font::Face {
public:
    Face(const std::filesystem::path& file, int hinting) {
        static const bool started = TTF_Init() == 0;
        if (started) font_.reset(TTF_OpenFontRW(openFontStream(file), /*freesrc=*/1, kMeasuringPixels));
        base::require(font_, "{}: not a font ({})", file.string(), std::string_view(TTF_GetError()));
        const int lineHeight = TTF_FontHeight(get());
        base::require(lineHeight > 0 && lineHeight <= kTallestLine * kMeasuringPixels,
                      "{}: the font's measures are damaged", file.string());
        TTF_SetFontHinting(font_.get(), hinting);
    }

    TTF_Font* get() const { return font_.get(); }

    Drawing draw(char32_t character, int pixels, int outline) {
        if (std::exchange(pixels_, pixels) != pixels) TTF_SetFontSize(get(), pixels);
        setOutline(0);
        int left = 0, top = 0;
        TTF_GlyphMetrics32(get(), character, &left, nullptr, nullptr, &top, nullptr);
        const int ascent = TTF_FontAscent(get());

        setOutline(outline);
        const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
            TTF_RenderGlyph32_Blended(get(), character, {255, 255, 255, 255}), SDL_FreeSurface);
        if (!surface) return {};

        // The surface is the character's cell, grown by whatever sticks out of it and by the outline.
        Drawing drawing = trimmed(*surface);
        drawing.topLeft += {std::min(left, 0) - outline, std::max(top, ascent) + outline};
        return drawing;
    }

private:
    void setOutline(int outline) {
        if (TTF_GetFontOutline(get()) != outline) TTF_SetFontOutline(get(), outline);
    }

    std::unique_ptr<TTF_Font, decltype(&TTF_CloseFont)> font_{nullptr, TTF_CloseFont};
    int pixels_ = kMeasuringPixels;
};

/// Packs the drawn characters of all fonts into pages, shelf by shelf.
class Font::Atlas {
public:
    using Key = std::tuple<int, char32_t, int, int>;

    const Glyph* find(const Key& key) const {
        const auto found = glyphs_.find(key);
        return found == glyphs_.end() ? nullptr : &found->second;
    }

    Glyph add(const Key& key, const Drawing& drawing) {
        const auto [width, height] = drawing.ink.size();
        if (drawing.ink.empty() || std::max(width, height) > kPageSide) return glyphs_[key] = {};
        if (x_ + width > kPageSide) startShelf(shelfBottom_);
        if (!page_ || y_ + height > kPageSide) startPage();

        page_->paste(drawing.ink, x_, y_);
        const TextureArea area = Frame::whole(page_).part({x_, y_, width, height}).area;
        x_ += width + kGap;
        shelfBottom_ = std::max(shelfBottom_, y_ + height + kGap);
        return glyphs_[key] = {page_, area, {drawing.topLeft - Vec2{0, height}, {width, height}}};
    }

private:
    static constexpr int kPageSide = 1024;
    static constexpr int kMaxPages = 2;
    /// With their own clear borders, it keeps characters as far apart as the renderer reaches.
    static constexpr int kGap = 1;

    void startShelf(int y) {
        x_ = 0;
        y_ = shelfBottom_ = y;
    }

    // A full atlas starts afresh. Text on show keeps the old pages alive for as long as it needs them.
    void startPage() {
        if (pages_++ % kMaxPages == 0) glyphs_.clear();
        page_ = std::make_shared<Texture>(Ink({kPageSide, kPageSide}));
        startShelf(0);
    }

    std::map<Key, Glyph> glyphs_;
    TexturePtr page_;
    int pages_ = 0;
    int x_ = 0;
    int y_ = 0;
    int shelfBottom_ = 0;
};

Font& Font::get(std::string_view name) {
    static std::map<std::string, std::unique_ptr<Font>, std::less<>> fonts;  // Null for a file that is no font.
    const std::string_view key = files::shortName(name);
    auto entry = fonts.find(key);
    if (entry == fonts.end() && key.empty()) {
        entry = fonts.emplace(key, std::make_unique<Font>(kSystemFont)).first;
    } else if (entry == fonts.end()) {
        entry = fonts.emplace(key, nullptr).first;
        base::guarded([&] {
            const auto file = files::find(name);
            base::require(file, "{}: no such font", name);
            entry->second = std::make_unique<Font>(*file);
        });
    }
    return entry->second ? *entry->second : get({});
}

Font::Font(const std::filesystem::path& file)
    : measured_(std::make_unique<Face>(file, TTF_HINTING_NONE)),
      drawn_(std::make_unique<Face>(file, TTF_HINTING_LIGHT)),
      number_(++fontCount),
      ascent_(static_cast<float>(TTF_FontAscent(measured_->get())) / kMeasuringPixels),
      lineHeight_(static_cast<float>(TTF_FontHeight(measured_->get())) / kMeasuringPixels) {}

Font::~Font() = default;

float Font::advance(char32_t character) {
    if (isControl(character)) return character == U'\t' ? 1 : 0;
    const auto [entry, isNew] = advances_.try_emplace(character);
    if (isNew) {
        int pixels = 0;
        TTF_GlyphMetrics32(measured_->get(), character, nullptr, nullptr, nullptr, nullptr, &pixels);
        entry->second = static_cast<float>(pixels) / kMeasuringPixels;
    }
    return entry->second;
}

bool Font::has(char32_t character) const {
    return TTF_GlyphIsProvided32(measured_->get(), character) != 0;
}

Font::Glyph Font::glyph(char32_t character, int pixels, int outline) {
    if (isControl(character)) return {};
    static Atlas atlas;
    const Atlas::Key key{number_, character, pixels, outline};
    const Glyph* known = atlas.find(key);
    return known ? *known : atlas.add(key, drawn_->draw(character, pixels, outline));
}

}  // namespace engine
