#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/Text/Align.h"

namespace engine {

/// Text broken into lines, whatever its font. A line breaks at "\n" and, to stay within a width, after a space or
/// hyphen or beside a Chinese character, but never before closing or after opening punctuation, nor where it would
/// leave the paragraph's last letter alone. A word that is wider than a whole line is cut where it must be.
class TextFlow {
public:
    struct Place {
        float x = 0;
        int line = 0;
    };

    TextFlow() : TextFlow({}, {}, 0) {}
    /// `advances` holds each character's width. A `wrapWidth` of 0 is no limit.
    TextFlow(std::u32string_view text, std::span<const float> advances, float wrapWidth);

    /// Moves each line to its place in a box of that width.
    void align(Align align, float width);

    /// The left edge of a character; one past the last gives the end of the text.
    Place place(std::size_t index) const { return places_[index]; }
    /// The index whose place, of those on the wanted line, is nearest. That line must exist.
    std::size_t indexNear(Place wanted) const;
    int lineCount() const { return static_cast<int>(lineWidths_.size()); }
    /// That of the widest line.
    float width() const;

private:
    std::vector<Place> places_;
    std::vector<float> lineWidths_;
};

}  // namespace engine
