#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Scene/Node.h"
#include "engine/Text/Align.h"

namespace engine {

/// A stretch of text in one colour.
struct TextSpan {
    std::string text;
    Color color;
    bool operator==(const TextSpan&) const = default;
};

/// What `Label` and `RichText` share: text in a TTF font, anchored at its centre and sharp at any density.
/// Its size follows every change at once. The node's own colour tints the letters and their outline alike.
class TextNode : public Node {
public:
    static constexpr float kDefaultFontSize = 20;

    ~TextNode() override;

    /// The resource name of a TTF file; empty for the system's font, which also stands in for one that is missing.
    void setFont(std::string_view font);
    void setFontSize(float points);
    float fontSize() const { return fontSize_; }

    /// Breaks lines at this width, which becomes the node's; 0 breaks them only at "\n".
    void setWrapWidth(float width) { setBox({width, box_.height}); }
    /// Fixes the node's width, its height or both; a side of 0 follows the text. Too long a text is not cut off.
    void setBox(Size box);
    void setAlign(Align align, VerticalAlign vertical = VerticalAlign::Top);
    /// Sets the text smaller whenever it would exceed `limit`; a side of 0 is no limit.
    void shrinkToFit(Size limit);

    /// Neither counts towards the size. A width of 0 or a clear colour takes it away.
    void setOutline(Color color, float width = 1);
    void setShadow(Color color = Color::Black, Vec2 offset = {2, -2});

    /// What the letters take up, whatever the box.
    Size textSize() const;
    int lineCount() const;
    float lineHeight() const;
    /// The lower end of a caret that has `index` characters before it, in the node's space.
    Vec2 caretAt(std::size_t index) const;
    /// The index of the caret nearest to a point of the node's space, on the line nearest to it.
    std::size_t caretNear(Vec2 point) const;

    std::string visibleText() const override;

protected:
    TextNode(float fontSize, std::string_view font);

    const std::vector<TextSpan>& spans() const { return spans_; }
    void setSpans(std::vector<TextSpan> spans);
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    class Typeset;
    void layOut();

    std::unique_ptr<Typeset> typeset_;
    std::vector<TextSpan> spans_;
    float fontSize_;
    Size box_;
    Size limit_;
    Align align_ = Align::Left;
    VerticalAlign verticalAlign_ = VerticalAlign::Top;
    Color outlineColor_;
    float outlineWidth_ = 0;
    Color shadowColor_ = Color::Clear;
    Vec2 shadowOffset_;
};

}  // namespace engine
