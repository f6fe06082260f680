/*
 * Switches a button between usable and greyed, changing image, touch, caption colour and outline
 * together; the greyed outline gets width 0, and a later call with `usable` brings it back.
 */
#include "client/Widget/MainButton.h"

#include "engine/UI/Button.h"

namespace salient::MainButton {
namespace {

constexpr Color kRim = Color::rgb(0xfff6c8);
constexpr float kRimWidth = 2;

}  // namespace

void setUsable(ui::Button& button, engine::Label& caption, bool usable, const CaptionColors& colors) {
    button.setImage(usable ? "button/btn_02_normal.png" : "button/btn_02_disabled.png");
    button.setTouchEnabled(usable);
    caption.setTextColor(usable ? colors.ink : colors.grey);
    caption.setOutline(kRim, usable ? kRimWidth : 0);
}

}  // namespace salient::MainButton
