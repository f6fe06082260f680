#pragma once

#include "engine/Text/TextNode.h"

namespace engine {

/// Text of several colours that wraps as one, from the top left of its box.
class RichText : public TextNode {
public:
    explicit RichText(Size box = {}, float fontSize = kDefaultFontSize, std::string_view font = {})
        : TextNode(fontSize, font) {
        setBox(box);
    }

    using TextNode::setSpans;
    using TextNode::spans;
};

}  // namespace engine
