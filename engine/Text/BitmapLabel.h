#pragma once

#include <memory>

#include "engine/Render/Frame.h"
#include "engine/Text/Align.h"

namespace engine {

class BitmapFont;

/// A picture cut into equal cells that stand for consecutive characters, row by row. By the picture's insets to the
/// left and right a cell runs into its neighbours.
struct DigitStrip {
    std::string_view image;
    Size cell;  ///< in points
    char32_t first = U'0';
};

/// Text made of ready-drawn pictures, anchored at its centre. Its size follows every change at once.
/// A character that the font lacks is reported, once, and left out.
class BitmapLabel : public Node {
public:
    /// `font` names a BMFont text file. Throws an error that names it if it is missing or malformed.
    BitmapLabel(std::string text, std::string_view font);
    BitmapLabel(std::string text, const DigitStrip& strip);

    const std::string& text() const { return text_; }
    void setText(std::string text);
    void setFont(std::string_view font);
    void setStrip(const DigitStrip& strip);

    /// Breaks lines at this width, which becomes the node's; 0 breaks them only at "\n".
    void setWrapWidth(float width);
    void setAlign(Align align);

    std::string visibleText() const override { return text_; }

protected:
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    struct Letter {
        Rect rect;
        TextureArea area;
    };
    void layOut();

    std::string text_;
    std::shared_ptr<const BitmapFont> font_;
    std::vector<Letter> letters_;
    float wrapWidth_ = 0;
    Align align_ = Align::Left;
};

}  // namespace engine
