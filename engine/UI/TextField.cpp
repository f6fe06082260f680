/*
 * Keeps the edited text as decoded characters beside an unfinished composition, and shows both
 * through one label. Typed input, keys and touches reach `insert`, `replace` or `moveCaret`; the
 * first two end in `moveCaret`, which calls `refresh`, and that ends in `placeLabel`. `caret_`
 * must never pass the end of `text_`, since `refresh` inserts the composition there. A composition
 * becomes text only through `insert`, at the latest when the focus is lost.
 */
#include "engine/UI/TextField.h"

#include <algorithm>
#include <limits>

#include "base/Utf8.h"
#include "engine/Render/Renderer.h"
#include "engine/Scene/Director.h"

namespace engine::ui {

namespace {

constexpr float kCaretWidth = 2;
constexpr int kBlinkFrames = 30;
constexpr int kSelectionAlpha = 70;
constexpr char32_t kPasswordDot = U'•';

/// Moves the offset of a text that overhangs its field (`room` is negative) as little as shows the caret, which it does
/// from `least` to `most`, without opening a gap at either end.
float scrolled(float offset, float room, float least, float most) {
    // In a field 100 wide with `room` -60 and the caret from 150 to 152, `least` is -150 and
    // `most` -52, so an offset of 0 becomes -52: the caret then touches the right edge.
    return std::clamp(std::min(std::max(offset, least), most), room, 0.0f);
}

}  // namespace

TextField::TextField(Size size) {
    label_.setAnchor(Anchor::BottomLeft);
    setSize(size);
    setTouchEnabled(true);
}

std::string TextField::text() const {
    return base::Utf8::encode(text_);
}

void TextField::setText(std::string_view text) {
    text_ = acceptable(text, maxLength_);
    composition_.clear();
    moveCaret(text_.size());
}

void TextField::setHint(std::string hint) {
    hint_ = std::move(hint);
    refresh();
}

void TextField::setHintColor(Color color) {
    hintColor_ = color;
    refresh();
}

void TextField::setTextColor(Color color) {
    textColor_ = color;
    refresh();
}

void TextField::setAlign(Align align) {
    align_ = align;
    refresh();
}

void TextField::setMaxLength(std::size_t characters) {
    maxLength_ = characters;
    // Setting the text again cuts it to the new limit, which keeps the subtraction in `insert`
    // from going below zero. It also drops a composition.
    setText(text());
}

void TextField::setPassword(bool password) {
    password_ = password;
    refresh();
}

void TextField::setMultiline(bool multiline) {
    multiline_ = multiline;
    refresh();
}

void TextField::focus() {
    if (hasFocus()) return;
    const auto compose = [this](std::string_view unfinished) {
        composition_ = base::Utf8::decode(unfinished);
        refresh();
    };
    // What shows as text is text to the player, and so an unfinished composition stays.
    const auto finish = [this] {
        touchesElsewhere_.cancel();
        if (!composition_.empty()) insert(base::Utf8::encode(composition_));
        isSelected_ = false;
        refresh();
    };
    focus_ = Director::get().keyboard().focus(this, worldBounds(),
                                              {.typed = [this](std::string_view more) { insert(more); },
                                               .composing = compose,
                                               .pressed = [this](Key key) { press(key); },
                                               .selectAll = [this] { selectAll(); },
                                               .copied = [this] { return selection(); },
                                               .lostFocus = finish});
    blinkStart_ = Director::get().frame();

    const auto blurIfElsewhere = [this](const Touch& touch) {
        if (!hitTest(touch.location)) blur();
        // The touch is only watched, not taken, so it can still act on whatever it landed on.
        return false;
    };
    touchesElsewhere_ =
        Director::get().touches().addFixed(this, std::numeric_limits<int>::min(), {.began = blurIfElsewhere});
}

void TextField::blur() {
    if (hasFocus()) Director::get().keyboard().blur();
}

void TextField::handleTouch(TouchPhase phase, const Touch& touch) {
    if (phase != TouchPhase::Ended) return;
    focus();
    // The label's characters include the composition, so while there is one, an index found in the
    // label would not fit `text_`.
    if (composition_.empty()) moveCaret(label_.caretNear(toLocal(touch.location) - label_.position()));
}

void TextField::onExit() {
    Widget::onExit();
    blur();
}

void TextField::draw(Renderer& renderer, const DrawState& state) {
    const auto clip = renderer.clip(state, localBounds());
    placeLabel();  // whoever holds the label may have changed its font
    if (isSelected_) renderer.fill(state, label_.bounds(), textColor_.withAlpha(kSelectionAlpha));
    label_.visit(renderer, state);

    // The caret is lit for frames 0 to 29 after the last caret move, dark for 30 to 59, and so on.
    if (!hasFocus() || (Director::get().frame() - blinkStart_) / kBlinkFrames % 2 != 0) return;
    const Rect caret = caretInLabel();
    renderer.fill(state, {label_.position() + caret.origin, caret.size}, textColor_);
}

std::u32string TextField::acceptable(std::string_view text, std::size_t room) const {
    std::u32string characters = base::Utf8::decode(text);
    // Control characters go before the cut, so they use up no room: a tab between two letters
    // still leaves both when `room` is 2.
    std::erase_if(characters, [this](char32_t c) { return (c < U' ' || c == U'\x7f') && !(multiline_ && c == U'\n'); });
    return characters.substr(0, room);
}

void TextField::insert(std::string_view text) {
    composition_.clear();
    const std::size_t replaced = isSelected_ ? text_.size() : 0;
    // With a limit of 10 and 8 characters, 2 more fit at the caret; if all are selected, the 8
    // make way and 10 fit.
    replace(isSelected_ ? 0 : caret_, replaced, acceptable(text, maxLength_ - text_.size() + replaced));
}

void TextField::replace(std::size_t first, std::size_t count, std::u32string_view text) {
    text_.replace(first, count, text);
    moveCaret(first + text.size());
}

void TextField::press(Key key) {
    if (!composition_.empty()) return;  // the key is the input method's
    if (isSelected_ && (key == Key::Backspace || key == Key::Delete)) return replace(0, text_.size(), {});
    // At the start this equals `caret_`, so Backspace replaces nothing there and Left stays put.
    const std::size_t previous = caret_ > 0 ? caret_ - 1 : 0;
    switch (key) {
        case Key::Backspace: return replace(previous, caret_ - previous, {});
        case Key::Delete: return replace(caret_, 1, {});
        case Key::Left: return moveCaret(previous);
        case Key::Right: return moveCaret(caret_ + 1);
        case Key::Up: return moveCaretBy({0, label_.lineHeight()});
        case Key::Down: return moveCaretBy({0, -label_.lineHeight()});
        // A step as wide as the whole label overshoots every line, so the nearest caret place is
        // the end of the current one.
        case Key::Home: return moveCaretBy({-label_.width(), 0});
        case Key::End: return moveCaretBy({label_.width(), 0});
        case Key::Enter: return multiline_ ? insert("\n") : blur();
        case Key::Escape: return blur();
    }
}

void TextField::selectAll() {
    if (!composition_.empty()) return;
    // This must come first, because `moveCaret` clears the selection.
    moveCaret(text_.size());
    isSelected_ = !text_.empty();
}

std::string TextField::selection() const {
    // A password is never handed out for copying, though it can be selected and replaced.
    return isSelected_ && !password_ ? text() : "";
}

void TextField::moveCaret(std::size_t index) {
    isSelected_ = false;
    // Callers may pass too much: Right at the end asks for one more, and a tap on the hint gives
    // an index into the hint, which becomes 0 here.
    caret_ = std::min(index, text_.size());
    if (hasFocus()) blinkStart_ = Director::get().frame();
    refresh();
}

void TextField::moveCaretBy(Vec2 offset) {
    const Rect caret = caretInLabel();
    // Measured from the caret's middle, a step of one line height lands in the middle of the next
    // line rather than on the border between two.
    moveCaret(label_.caretNear(Vec2{caret.left(), caret.center().y} + offset));
}

Rect TextField::caretInLabel() const {
    return {label_.caretAt(caret_ + composition_.size()), {kCaretWidth, label_.lineHeight()}};
}

void TextField::refresh() {
    std::u32string shown = std::u32string(text_).insert(caret_, composition_);
    // The composition is already in, so it is hidden too. One dot for each character keeps caret
    // indices valid.
    if (password_) std::ranges::fill(shown, kPasswordDot);
    label_.setWrapWidth(multiline_ ? std::max(width() - kCaretWidth, 0.0f) : 0);
    label_.setAlign(align_);
    label_.setTextColor(isEmpty() ? hintColor_ : textColor_);
    label_.setText(isEmpty() ? hint_ : base::Utf8::encode(shown));
    placeLabel();
}

void TextField::placeLabel() {
    // With a width of 100 and a label 58 wide, 40 are left beside the caret: x becomes 0, 20 or 40
    // for left, centre or right.
    const Vec2 room{width() - kCaretWidth - label_.width(), height() - label_.height()};
    const float share = align_ == Align::Right ? 1 : align_ == Align::Center ? 0.5f : 0;
    Vec2 corner = multiline_ ? Vec2{0, room.y} : Vec2{room.x * share, room.y / 2};

    const Rect caret = caretInLabel();
    const Vec2 now = label_.position();
    // Overhanging text starts from its present position, so it stays still as long as the caret
    // remains in view.
    if (multiline_ && room.y < 0) corner.y = scrolled(now.y, room.y, -caret.bottom(), height() - caret.top());
    if (!multiline_ && room.x < 0) corner.x = scrolled(now.x, room.x, -caret.left(), width() - caret.right());
    label_.setPosition(corner);
}

}  // namespace engine::ui
