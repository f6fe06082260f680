#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/Render/Renderer.h"

namespace engine {

/// A TTF font. Its measures are in ems and owe nothing to any screen, so text is laid out alike everywhere.
class Font {
public:
    /// A drawn character: a part of an atlas page, or no texture for a blank.
    struct Glyph {
        TexturePtr texture;
        TextureArea area;
        Rect rect;  ///< in pixels, from the pen on the baseline
    };

    /// The font of a resource name; the system's for the empty name, and for a file that is no font, which is reported.
    static Font& get(std::string_view name);

    /// Throws if `file` is no font.
    explicit Font(const std::filesystem::path& file);
    ~Font();

    float ascent() const { return ascent_; }
    float lineHeight() const { return lineHeight_; }
    float advance(char32_t character);
    /// A character that the font lacks is drawn as a box.
    bool has(char32_t character) const;

    /// The character at a size in pixels, in white; with `outline`, the stroke that reaches so many pixels around it.
    Glyph glyph(char32_t character, int pixels, int outline = 0);

private:
    class Face;
    class Atlas;

    std::unique_ptr<Face> measured_;
    std::unique_ptr<Face> drawn_;
    int number_;  ///< tells its characters in the atlas from those of other fonts
    std::unordered_map<char32_t, float> advances_;
    float ascent_;
    float lineHeight_;
};

}  // namespace engine
