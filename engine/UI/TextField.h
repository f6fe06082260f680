#pragma once

#include "engine/Input/Keyboard.h"
#include "engine/Text/Label.h"
#include "engine/UI/Widget.h"

namespace engine::ui {

/// Text that the player edits at a caret, with or without an input method. A tap gives it the keyboard and places the
/// caret, which the arrows, Home and End move; a touch elsewhere, Escape or Enter takes the keyboard away. It draws no
/// background, and scrolls a long text to keep the caret in view.
class TextField : public Widget {
public:
    explicit TextField(Size size = {});

    /// Without what the input method has not finished.
    std::string text() const;
    /// Puts the caret at its end.
    void setText(std::string_view text);
    /// What shows while it is empty.
    void setHint(std::string hint);
    void setHintColor(Color color);
    void setTextColor(Color color);
    /// For the font, its size, outline and shadow. It is no child of the field.
    Label& label() { return label_; }
    void setAlign(Align align);

    /// In characters; what goes beyond it is dropped.
    void setMaxLength(std::size_t characters);
    /// Shows a dot for each character.
    void setPassword(bool password);
    /// Wraps the text from the top, and lets Enter begin a line.
    void setMultiline(bool multiline);

    void focus();
    void blur();
    bool hasFocus() const { return focus_.isActive(); }

    std::string visibleText() const override { return label_.text(); }

protected:
    void handleTouch(TouchPhase phase, const Touch& touch) override;
    void onExit() override;
    void onResize() override { refresh(); }
    void draw(Renderer& renderer, const DrawState& state) override;

private:
    bool isEmpty() const { return text_.empty() && composition_.empty(); }
    std::u32string acceptable(std::string_view text, std::size_t room) const;
    void insert(std::string_view text);
    void replace(std::size_t first, std::size_t count, std::u32string_view text);
    void press(Key key);
    void selectAll();
    std::string selection() const;
    void moveCaret(std::size_t index);
    void moveCaretBy(Vec2 offset);
    Rect caretInLabel() const;
    void refresh();
    void placeLabel();

    Label label_;
    std::u32string text_;
    std::u32string composition_;    ///< shows at the caret
    std::size_t caret_ = 0;         ///< how many characters stand before it
    bool isSelected_ = false;       ///< all of the text, which the next input then replaces
    std::uint64_t blinkStart_ = 0;  ///< a frame; the caret stays lit while the player is at work
    std::string hint_;
    Color textColor_ = Color::White;
    Color hintColor_{150, 150, 150};
    Align align_ = Align::Left;
    std::size_t maxLength_ = kDefaultMaxLength;
    bool password_ = false;
    bool multiline_ = false;
    Subscription focus_;
    Subscription touchesElsewhere_;

    static constexpr std::size_t kDefaultMaxLength = 500;
};

}  // namespace engine::ui
