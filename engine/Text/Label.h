#pragma once

#include "engine/Text/TextNode.h"

namespace engine {

/// Text in one colour. See `TextNode` for the font, wrapping, alignment, outline and shadow.
class Label : public TextNode {
public:
    explicit Label(std::string text = {}, float fontSize = kDefaultFontSize, std::string_view font = {})
        : TextNode(fontSize, font) {
        setSpans({{std::move(text), Color::White}});
    }

    const std::string& text() const { return spans().front().text; }
    void setText(std::string text) { setSpans({{std::move(text), textColor()}}); }

    /// The colour of the letters alone; white at first.
    Color textColor() const { return spans().front().color; }
    void setTextColor(Color color) { setSpans({{text(), color}}); }
};

}  // namespace engine
