/*
 * Builds a framed text in the middle of the screen that removes itself when its actions are done.
 * createAndRun clears the older toast by its tag and adds the new one under the same tag, so one
 * shows at a time. Routes::showToast is the way in for code that does not know the class.
 */
#include "client/Widget/Popup/ShowText.h"

#include "client/Com/Routes/Toast.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

constexpr int kPartTag = 10;
constexpr Size kPadding{80, 35};
constexpr Vec2 kRise{0, 30};
constexpr float kRiseSeconds = 0.8f;

}  // namespace

ShowText* ShowText::createAndRun(std::string_view text, float holdSeconds) {
    Scene& scene = runningScene();
    scene.removeChild(kTag);
    return scene.add(std::make_unique<ShowText>(text, holdSeconds), OverlayZ::kToast, kTag);
}

ShowText::ShowText(std::string_view text, float holdSeconds) {
    auto label = Label::create({.text = std::string(text)});
    const float widest = VisibleRect::size().width - 2 * kPadding.width;
    // Wraps only a text that is too wide, so that a short one keeps a narrow frame. On a screen
    // 960 wide the limit is 960 - 160 = 800, and with its padding the frame is at most 880.
    if (label->width() > widest) label->setWrapWidth(widest);

    const Size size{label->width() + kPadding.width, label->height() + kPadding.height};
    auto* frame = add(
        Sprite::create(
            {.img = "res/not_package/public/tishikuang.png", .sc9 = true, .size = size, .pos = VisibleRect::center()}),
        0, kPartTag);
    frame->add(std::move(label), 0, kPartTag)->setPosition(size.center());
    // A fast battle leaves no less time to read.
    const float hold = holdSeconds * Director::get().scheduler().timeScale();
    // At a time scale of 2, a hold of 1 second is queued as 2. The rise is not stretched, so it
    // passes faster.
    frame->run(
        act::sequence({act::delay(hold), act::moveBy(kRiseSeconds, kRise), act::call([this] { removeFromParent(); })}));
}

void Routes::showToast(std::string_view text, std::optional<float> holdSeconds) {
    // A missing time means one second, but an explicit 0 is kept.
    ShowText::createAndRun(text, holdSeconds.value_or(ShowText::kHoldSeconds));
}

}  // namespace salient
