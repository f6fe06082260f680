/*
 * Turns a string into textured rectangles cut from a font's single picture. A change of text,
 * font, wrapping or alignment goes through layOut(), which rebuilds the letters and the node's
 * size from scratch, and draw() merely replays the stored letters. The letters hold areas of the
 * current font's texture, so replacing the font needs a new layout before the next draw.
 */
#include "engine/Text/BitmapLabel.h"

#include "base/Utf8.h"
#include "engine/Text/BitmapFont.h"
#include "engine/Text/TextFlow.h"

namespace engine {

BitmapLabel::BitmapLabel(std::string text, std::string_view font) : text_(std::move(text)) {
    setAnchor(Anchor::Center);
    // Comes last because it ends in layOut(), which needs both the text and a font.
    setFont(font);
}

BitmapLabel::BitmapLabel(std::string text, const DigitStrip& strip) : text_(std::move(text)) {
    setAnchor(Anchor::Center);
    setStrip(strip);
}

void BitmapLabel::setText(std::string text) {
    if (text == text_) return;
    text_ = std::move(text);
    layOut();
}

void BitmapLabel::setFont(std::string_view font) {
    font_ = BitmapFont::load(font);
    layOut();
}

void BitmapLabel::setStrip(const DigitStrip& strip) {
    font_ = BitmapFont::cut(strip);
    layOut();
}

void BitmapLabel::setWrapWidth(float width) {
    wrapWidth_ = width;
    layOut();
}

void BitmapLabel::setAlign(Align align) {
    align_ = align;
    layOut();
}

void BitmapLabel::layOut() {
    const std::u32string characters = base::Utf8::decode(text_);
    std::vector<BitmapFont::Glyph> glyphs;
    std::vector<float> advances;
    for (const char32_t character : characters)
        advances.push_back(glyphs.emplace_back(font_->glyph(character)).advance);

    TextFlow flow(characters, advances, wrapWidth_);
    const Size box{wrapWidth_ > 0 ? wrapWidth_ : flow.width(), flow.lineCount() * font_->lineHeight()};
    flow.align(align_, box.width);

    letters_.clear();
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
        const auto& [area, rect, advance] = glyphs[i];
        // The y axis points up, so lines count down from the top of the box. With two lines of
        // height 20 the box is 40 high, and the pens stand at 40 and 20.
        const Vec2 pen{flow.place(i).x, box.height - flow.place(i).line * font_->lineHeight()};
        // A blank needs no rectangle, as its advance has already moved the characters after it.
        if (!rect.isEmpty()) letters_.push_back({{pen + rect.origin, rect.size}, area});
    }
    setSize(box);
}

void BitmapLabel::draw(Renderer& renderer, const DrawState& state) {
    for (const Letter& letter : letters_) renderer.quad(state, letter.rect, font_->texture(), letter.area);
}

}  // namespace engine
