/*
 * Draws a button in its normal, pressed and disabled looks and keeps its caption in place.
 * `drawTree` scales and tints the whole button where no special picture is set, and `draw` picks
 * the picture and then draws the caption, which is not a child. The caption is made on first use
 * and placed again when the size or its offset changes.
 */
#include "engine/UI/Button.h"

#include <algorithm>

#include "engine/Render/FrameCache.h"
#include "engine/Scene/Director.h"

namespace engine::ui {

namespace {

constexpr float kPressedScale = 0.95f;
constexpr Color kPressedTint{205, 205, 205};
constexpr Color kDimmedTint{135, 135, 135};
constexpr float kCaptionMargin = 6;

}  // namespace

Button::Button(std::string_view image, std::optional<Size> size) : Image(image, size) {
    setTouchEnabled(true);
}

void Button::setPressedImage(std::string_view image) {
    pressedFrame_ = FrameCache::get(image);
}

void Button::setDisabledImage(std::string_view image) {
    disabledFrame_ = FrameCache::get(image);
}

void Button::setEnabled(bool enabled) {
    // Calling `setBright` afterwards still changes the brightness alone.
    setBright(enabled);
    Image::setEnabled(enabled);
}

Label& Button::caption() {
    if (!caption_) {
        caption_ = std::make_unique<Label>();
        caption_->setAlign(Align::Center);
        // Needs `caption_` to be set already, as it does nothing without one.
        placeCaption();
    }
    return *caption_;
}

void Button::setCaptionOffset(Vec2 offset) {
    captionOffset_ = offset;
    placeCaption();
}

void Button::handleTouch(TouchPhase phase, const Touch& /*touch*/) {
    if (phase == TouchPhase::Began) Director::get().events().dispatch(kButtonTouchedEvent);
}

void Button::onResize() {
    Image::onResize();
    placeCaption();
}

void Button::draw(Renderer& renderer, const DrawState& state) {
    // A button that is not bright does not show its pressed picture; an empty frame falls back to
    // the normal one.
    const Frame& special = bright_ ? pressedFrame_ : disabledFrame_;
    (special && (!bright_ || isPressed()) ? special : frame()).drawFitted(renderer, state, localBounds());
    if (caption_) caption_->visit(renderer, state);
}

void Button::drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) {
    // Only the drawing changes, so the scale and colour that a screen gave the button stay its own.
    const bool sinks = isPressed() && !pressedFrame_;
    const Color tint = !bright_ && !disabledFrame_ ? kDimmedTint : sinks ? kPressedTint : Color::White;
    const float scale = sinks ? kPressedScale : 1;
    // The shift keeps the centre still: at width 100 and scale 0.95 it is 2.5, so the picture
    // spans 2.5 to 97.5.
    const Affine toWorld = state.toWorld * Affine::from(size().center() * (1 - scale), 0, {scale, scale});
    Image::drawTree(renderer, {toWorld, state.tint * tint, state.globalZ},
                    {toWorld, forChildren.tint * tint, state.globalZ});
}

void Button::placeCaption() {
    if (!caption_) return;
    caption_->setPosition(size().center() + captionOffset_);
    // A caption that is moved off the picture, as below an icon, is not bound by its width.
    const bool liesOnPicture = std::abs(captionOffset_.y) < height() / 4 && std::abs(captionOffset_.x) < width() / 2;
    // A limit of 0 means none, so the height is left free. A button 100 wide leaves 88 for a
    // caption on it.
    caption_->shrinkToFit({liesOnPicture ? std::max(width() - 2 * kCaptionMargin, 0.0f) : 0, 0});
}

}  // namespace engine::ui
