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
constexpr char32_t kPasswordDot = U'•';

}  // namespace

TextField::TextField(Size size) {
    label_.setAnchor(Anchor::BottomLeft);
    setSize(size);
    setTouchEnabled(true);
}

void TextField::setText(std::string_view text) {
    std::u32string characters = base::Utf8::decode(text);
    std::erase_if(characters, [this](char32_t c) { return (c < U' ' || c == U'\x7f') && !(multiline_ && c == U'\n'); });
    text_ = base::Utf8::encode(characters.substr(0, maxLength_));
    composition_.clear();
    refresh();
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
    setText(text_);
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
        composition_ = unfinished;
        refresh();
    };
    focus_ =
        Director::get().keyboard().focus(this, worldBounds(),
                                         {.typed = [this](std::string_view more) { edit(text_ + std::string(more)); },
                                          .composing = compose,
                                          .pressed = [this](Key key) { press(key); },
                                          .lostFocus =
                                              [this, compose] {
                                                  touchesElsewhere_.cancel();
                                                  compose({});
                                              }});

    const auto blurIfElsewhere = [this](const Touch& touch) {
        if (!hitTest(touch.location)) blur();
        return false;
    };
    touchesElsewhere_ =
        Director::get().touches().addFixed(this, std::numeric_limits<int>::min(), {.began = blurIfElsewhere});
}

void TextField::blur() {
    if (hasFocus()) Director::get().keyboard().blur();
}

void TextField::handleTouch(TouchPhase phase, const Touch& /*touch*/) {
    if (phase == TouchPhase::Ended) focus();
}

void TextField::onExit() {
    Widget::onExit();
    blur();
}

void TextField::draw(Renderer& renderer, const DrawState& state) {
    const auto clip = renderer.clip(state, localBounds());
    label_.setPosition(labelCorner());
    label_.visit(renderer, state);

    if (!hasFocus() || Director::get().frame() / kBlinkFrames % 2 != 0) return;
    const Vec2 caret = isEmpty() ? Vec2{0, label_.height() - label_.lineHeight()} : label_.endOfText();
    renderer.fill(state, {label_.position() + caret, {kCaretWidth, label_.lineHeight()}}, textColor_);
}

void TextField::edit(std::string_view text) {
    const std::string before = text_;
    setText(text);
    if (const auto handler = onChange_; handler && text_ != before) handler();
}

void TextField::press(Key key) {
    if (!composition_.empty()) return;  // the key is the input method's
    if (key == Key::Backspace) {
        if (!text_.empty()) edit(base::Utf8::prefix(text_, base::Utf8::length(text_) - 1));
    } else if (key == Key::Enter && multiline_) {
        edit(text_ + '\n');
    } else {
        blur();
    }
}

void TextField::refresh() {
    std::string shown = text_ + composition_;
    if (password_) shown = base::Utf8::encode(std::u32string(base::Utf8::length(shown), kPasswordDot));
    label_.setWrapWidth(multiline_ ? std::max(width() - kCaretWidth, 0.0f) : 0);
    label_.setAlign(align_);
    label_.setTextColor(isEmpty() ? hintColor_ : textColor_);
    label_.setText(isEmpty() ? hint_ : shown);
}

Vec2 TextField::labelCorner() const {
    const Vec2 room{width() - kCaretWidth - label_.width(), height() - label_.height()};
    if (multiline_) return {0, std::max(room.y, 0.0f)};
    const float share = room.x < 0 || align_ == Align::Right ? 1 : align_ == Align::Center ? 0.5f : 0;
    return {room.x * share, room.y / 2};
}

}  // namespace engine::ui
