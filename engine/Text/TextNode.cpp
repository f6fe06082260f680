/*
 * Lays text out in points and draws it with glyphs as fine as the transform on show asks for.
 * Changes to the text, font, size or box run layOut(), which breaks the lines, shrinks the font
 * while a limit is exceeded, places the lines and sets the node's size. Glyphs wait for draw(),
 * which derives a Resolution and lets Typeset fetch them again only if it differs from the last.
 * Typeset thus relies on an order of calls: setText() or setFont(), then breakLines(), placeIn(),
 * resolve() and draw().
 */
#include "engine/Text/TextNode.h"

#include <algorithm>
#include <cmath>

#include "base/Utf8.h"
#include "engine/Text/Font.h"
#include "engine/Text/TextFlow.h"

namespace engine {
namespace {

/// The sizes that shrinking tries, a point at a time.
constexpr float kLargestShrunkSize = 256;
constexpr float kSmallestFontSize = 8;
constexpr int kLargestGlyphPixels = 256;
constexpr int kWidestOutlinePixels = 64;

/// How finely the letters are drawn for one way of showing them.
struct Resolution {
    int glyphPixels = 0;
    int outlinePixels = 0;
    float pixelsPerPoint = 1;
    bool matchesScreen = false;  ///< a texel is a pixel, so the letters are put on whole pixels
    bool operator==(const Resolution&) const = default;
};

// Turned or scaled text is drawn finer than it shows, in a few coarse steps so that an animation adds few glyphs.
Resolution resolutionFor(const Affine& map, float density, float fontSize, float outlineWidth) {
    constexpr float kTolerance = 1e-3f;
    const bool isPlain = std::abs(map.a - 1) + std::abs(map.b) + std::abs(map.c) + std::abs(map.d - 1) < kTolerance;
    // The square root of the area's growth, so a turn alone gives 1 and is drawn at twice the
    // size, while a uniform scale of 3 gives 3 and is drawn at four times.
    const float scale = std::sqrt(std::abs(map.a * map.d - map.b * map.c));
    const float oversampling = isPlain || scale < 0.6f ? 1 : scale < 2 ? 2 : 4;

    const long wanted = std::lround(fontSize * density * oversampling);
    Resolution resolution{.glyphPixels = static_cast<int>(std::clamp<long>(wanted, 1, kLargestGlyphPixels))};
    // Clamped glyphs no longer match the screen. At 200 points and a density of 2, 400 pixels are
    // wanted and 256 drawn, so each point gets 1.28 glyph pixels and the renderer stretches them.
    resolution.matchesScreen = isPlain && resolution.glyphPixels == wanted;
    // A matching glyph keeps the screen's density although its size was rounded: 10.3 points at
    // density 2 are drawn with 21 pixels, and dividing 21 by 10.3 would scale the texels slightly
    // off the pixels.
    resolution.pixelsPerPoint = resolution.matchesScreen ? density : resolution.glyphPixels / fontSize;
    if (outlineWidth > 0) {
        // An outline that was asked for keeps at least one pixel, however thin it is.
        resolution.outlinePixels =
            std::clamp<long>(std::lround(outlineWidth * resolution.pixelsPerPoint), 1, kWidestOutlinePixels);
    }
    return resolution;
}

Vec2 onWholePixels(Vec2 point, float pixelsPerPoint) {
    return Vec2{std::round(point.x * pixelsPerPoint), std::round(point.y * pixelsPerPoint)} / pixelsPerPoint;
}

bool exceeds(Size size, Size limit) {
    // A limit of 0 leaves that direction free.
    return (limit.width > 0 && size.width > limit.width) || (limit.height > 0 && size.height > limit.height);
}

}  // namespace

/// The characters in their places and, once they have been drawn, their glyphs.
class TextNode::Typeset : public Pooled {
public:
    struct Letter {
        Font::Glyph glyph;  ///< with its rectangle in the node's space
        Color color;
    };

    using Letters = std::pmr::vector<Letter>;

    explicit Typeset(Font& font) : font_(&font) {}

    void setFont(Font& font) { font_ = &font; }

    void setText(const std::vector<TextSpan>& spans) {
        characters_.clear();
        colors_.clear();
        for (const TextSpan& span : spans) {
            characters_ += base::Utf8::decode(span.text);
            // Growing the list colours just the characters this span added, which keeps one colour
            // per decoded character. After spans of two and three characters it holds five
            // entries.
            colors_.resize(characters_.size(), span.color);
        }
    }

