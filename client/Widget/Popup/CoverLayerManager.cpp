/*
 * Runs the life of a popup: present puts a panel in the middle, removeBg shrinks it away, and
 * finishClosing either empties the host for another panel or dismisses it. A touch outside the
 * panel goes straight to dismiss, with no shrinking. bg_ holds the current panel and is null
 * between panels.
 */
#include "client/Widget/Popup/CoverLayerManager.h"

#include "client/Widget/Geometry.h"

namespace salient {
namespace {

constexpr float kCoverShrinkSeconds = 0.4f;

}  // namespace

void CoverLayer::onVeilTouched(Vec2 world) {
    // Calls a copy, so that the callback may replace tap_ or remove the layer while it runs.
    if (const auto tap = tap_) tap(world);
}

CoverLayerManager* CoverLayerManager::create(Node& parent, int z) {
    return parent.add(std::make_unique<CoverLayerManager>(), z);
}

void CoverLayerManager::close(const Node* node) {
    if (auto* host = node->ancestor<CoverLayerManager>()) host->removeBg();
}

void CoverLayerManager::present(Node* panel, std::function<void()> shown) {
    if (bg_ && bg_ != panel) bg_->removeFromParent();
    bg_ = panel;
    panel->setPosition(VisibleRect::center());
    panel->setScale(1);
    panel->setVisible(true);
    waitForReader(*this);
    if (shown) panel->delay(0, std::move(shown));
}

void CoverLayerManager::removeBg(std::function<void()> after, bool keep) {
    // A second call during the shrinking is ignored, and its `after` is dropped with it.
    if (isClosing()) return;
    if (!bg_) return removeFromParent();

    beginClosing();
    bg_->run(act::sequence({popOut(kCoverShrinkSeconds), act::hide()}));
    // Timed on the host, so that it closes whatever becomes of the panel's actions.
    delay(kCoverShrinkSeconds,
          [this, after = std::move(after), keep] { delay(0, [this, after, keep] { finishClosing(after, keep); }); });
}

void CoverLayerManager::finishClosing(const std::function<void()>& after, bool keep) {
    if (bg_ && !keep) bg_->removeFromParent();
    bg_ = nullptr;
    if (!after) return dismiss();
    // Closing has to end before `after` runs, since `after` may put up the next panel and that one
    // must be able to close in turn.
    endClosing();
    after();
}

void CoverLayerManager::removeCallBack(Owner owner, std::function<void()> callback) {
    onClose_ = {owner, std::move(callback)};
}

void CoverLayerManager::onVeilTouched(Vec2 world) {
    CoverLayer::onVeilTouched(world);
    // The rectangle is in the host's own space: a panel of 200 by 100 at (400, 300) covers x from
    // 300 to 500 and y from 250 to 350.
    const bool isOnPanel = bg_ && Rect{bg_->position() - bg_->size().center(), bg_->size()}.contains(toLocal(world));
    if (closesFromOutside_ && !isOnPanel) dismiss();
}

void CoverLayerManager::dismiss() {
    // The callback is a member of the host, so it is called before the host is removed.
    onClose_();
    removeFromParent();
}

}  // namespace salient
