#include "client/Widget/Popup/Window.h"

#include "base/Log.h"
#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr int kFrameZ = 1;
constexpr float kDimSeconds = 0.2f;
constexpr float kShrinkSeconds = 0.03f;

constexpr Size kCloseSize{44, 44};
constexpr Vec2 kCloseInset{25, 25};
/// In the close button's own space.
constexpr Rect kCloseTouchArea{-50, -50, 100, 100};

}  // namespace

Window::Window(const WindowDesc& desc) : Veil(desc.color.value_or(Color::Clear)) {
    setZ(desc.layer);
    setName(desc.name);
    onClose_.callback = [] { base::log("no tap"); };

    bg_ = add(std::make_unique<engine::NineSlice>(desc.back, desc.size), kFrameZ);
    bg_->setPosition(desc.pos.value_or(VisibleRect::center()));
    // The close button of a wide frame would lie beyond the edge of a narrow screen.
    UIScale::setUIScale(bg_.get(), desc.size);
    if (desc.isClose) addCloseButton(desc);
    if (!desc.color) run(act::fadeTo(kDimSeconds, kDim.a));
}

void Window::addCloseButton(const WindowDesc& desc) {
    clostBtn_ = bg_->add(Button::create({.img = {desc.closeImg},
                                         .size = kCloseSize,
                                         .pos = desc.size.at(Anchor::TopRight) - kCloseInset,
                                         .name = "btn_close"}));
    clostBtn_->onTap([this] { closeWindow(); });

    // Behind the button, so that a touch on the button itself still presses it.
    auto* area = clostBtn_->add(std::make_unique<ui::Widget>(), -1);
    area->setSize(kCloseTouchArea.size);
    area->setPosition(kCloseTouchArea.center());
    area->onTap([this] { closeWindow(); });
}

void Window::closeWindow() {
    if (!beginClosing()) return;
    bg_->run(
        act::sequence({act::call([this] { onClose_(); }), popOut(kShrinkSeconds), act::call([this] { removeMe(); })}));
}

}  // namespace salient