    void breakLines(float fontSize, float wrapWidth) {
        std::vector<float> advances(characters_.size());
        std::ranges::transform(characters_, advances.begin(), [&](char32_t c) { return font_->advance(c) * fontSize; });
        flow_ = TextFlow(characters_, advances, wrapWidth);
        fontSize_ = fontSize;
        // The default has 0 glyph pixels, which resolutionFor() never returns, so the next
        // resolve() is sure to rebuild the letters in their new places.
        resolution_ = {};
    }

    void placeIn(Size box, Align align, VerticalAlign vertical) {
        // This shifts the places that are there already, so it may run only once after each
        // breakLines(); a second call would shift them again.
        flow_.align(align, box.width);
        const float share = vertical == VerticalAlign::Top ? 0 : vertical == VerticalAlign::Center ? 0.5f : 1;
        // The top edge of the first line, with y pointing up. For text 40 high in a box of 100 it
        // is 100 at the top, 70 at the centre and 40 at the bottom. Text taller than its box and
        // centred sticks out equally above and below.
        top_ = box.height - (box.height - size().height) * share;
    }

    float fontSize() const { return fontSize_; }
    float lineHeight() const { return font_->lineHeight() * fontSize_; }
    int lineCount() const { return flow_.lineCount(); }
    Size size() const { return {flow_.width(), lineHeight() * lineCount()}; }

    Vec2 caretAt(std::size_t index) const {
        // The flow holds one place more than there are characters, so an index past the end gives
        // the end of the text.
        const auto [x, line] = flow_.place(std::min(index, characters_.size()));
        // The lower left corner of the caret, hence the one line more.
        return {x, top_ - (line + 1) * lineHeight()};
    }

    std::size_t caretNear(Vec2 point) const {
        const float line = std::clamp((top_ - point.y) / lineHeight(), 0.0f, lineCount() - 1.0f);
        return flow_.indexNear({point.x, static_cast<int>(line)});
    }

    void resolve(const Resolution& resolution) {
        // Text that stays as it is and is shown the same way reuses its letters from frame to
        // frame.
        if (resolution == resolution_) return;
        fills_ = letters(resolution, 0);
        strokes_ = resolution.outlinePixels > 0 ? letters(resolution, resolution.outlinePixels) : Letters(&pool());
        resolution_ = resolution;
    }

    /// Draws the outline and then the letters, these in their own colours unless `fill` is given.
    void draw(Renderer& renderer, const DrawState& state, Color stroke, std::optional<Color> fill) const {
        const auto show = [&](const Font::Glyph& glyph, Color color) {
            renderer.quad({state.toWorld, state.tint * color, state.globalZ}, glyph.rect, glyph.texture, glyph.area);
        };
        // All strokes come before any letter, or the outline of one character would cover its
        // neighbour.
        for (const Letter& letter : strokes_) show(letter.glyph, stroke);
        for (const Letter& letter : fills_) show(letter.glyph, fill.value_or(letter.color));
    }

private:
    Letters letters(const Resolution& resolution, int outline) const {
        Letters letters(&pool());
        letters.reserve(characters_.size());
        for (std::size_t i = 0; i < characters_.size(); ++i) {
            Font::Glyph glyph = font_->glyph(characters_[i], resolution.glyphPixels, outline);
            if (!glyph.texture) continue;
            const auto [x, line] = flow_.place(i);
            // Glyph rectangles start from the baseline, which lies one ascent below the top of the
            // line.
            Vec2 pen{x, top_ - line * lineHeight() - font_->ascent() * fontSize_};
            // Rounding happens here and not in the layout, so line breaks and the node's size do
            // not depend on the screen.
            if (resolution.matchesScreen) pen = onWholePixels(pen, resolution.pixelsPerPoint);
            const float pointsPerPixel = 1 / resolution.pixelsPerPoint;
            glyph.rect = {pen + glyph.rect.origin * pointsPerPixel, glyph.rect.size * pointsPerPixel};
            letters.push_back({std::move(glyph), colors_[i]});
        }
        return letters;
    }

    // Not owned: Font::get() keeps its fonts in a static map from which nothing is removed.
    Font* font_;
    std::u32string characters_;
    std::vector<Color> colors_;
    TextFlow flow_;
    float fontSize_ = 0;  ///< after any shrinking
    float top_ = 0;

