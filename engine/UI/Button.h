#pragma once

#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace engine::ui {

/// The event that every touch of a button raises, as it begins.
constexpr std::string_view kButtonTouchedEvent = "BUTTON_TOUCHBEGAN";

/// An image that takes touches from the start, has a caption and shows when it is pressed. Its picture, its brightness
/// and whether it takes touches are independent of each other.
class Button : public Image {
public:
    explicit Button(std::string_view image = {}, std::optional<Size> size = {});

    /// Without these pictures it sinks in and darkens while pressed, and is greyed while not bright, children and all.
    void setPressedImage(std::string_view image);
    void setDisabledImage(std::string_view image);

    void setBright(bool bright) { bright_ = bright; }
    /// What is not enabled is not bright either.
    void setEnabled(bool enabled) override;

    /// The caption is centred, and set smaller if it would not fit. It is no child of the button.
    void setText(std::string text) { caption().setText(std::move(text)); }
    Label& caption();
    void setCaptionOffset(Vec2 offset);

    std::string visibleText() const override { return caption_ ? caption_->text() : std::string(); }

protected:
    void handleTouch(TouchPhase phase, const Touch& touch) override;
    void onResize() override;
    void draw(Renderer& renderer, const DrawState& state) override;
    void drawTree(Renderer& renderer, const DrawState& state, const DrawState& forChildren) override;

private:
    void placeCaption();

    Frame pressedFrame_;
    Frame disabledFrame_;
    std::unique_ptr<Label> caption_;
    Vec2 captionOffset_;
    bool bright_ = true;
};

}  // namespace engine::ui
