/*
 * Puts up a message box, or refuses when another box on the scene still claims the player's
 * attention. The constructor shows the buttons that the style asks for, then fits the texts around
 * them, and starts the growing. A box leaves through closing, from a button's tap or, when it has
 * no OK button, by itself. The Routes functions at the end are short ways to create one.
 */
#include "client/Widget/Popup/TipsWindow.h"

#include <algorithm>

#include "base/Log.h"
#include "client/Com/Routes/Vip.h"
#include "client/Widget/Geometry.h"
#include "engine/Text/Label.h"
#include "engine/UI/Layout.h"

namespace salient {
namespace {

constexpr float kTipsDimSeconds = 0.2f;
constexpr float kGrowSeconds = 0.4f;
constexpr float kNoticeSeconds = 1;
constexpr float kTipsShrinkSeconds = 0.3f;

constexpr float kMessageWidthShare = 0.8f;
/// The least room between a text and the frame's edge, and between the message and the buttons.
constexpr float kTipsMargin = 15;
constexpr float kGapAboveButtons = 6;
constexpr Size kOneLineSize{370, 150};

}  // namespace

// Asking the scene, and keeping no flag, means that a box that is gone or covered can never hold up the next.
TipsWindow* TipsWindow::create(Desc desc) {
    Scene& scene = runningScene();
    // Looks at the scene's direct children, which is where create adds its boxes. One that has
    // begun to close no longer counts, even while it is still shrinking.
    const bool refused = std::ranges::any_of(scene.children(), [](Node* child) {
        const auto* box = dynamic_cast<TipsWindow*>(child);
        return box && box->refusesOthers_;
    });
    if (refused) return nullptr;
    return scene.add(std::unique_ptr<TipsWindow>(new TipsWindow(std::move(desc))), OverlayZ::kMessageBox);
}

TipsWindow::TipsWindow(Desc desc) : Veil(Color::Clear), owner_(desc.owner) {
    frame_ = add(ui::loadLayout("res/ncsui/TipsWindow.json", desc.size));
    frame_->setPosition(desc.pos.value_or(VisibleRect::center()));
    // Boxes of the one-line height, 150, or less go without the compass.
    frame_->child("compass")->setVisible(desc.size.height > kOneLineSize.height);

    // These comparisons rely on the order of the Style values: those after Notice have an OK
    // button, and those after Ok a second one too. OkRecharge is tested first because its second
    // button leads elsewhere.
    if (desc.style > Style::Notice) buttonOk_ = showButton("btn_ok", desc.okText, std::move(desc.callBackOk));
    if (desc.style == Style::OkRecharge) {
        showButton("btn_cancel", desc.cancelText.value_or("去充值"), Routes::openVip);
    } else if (desc.style > Style::Ok) {
        buttonCel_ = showButton("btn_cancel", desc.cancelText.value_or("取消"), std::move(desc.callBackCle));
    }
    // Comes after the buttons, because the message's room depends on whether there is an OK
    // button.
    showTexts(desc);

    // Nobody reads faster in a faster game.
    const float speed = Director::get().scheduler().timeScale();
    run(act::fadeTo(kTipsDimSeconds, desc.bgOpatity));
    frame_->setScale(0);
    frame_->run(popIn(kGrowSeconds * speed));
    // The wait runs alongside the growing: of its 1 second, 0.4 goes on growing, and the notice
    // stands at full size for 0.6 before it shrinks.
    if (!buttonOk_) frame_->run(closing(act::delay(kNoticeSeconds * speed)));
}

void TipsWindow::showTexts(const Desc& desc) {
    auto* title = frame_->child<engine::Label>("title");
    title->setFontSize(desc.titleSize);
    title->setText(desc.title);
    // Keeps a long title from crossing the left edge: one 200 wide has its centre at 115 or
    // further right, which leaves 15 free beside it.
    title->setX(std::max(title->x(), kTipsMargin + title->width() / 2));

    auto* message = frame_->child<engine::Label>("msg");
    const float floor = buttonOk_ ? buttonOk_->bounds().top() + kGapAboveButtons : kTipsMargin;
    message->setFontSize(desc.fontSize);
    message->setWrapWidth(desc.size.width * kMessageWidthShare);
    // The height allowed is the distance from the message's y down to the floor: with y at 200 and
    // a button's top at 60, the floor is 66 and 134 remain.
    message->shrinkToFit({0, message->y() - floor});
    message->setText(desc.msg);
}

ui::Button* TipsWindow::showButton(std::string_view name, std::string text, std::function<void()> action) {
    // A button without an action still closes the box, so it gets one that just logs.
    if (!action) action = [] { base::log("no tap"); };
    auto* button = frame_->child<ui::Button>(name);
    button->setVisible(true);
    button->setText(std::move(text));
    button->onTap([this, action = std::move(action)] {
        // The first tap wins: once the box is closing, neither button runs its action.
        if (!beginClosing()) return;
        // Stops the growing, which would otherwise work on the scale against the shrinking if the
        // tap came early.
        frame_->stopAllActions();
        frame_->run(closing(act::call(OwnedCallback{owner_, action})));
    });
    return button;
}

// The refusal is lifted before anything else, so a button's action can open the next box at once,
// and a notice does not block others while it waits.
Action TipsWindow::closing(Action beforeShrinking) {
    return act::sequence({act::call([this] { refusesOthers_ = false; }), std::move(beforeShrinking),
                          popOut(kTipsShrinkSeconds), act::call([this] { removeFromParent(); })});
}

Node* Routes::showMessageBox(std::string_view text, BoxStyle style, std::function<void()> onOk,
                             std::function<void()> onCancel) {
    const TipsWindow* box = TipsWindow::create(
        {.msg = std::string(text), .style = style, .callBackOk = std::move(onOk), .callBackCle = std::move(onCancel)});
    // Null means either that the box was refused or that its style has no OK button.
    return box ? box->buttonOk() : nullptr;
}

void Routes::showNotice(std::string line, std::string title) {
    TipsWindow::create({.msg = std::move(line), .title = std::move(title), .size = kOneLineSize});
}

}  // namespace salient
