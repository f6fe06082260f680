/*
 * Finds its background and bars by tag at each call and keeps no pointers to them, so a bar that
 * has been removed is simply made anew when next needed.
 */
#include "client/Widget/BaseLayer.h"

#include "client/Widget/Factories.h"
#include "client/Widget/Overlay.h"

namespace salient {

void BaseLayer::setBackground(std::string_view image) {
    // Only the picture is swapped; the fill scale is worked out once, from the first picture.
    if (auto* background = tryChild<engine::Sprite>(kBackgroundTag)) return background->setImage(image);
    auto picture = Sprite::create({.img = std::string(image), .pos = VisibleRect::center()});
    UIScale::setBmgScaleFill(add(std::move(picture), 0, kBackgroundTag));
}

HeadBar& BaseLayer::headBar() {
    auto* bar = tryChild<HeadBar>(kHeadBarTag);
    return bar ? *bar : *add(Routes::headBar(), OverlayZ::kTopBar, kHeadBarTag);
}

HeadBar* BaseLayer::showHeadBar() {
    HeadBar& bar = headBar();
    bar.setVisible(true);
    return &bar;
}

void BaseLayer::hideHeadBar() {
    // Looked up directly, because `headBar` would create a bar just to hide it.
    if (Node* bar = tryChild(kHeadBarTag)) bar->setVisible(false);
}

void BaseLayer::showBack(std::function<void()> back) {
    headBar().useBackBtn();
    // Without a callback the button keeps the action it had.
    if (back) headBar().backBtn()->onTap(std::move(back));
}

void BaseLayer::showFunctionBar(const FunctionBarOptions& options) {
    if (Node* bar = tryChild(kFunctionBarTag)) return bar->setVisible(true);
    add(Routes::functionBar(options), OverlayZ::kFunctionBar, kFunctionBarTag);
}

void BaseLayer::hideFunctionBar() {
    if (Node* bar = tryChild(kFunctionBarTag)) bar->setVisible(false);
}

}  // namespace salient
