/*
 * Loads a popup's frame from a layout, scales it up on request and shrinks it on closing, before
 * the window around it is removed.
 */
#include "client/Layer/Campaign/HostedPanel.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

constexpr float kScaleSeconds = 0.2f;

}  // namespace

HostedPanel::HostedPanel(std::string_view layout, std::string_view closeButton) : bg_(add(csh::createNormal(layout))) {
    UIScale::place(this);
    bg_->find<ui::Widget>(closeButton)->onTap([this] { close(); });
}

void HostedPanel::grow() {
    bg_->setScale(0);
    bg_->run(act::scaleTo(kScaleSeconds, 1));
}

void HostedPanel::close() {
    // Further taps during the shrinking end here, so the callback and the removal are queued just
    // once.
    if (std::exchange(isClosing_, true)) return;
    // Ends a growth still under way, which would pull the scale the other way.
    bg_->stopAllActions();
    bg_->run(act::sequence({act::scaleTo(kScaleSeconds, 0), act::call([this] {
                                onClose_();
                                parent()->removeFromParent();
                            })}));
}

}  // namespace salient