    Resolution resolution_;
    Letters fills_{&pool()};
    Letters strokes_{&pool()};
};

TextNode::TextNode(float fontSize, std::string_view font)
    : typeset_(std::make_unique<Typeset>(Font::get(font))), fontSize_(fontSize) {
    setAnchor(Anchor::Center);
    // Even without text there is one empty line, so the node has a height and a caret from the
    // start.
    layOut();
}

TextNode::~TextNode() = default;

void TextNode::setSpans(std::vector<TextSpan> spans) {
    if (spans == spans_) return;
    spans_ = std::move(spans);
    typeset_->setText(spans_);
    layOut();
}

void TextNode::setFont(std::string_view font) {
    typeset_->setFont(Font::get(font));
    layOut();
}

void TextNode::setFontSize(float points) {
    fontSize_ = points;
    layOut();
}

void TextNode::setBox(Size box) {
    box_ = box;
    layOut();
}

void TextNode::setAlign(Align align, VerticalAlign vertical) {
    align_ = align;
    verticalAlign_ = vertical;
    layOut();
}

void TextNode::shrinkToFit(Size limit) {
    limit_ = limit;
    layOut();
}

void TextNode::setOutline(Color color, float width) {
    outlineColor_ = color;
    // Neither outline nor shadow counts towards the size, so no layout is needed; draw() reads
    // both afresh.
    outlineWidth_ = width;
}

void TextNode::setShadow(Color color, Vec2 offset) {
    shadowColor_ = color;
    shadowOffset_ = offset;
}

Size TextNode::textSize() const {
    return typeset_->size();
}
int TextNode::lineCount() const {
    return typeset_->lineCount();
}
Vec2 TextNode::caretAt(std::size_t index) const {
    return typeset_->caretAt(index);
}
std::size_t TextNode::caretNear(Vec2 point) const {
    return typeset_->caretNear(point);
}
float TextNode::lineHeight() const {
    return typeset_->lineHeight();
}

std::string TextNode::visibleText() const {
    std::string text;
    for (const TextSpan& span : spans_) text += span.text;
    return text;
}

void TextNode::layOut() {
    typeset_->breakLines(fontSize_, box_.width);
    // The lines are broken anew at each size, as smaller letters may need fewer of them. From 300
    // points the next tries are 256, 255 and so on. Whole sizes stop at 8 at the latest even if
    // the text still does not fit, while 8.5 ends at 7.5.
    while (exceeds(textSize(), limit_) && typeset_->fontSize() > kSmallestFontSize) {
        typeset_->breakLines(std::min(typeset_->fontSize() - 1, kLargestShrunkSize), box_.width);
    }
    const Size text = textSize();
    // A side of 0 takes the text's own measure, so the box then fits closely around it.
    const Size box{box_.width > 0 ? box_.width : text.width, box_.height > 0 ? box_.height : text.height};
    typeset_->placeIn(box, align_, verticalAlign_);
    setSize(box);
}

void TextNode::draw(Renderer& renderer, const DrawState& state) {
    // A font size of 0 must not get further, because resolutionFor() divides by it.
    if (state.tint.a == 0 || typeset_->fontSize() <= 0) return;
    const float density = renderer.pixelsPerPoint();
    const Resolution resolution = resolutionFor(state.toWorld, density, typeset_->fontSize(), outlineWidth_);
    typeset_->resolve(resolution);

    const auto movedBy = [&](Vec2 offset) {
        DrawState moved = state;
        Vec2 origin = state.toWorld.apply(offset);
        const Vec2 corner = renderer.view().origin;
        // The letters are on whole pixels within the node, so its origin must be too, counted from
        // the corner of the view. Otherwise every letter would be blurred by the same fraction.
        if (resolution.matchesScreen) origin = corner + onWholePixels(origin - corner, density);
        moved.toWorld.tx = origin.x;
        moved.toWorld.ty = origin.y;
        return moved;
    };
    // The shadow goes underneath, with outline and letters both in its one colour.
    if (shadowColor_.a > 0) typeset_->draw(renderer, movedBy(shadowOffset_), shadowColor_, shadowColor_);
    typeset_->draw(renderer, movedBy({}), outlineColor_, std::nullopt);
}

}  // namespace engine
