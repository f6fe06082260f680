#pragma once

#include <memory>
#include <unordered_map>

#include "engine/Text/BitmapLabel.h"

namespace engine {

/// Ready-drawn characters on one picture. All measures are points.
class BitmapFont {
public:
    struct Glyph {
        TextureArea area;
        Rect rect;  ///< from the pen at the top of the line
        float advance = 0;
    };

    /// A BMFont text file with one page. Throws an error that names it if it is missing or malformed.
    static std::shared_ptr<const BitmapFont> load(std::string_view file);
    static std::shared_ptr<const BitmapFont> cut(const DigitStrip& strip);
    /// Labels that exist keep their fonts.
    static void clearCache();

    const TexturePtr& texture() const { return texture_; }
    float lineHeight() const { return lineHeight_; }
    /// A character that the font lacks gives an empty glyph and, unless it is a blank, one report.
    Glyph glyph(char32_t character) const;

private:
    void read(std::string_view text);

    std::string name_;
    TexturePtr texture_;
    float lineHeight_ = 0;
    float blankWidth_ = 0;
    std::unordered_map<char32_t, Glyph> glyphs_;
    bool isStandIn_ = false;  ///< cut from the placeholder, which has been reported already
};

}  // namespace engine
